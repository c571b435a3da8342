import { readdirSync } from 'node:fs';
import path from 'node:path';
import { sampleAccounts } from '../../platform/accounts/sample-accounts';
import { quotationRecords } from '../../platform/agent/quotations';
import { bookingRecords } from '../../platform/bookings/bookings';
import { folioRecords } from '../../platform/desk/folios/folios';
import { guestLinkRecords } from '../../platform/desk/guests/guest-links';
import { foodRecords } from '../../platform/food/food';
import { hotelRecords } from '../../platform/hotels/hotels';
import { sampleId } from '../../platform/sample-id';
import { memberRecords } from '../../platform/staff/members';
import { stockRecords } from '../../platform/stock/stock';
import type { World } from '../../platform/world';

const APP = path.join(__dirname, '../../src/app');

/** Where the manager works. */
const HOTEL = sampleId('hotel', 2);

type Parameters = Record<string, string | undefined>;

/** What screens are opened with that show one record. */
function examples(world: World): Record<string, Parameters> {
  const { reservations } = bookingRecords(world);
  const bookingOf = (accountId: string) => reservations.find((one) => one.accountId === accountId)?.booking;
  const here = <One extends { hotelId: string }>(list: One[]) =>
    list.find(({ hotelId }) => hotelId === HOTEL);
  const inHouse = reservations.find(({ hotelId, stays }) => hotelId === HOTEL && stays.length > 1);
  const quotation = quotationRecords(world).quotations[0];
  const rooms = hotelRecords(world).rooms.filter(({ hotelId }) => hotelId === HOTEL);
  const folios = folioRecords(world).folios.filter(({ hotelId }) => hotelId === HOTEL);
  const { outlets, dishes, orders } = foodRecords(world);
  const stock = stockRecords(world);
  const purchase = stock.purchaseOrders[0];
  const booking = inHouse?.booking.id;
  const stay = { hotelId: HOTEL, roomId: rooms[0]?.id, checkIn: '2030-01-10', checkOut: '2030-01-12' };

  const organization = { id: memberRecords(world).organizations[0]?.id };
  return {
    '/(admin)/bookings/[id]': { id: booking },
    '/(admin)/hotels/[id]': { id: HOTEL },
    '/(admin)/hotels/edit': { id: HOTEL },
    '/(admin)/organizations/move': organization,
    '/(admin)/organizations/transfer': organization,
    '/(admin)/organizations/unlink': organization,
    '/(admin)/quotations/[id]': { id: quotation?.id },
    '/(admin)/rooms/create': { hotelId: HOTEL },
    '/(admin)/users/[id]': { id: sampleAccounts.agent.id },
    '/(agent)/bookings/[id]': { id: bookingOf(sampleAccounts.agent.id)?.id },
    '/(agent)/bookings/create': stay,
    '/(agent)/calendar': { hotelId: HOTEL },
    '/(agent)/invoices/[id]': { id: bookingOf(sampleAccounts.agent.id)?.id },
    '/(agent)/quotations/[id]': { id: quotation?.id },
    '/(agent)/quotations/create': stay,
    '/(guest)/booking': stay,
    '/(guest)/booking/confirmation': { ref: bookingOf(sampleAccounts.guest.id)?.bookingReference },
    '/(guest)/bookings/[ref]': { ref: bookingOf(sampleAccounts.guest.id)?.bookingReference },
    '/(guest)/hotel/[id]': { id: HOTEL },
    '/(hotelier)/bookings/[id]': { id: booking },
    '/(hotelier)/inventory': { hotelId: HOTEL },
    '/(hotelier)/properties/[id]': { id: HOTEL },
    '/(hotelier)/properties/edit': { id: HOTEL },
    '/(hotelier)/properties/gallery': { hotelId: HOTEL },
    '/(hotelier)/rooms': { hotelId: HOTEL },
    '/(hotelier)/rooms/create': { hotelId: HOTEL },
    '/(hotelier)/rooms/[id]': { id: rooms[0]?.id, hotelId: HOTEL },
    '/(hotelier)/rooms/images': { roomId: rooms[0]?.id, hotelId: HOTEL },
    '/(ops)/bookings/[bookingId]': { bookingId: booking },
    '/(ops)/folio': { folioId: folios[0]?.id },
    '/(ops)/front-desk/[stayId]': { stayId: inHouse?.stays[0]?.id },
    '/(ops)/front-desk/group': {
      bookingId: booking,
      stayIds: inHouse?.stays.map(({ id }) => id).join(),
    },
    '/(ops)/guests/profile': { guestId: sampleId('guest', 1) },
    '/(ops)/invoice': { invoiceId: folios.flatMap(({ invoices }) => invoices)[0]?.id },
    '/(ops)/menu/item': { outletId: outlets[0]?.id, itemId: dishes[0]?.id },
    '/(ops)/menu/outlet': { outletId: outlets[0]?.id },
    '/(ops)/menu/payments': { outletId: outlets[0]?.id },
    '/(ops)/pos/[orderId]': { orderId: here(orders)?.id },
    '/(ops)/staff/member': { memberId: memberRecords(world).members[0]?.id },
    '/(ops)/stock/item': { itemId: stock.items[0]?.id },
    '/(ops)/stock/item-edit': { itemId: stock.items[0]?.id },
    '/(ops)/stock/order': { orderId: purchase?.id },
    '/(ops)/stock/order-edit': { orderId: stock.purchaseOrders.find(({ status }) => status === 'draft')?.id },
    '/(ops)/stock/receipt': { receiptId: stock.receipts[0]?.id },
    '/(ops)/stock/receive': {
      orderId: stock.purchaseOrders.find(
        ({ id, status }) =>
          status === 'approved' && stock.receipts.every(({ purchaseOrderId }) => purchaseOrderId !== id),
      )?.id,
    },
    '/(ops)/stock/recipe': { menuItemId: dishes[0]?.id },
    '/(ops)/stock/supplier': { supplierId: stock.suppliers[0]?.id },
    '/order/[token]': { token: foodRecords(world).qrCodes[0]?.token },
    '/quote/[token]': {
      token: quotationRecords(world).quotations.find((one) => one.invitation)?.invitation?.token,
    },
    '/stay/[token]': { token: guestLinkRecords(world).links.find(({ revokedAt }) => !revokedAt)?.token },
  };
}

/** Every address of the app, one for each route file. */
export function addresses(world: World): string[] {
  const known = examples(world);
  return readdirSync(APP, { recursive: true, encoding: 'utf8' })
    .map((file) => file.replaceAll(path.sep, '/'))
    .filter((file) => file.endsWith('.tsx') && !/_layout|\+|^dev\//.test(file))
    .map((file) => `/${file.replace(/(^|\/)index\.tsx$|\.tsx$/, '')}`)
    .sort()
    .map((route) => {
      const query = new URLSearchParams();
      let address = route;
      for (const [name, value] of Object.entries(known[route] ?? {})) {
        if (!value) throw new Error(`The sample data has no ${name} for ${route}.`);
        if (address.includes(`[${name}]`)) address = address.replace(`[${name}]`, value);
        else query.set(name, value);
      }
      if (address.includes('['))
        throw new Error(`Name a record that ${route} can show, in ${path.basename(__filename)}.`);
      return query.size > 0 ? `${address}?${query}` : address;
    });
}
