import type { Hono } from 'hono';
import { notificationRoutes } from './accounts/notifications';
import { ownAccountRoutes } from './accounts/own-account';
import { signInRoutes } from './accounts/sign-in';
import { organizationRoutes } from './admin/organization-api';
import { pricingRoutes } from './admin/pricing-api';
import { adminReportRoutes } from './admin/report-api';
import { reviewRoutes } from './admin/review-api';
import { userRoutes } from './admin/user-api';
import { invitationRoutes } from './agent/invitation-api';
import { quotationRoutes } from './agent/quotation-api';
import { bookingRoutes } from './bookings/booking-api';
import { holdRoutes } from './bookings/holds';
import { paymentRoutes } from './bookings/payments';
import { promotionRoutes } from './bookings/promotions/promotion-api';
import { searchRoutes } from './bookings/search-api';
import { bookingStatsRoutes } from './bookings/stats-api';
import { deskBookingRoutes } from './desk/desk-booking-api';
import { businessDayRoutes } from './desk/folios/business-day-api';
import { folioRoutes } from './desk/folios/folio-api';
import { frontDeskRoutes } from './desk/front-desk-api';
import { guestAccessRoutes } from './desk/guests/guest-access-api';
import { guestRoutes } from './desk/guests/guest-api';
import { guestPortalRoutes } from './desk/guests/guest-portal-api';
import { roomsRoutes } from './desk/rooms-api';
import { guestOrderRoutes } from './food/guests/guest-order-api';
import { qrOrderRoutes } from './food/guests/qr-order-api';
import { stayOrderRoutes } from './food/guests/stay-order-api';
import { menuRoutes } from './food/menu-api';
import { orderRoutes } from './food/order-api';
import { tillRoutes } from './food/till-api';
import { hotelRoutes } from './hotels/hotel-api';
import { paymentSettingsRoutes } from './hotels/payment-settings';
import { photoRoutes } from './hotels/photos';
import { ratePlanRoutes } from './hotels/rate-plan-api';
import { roomRoutes } from './hotels/room-api';
import { inventoryRoutes, opsInventoryRoutes } from './inventory/inventory-api';
import { bookingManagementRoutes } from './reservations/booking-management-api';
import { collectionRoutes } from './reservations/collection-api';
import { offlineBookingRoutes, opsReservationRoutes } from './reservations/offline-booking-api';
import { reportRoutes } from './reservations/report-api';
import { contextRoutes, ownPropertiesRoutes } from './staff/access-api';
import { attendanceRoutes } from './staff/attendance-api';
import { auditRoutes } from './staff/audit-api';
import { memberRoutes } from './staff/member-api';
import type { OpsEnv } from './staff/ops-routes';
import { ownWorkRoutes } from './staff/own-work-api';
import { taskRoutes } from './staff/task-api';
import { itemRoutes } from './stock/item-api';
import { movementRoutes } from './stock/movement-api';
import { purchasingRoutes } from './stock/purchasing-api';
import { recipeRoutes } from './stock/recipe-api';
import { summaryRoutes } from './stock/summary-api';
import type { World } from './world';

/** Below "/api/v1". */
export const ROUTES: ((world: World) => Hono)[] = [
  signInRoutes,
  ownAccountRoutes,
  notificationRoutes,
  hotelRoutes,
  roomRoutes,
  ratePlanRoutes,
  photoRoutes,
  paymentSettingsRoutes,
  searchRoutes,
  inventoryRoutes,
  promotionRoutes,
  holdRoutes,
  bookingRoutes,
  bookingManagementRoutes,
  offlineBookingRoutes,
  collectionRoutes,
  reportRoutes,
  paymentRoutes,
  ownPropertiesRoutes,
  guestPortalRoutes,
  stayOrderRoutes,
  qrOrderRoutes,
  invitationRoutes,
  quotationRoutes,
  bookingStatsRoutes,
  userRoutes,
  pricingRoutes,
  adminReportRoutes,
  reviewRoutes,
  organizationRoutes,
];

/** Below "/api/v1/ops/properties/:propertyId", for people who work there. */
export const OPS_ROUTES: ((world: World) => Hono<OpsEnv>)[] = [
  contextRoutes,
  frontDeskRoutes,
  roomsRoutes,
  deskBookingRoutes,
  folioRoutes,
  guestRoutes,
  guestAccessRoutes,
  businessDayRoutes,
  menuRoutes,
  orderRoutes,
  guestOrderRoutes,
  tillRoutes,
  attendanceRoutes,
  memberRoutes,
  ownWorkRoutes,
  taskRoutes,
  auditRoutes,
  itemRoutes,
  movementRoutes,
  purchasingRoutes,
  recipeRoutes,
  summaryRoutes,
  opsInventoryRoutes,
  opsReservationRoutes,
];
