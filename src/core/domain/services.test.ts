import { captured } from '../testing/captured-requests';
import { bookingsService } from './bookings/bookings-service';
import { emptyOfflineForm } from './bookings/offline-booking';
import { paymentsService } from './bookings/payments-service';
import { reportsService } from './bookings/reports-service';
import { BookingStatus, HotelStatus, UserStatus } from './enums';
import { hotelsService } from './hotels/hotels-service';
import { inventoryService } from './hotels/inventory-service';
import { ratePlansService } from './hotels/rate-plans-service';
import { roomsService } from './hotels/rooms-service';
import { notificationsService } from './notifications-service';
import { usersService } from './users-service';

const MESSAGE_ID = '0B9f3c1e-5d7a-4c7e-9a52-0c6a3a1c8d11';
const STAY = { checkInDate: '2025-03-01', checkOutDate: '2025-03-03' };

beforeEach(() => {
  captured.requests = [];
  captured.data = {};
});

test.each<[string, () => Promise<unknown>]>([
  [
    'GET /bookings?status=confirmed&search=&page=2',
    () => bookingsService.findAll({ status: BookingStatus.CONFIRMED, search: '', page: 2, limit: undefined }),
  ],
  ['GET /bookings/stats', () => bookingsService.getStats()],
  ['GET /bookings/stats?hotelId=h1', () => bookingsService.getStats('h1')],
  ['GET /bookings/reference/TR%2F1%3F', () => bookingsService.findByReference('TR/1?')],
  [
    'GET /bookings/reference/TR1?accessToken=t',
    () => bookingsService.findByReference('TR1', 'a@b.test', 't'),
  ],
  [
    'GET /bookings/reference/TR1?guestEmail=a%40b.test',
    () => bookingsService.findByReference('TR1', 'a@b.test', ''),
  ],
  [
    'POST /bookings/reference/TR1/cancel {"reason":""}',
    () => bookingsService.cancelByReference('TR1', '', undefined),
  ],
  ['PATCH /bookings/b1/cancel {"reason":"ill"}', () => bookingsService.cancel('b1', 'ill')],
  ['PATCH /bookings/b1/confirm', () => bookingsService.confirm('b1')],
  [
    'PATCH /bookings/b1/status {"status":"no_show"}',
    () => bookingsService.updateStatus('b1', BookingStatus.NO_SHOW),
  ],
  ['GET /payments/settings', () => paymentsService.getHotelPaymentSettings('')],
  ['GET /payments/settings?hotelId=h1', () => paymentsService.getHotelPaymentSettings('h1')],
  [
    'POST /payments/cashfree/create-order {"bookingId":"b1","paymentType":"full"}',
    () => paymentsService.createCashfreeOrder('b1'),
  ],
  [
    'POST /payments/cashfree/create-order {"bookingId":"b1","paymentType":"advance","holdId":"x","accessToken":"t","guestEmail":"a@b.test"}',
    () =>
      paymentsService.createCashfreeOrder('b1', 'x', 'advance', { accessToken: 't', guestEmail: 'a@b.test' }),
  ],
  [
    'POST /payments/cashfree/verify {"orderId":"o1","bookingId":"b1","accessToken":"t"}',
    () => paymentsService.verifyCashfreePayment('o1', 'b1', { accessToken: 't' }),
  ],
  [
    'GET /payments/bookings/b1/status?accessToken=t',
    () => paymentsService.getBookingPaymentStatus('b1', { accessToken: 't' }),
  ],
  [
    'POST /payments/bookings/b1/offline-collection {"amount":5,"method":"cash","idempotencyKey":"k"}',
    () => paymentsService.recordOfflinePayment('b1', { amount: 5, method: 'cash', idempotencyKey: 'k' }),
  ],
  ['GET /users?search=ann&limit=10', () => usersService.findAll({ search: 'ann', limit: 10 })],
  ['GET /users/stats', () => usersService.getStats()],
  [
    'PATCH /users/u1/status {"status":"suspended"}',
    () => usersService.updateStatus('u1', UserStatus.SUSPENDED),
  ],
  ['GET /reports/admin/dashboard', () => reportsService.getAdminDashboard()],
  ['GET /reports/admin/occupancy', () => reportsService.getOccupancyReport()],
  [
    'GET /reports/revenue?startDate=2025-03-01&endDate=2025-03-31',
    () => reportsService.getRevenueReport('2025-03-01', '2025-03-31'),
  ],
  [
    'GET /reports/hotel/h1/performance?startDate=2025-03-01&endDate=2025-03-31',
    () => reportsService.getHotelPerformance('h1', '2025-03-01', '2025-03-31'),
  ],
  [
    'GET /hotels?status=pending_approval&limit=5',
    () => hotelsService.findAll({ status: HotelStatus.PENDING_APPROVAL, limit: 5 }),
  ],
  ['GET /hotels/search?search=goa&rooms=1', () => hotelsService.search({ search: 'goa', rooms: 1 })],
  ['GET /hotels/featured', () => hotelsService.getFeatured()],
  ['PUT /hotels/h1 {"name":"Sea"}', () => hotelsService.update('h1', { name: 'Sea' })],
  ['PATCH /hotels/h1/approve', () => hotelsService.approve('h1')],
  ['PATCH /hotels/h1/reject', () => hotelsService.reject('h1')],
  ['PATCH /hotels/h1/suspend', () => hotelsService.suspend('h1')],
  ['PATCH /hotels/h1/reactivate', () => hotelsService.reactivate('h1')],
  ['GET /rooms/hotel/h1', () => roomsService.findByHotel('h1')],
  ['GET /pricing-settings/hotels/h1/occupancy', () => roomsService.occupancyDefaults('h1')],
  [
    'GET /rooms/r1/calculate?checkIn=2025-03-01&checkOut=2025-03-03&ratePlanId=p1',
    () => roomsService.calculatePrice('r1', '2025-03-01', '2025-03-03', 'p1'),
  ],
  [
    'PUT /rooms/r1 {"roomType":"Suite","extraBedPrice":null}',
    () => roomsService.update('r1', { roomType: 'Suite', extraBedPrice: null }),
  ],
  ['DELETE /rooms/r1', () => roomsService.delete('r1')],
  ['GET /rate-plans?roomId=r1', () => ratePlansService.findByRoomOrHotel(undefined, 'r1')],
  ['GET /rate-plans/hotel/h1', () => ratePlansService.findByHotel('h1')],
  ['GET /rate-plans/room/r1', () => ratePlansService.findByRoom('r1')],
  ['GET /rate-plans/manage?hotelId=h1', () => ratePlansService.getManageRatePlans('h1')],
  [
    'GET /rate-plans/effective-pricing?hotelId=h1',
    () => ratePlansService.getEffectivePricing({ hotelId: 'h1' }),
  ],
  [
    'GET /rate-plans/p1/calculate?checkInDate=2025-03-01&checkOutDate=2025-03-03&adults=2&children=0&numRooms=1',
    () => ratePlansService.calculatePrice('p1', { ...STAY, adults: 2, children: 0, numRooms: 1 }),
  ],
  ['DELETE /rate-plans/p1', () => ratePlansService.delete('p1')],
  [
    'GET /inventory/availability?hotelId=h1&checkIn=2025-03-01&checkOut=2025-03-03&numRooms=1',
    () => inventoryService.getAvailability('h1', '2025-03-01', '2025-03-03'),
  ],
  [
    'POST /inventory/release-lock {"holdId":"x","holdToken":"t"}',
    () => {
      const hold = { holdId: 'x', holdToken: 't', expiresAt: '2025-03-01T10:00:00Z' };
      return inventoryService.releaseInventoryLock(hold);
    },
  ],
  [
    'GET /inventory/hotel-calendar?hotelId=h1&startDate=2025-03-01&endDate=2025-03-08',
    () => inventoryService.getHotelCalendar('h1', '2025-03-01', '2025-03-08'),
  ],
  [
    'GET /inventory/calendar?hotelId=h1&roomId=r1&startDate=2025-03-01&endDate=2025-03-08',
    () => inventoryService.getCalendar('h1', 'r1', '2025-03-01', '2025-03-08'),
  ],
  [
    'PUT /inventory/bulk-update {"roomId":"r1","startDate":"2025-03-01","endDate":"2025-03-02","priceOverride":null}',
    () =>
      inventoryService.bulkUpdate({
        roomId: 'r1',
        startDate: '2025-03-01',
        endDate: '2025-03-02',
        priceOverride: null,
      }),
  ],
  [
    'PUT /inventory/policy-rules/x1 {"isActive":false}',
    () => inventoryService.updatePolicyRule('x1', { isActive: false }),
  ],
  ['DELETE /inventory/policy-rules/x1', () => inventoryService.deletePolicyRule('x1')],
  ['GET /notifications?page=1&limit=20', () => notificationsService.list()],
  ['GET /notifications?page=2&limit=20&unreadOnly=true', () => notificationsService.list(2, true)],
  [`PATCH /notifications/${MESSAGE_ID}/read`, () => notificationsService.markRead(MESSAGE_ID)],
  ['PATCH /notifications/read-all', () => notificationsService.markAllRead()],
])('sends %s', async (request, call) => {
  await call();
  expect(captured.requests).toEqual([request]);
});

test('an id that would lead to another path, or is no message id, sends nothing', async () => {
  await expect(bookingsService.cancelByReference('..', 'ill')).rejects.toThrow('Invalid id');
  await expect(hotelsService.approve('.')).rejects.toThrow('Invalid id');
  await expect(notificationsService.markRead(MESSAGE_ID.slice(1))).rejects.toThrow('Invalid notification');
  expect(captured.requests).toEqual([]);
});

test('a bare list becomes the only page; a page stays as the platform sent it', async () => {
  const items = [{ id: '1' }, { id: '2' }, { id: '3' }];
  const page = { data: items, total: 3, page: 1, totalPages: 1 };
  captured.data = items;
  expect(await bookingsService.findAll()).toMatchObject({ ...page, limit: 20 });
  expect(await bookingsService.findAll({ limit: 100, page: 4 })).toMatchObject({
    ...page,
    page: 4,
    limit: 100,
  });
  expect(await hotelsService.search({ page: 0, limit: 0 })).toMatchObject({ ...page, limit: 20 });
  expect(await usersService.findAll()).toMatchObject({ ...page, limit: 50 });

  const sent = { data: items, total: 43, page: 2, limit: 3, totalPages: 15 };
  captured.data = sent;
  expect(await bookingsService.findAll({ limit: 100 })).toMatchObject(sent);
});

test('lists are read bare or, where the platform nests them, from inside; anything else is empty', async () => {
  const items = [{ id: '1' }];
  const bare = [
    () => hotelsService.getDestinations(),
    () => roomsService.findByHotel('h1'),
    () => reportsService.getAdminNotifications(),
  ];
  const nested = [
    () => hotelsService.getMyHotels(),
    () => inventoryService.getPolicyRules({ hotelId: 'h1' }),
  ];
  const read = async (data: unknown, calls: (() => Promise<unknown[]>)[]) => {
    captured.data = data;
    return (await Promise.all(calls.map((call) => call()))).map((list) => list.length);
  };

  expect(await read(items, [...bare, ...nested])).toEqual([1, 1, 1, 1, 1]);
  expect(await read({ data: items }, [...bare, ...nested])).toEqual([0, 0, 0, 1, 1]);
  expect(await read(null, [...bare, ...nested])).toEqual([0, 0, 0, 0, 0]);
});

test('the policy in force may come wrapped, and counts that are no numbers are 0', async () => {
  const policy = { source: 'default', refundPercent: 50 };
  for (const data of [policy, { data: policy }]) {
    captured.data = data;
    expect(await inventoryService.getEffectivePolicy({ roomId: 'r1', ...STAY })).toEqual(policy);
  }

  captured.data = { count: 4, updated: 2 };
  expect([await notificationsService.unreadCount(), await notificationsService.markAllRead()]).toEqual([
    4, 2,
  ]);
  captured.data = { count: '4' };
  expect([await notificationsService.unreadCount(), await notificationsService.markAllRead()]).toEqual([
    0, 0,
  ]);
});

test('recording an offline booking sends its key and gives the booking back as a result', async () => {
  captured.data = { id: 'b1', bookingReference: 'TR1', totalAmount: 1000 };
  const result = await bookingsService.createOffline(emptyOfflineForm('h1'), 'key-1');
  expect(captured.requests[0]).toMatch(
    /^POST \/bookings\/offline \{"hotelId":"h1",.*"idempotencyKey":"key-1"/,
  );
  expect(result.booking).toMatchObject({ id: 'b1', totalAmount: 1000 });
});
