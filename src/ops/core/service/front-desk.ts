import { listOf, pageOf, recordOf } from '@/core/api/replies';
import {
  createPayload,
  offlineQuoteGaps,
  quotePayload,
  toOfflineResult,
  type OfflineForm,
  type OfflineQuote,
  type OfflineResult,
} from '@/core/domain/bookings/offline-booking';
import { pathId } from '@/core/domain/uuid';
import { bookingListParams, type BookingListOptions } from '../property-bookings-rules';
import {
  groupCheckInGaps,
  type CheckInPayload,
  type CheckOutPayload,
  type GroupCheckInResult,
  type GroupCheckInRoom,
} from '../records/check-in';
import {
  bookingEntryGaps,
  deskBookingGaps,
  type DeskBooking,
  type DeskBookingEntry,
} from '../records/desk-booking';
import { guestDetailGaps, type GuestDetail, type GuestPatch, type GuestProfile } from '../records/guest';
import type { BookingGuestAccess, GuestAccess, IssuedGuestAccess } from '../records/guest-access';
import type { OpsPage } from '../records/page';
import {
  DESK_LISTS,
  deskDashboardGaps,
  stayGaps,
  type AvailableRoom,
  type DeskDashboard,
  type DeskList,
  type Stay,
} from '../records/stay';
import { checkListed, checkOptionalId, opsApi } from './frame';

const stayPath = (stayId: string, rest = '') => `/front-desk/stays/${pathId(stayId)}${rest}`;

const guestAccessPath = (stayId: string) => `/stays/${pathId(stayId)}/guest-access`;

const searchTerm = (text: string) => text.trim().slice(0, 100);

export const frontDeskOperations = {
  async frontDeskDashboard(propertyId: string): Promise<DeskDashboard> {
    const data = await opsApi.get<DeskDashboard>(propertyId, '/front-desk/dashboard');
    return recordOf(data, deskDashboardGaps);
  },

  async deskList(propertyId: string, list: DeskList): Promise<Stay[]> {
    checkListed(DESK_LISTS, list, 'Invalid list');
    return listOf(await opsApi.get<Stay[]>(propertyId, `/front-desk/${list}`), stayGaps);
  },

  /** Sends nothing for a text too short to search for. */
  async searchStays(propertyId: string, text: string): Promise<Stay[]> {
    const q = searchTerm(text);
    if (q.length < 2) return [];
    return listOf(await opsApi.get<Stay[]>(propertyId, '/front-desk/search', { q }), stayGaps);
  },

  async propertyBookings(
    propertyId: string,
    options: BookingListOptions = {},
  ): Promise<OpsPage<DeskBookingEntry>> {
    const params = bookingListParams(options);
    const data = await opsApi.get<OpsPage<DeskBookingEntry>>(propertyId, '/front-desk/bookings', params);
    return pageOf(data, params, 20, bookingEntryGaps);
  },

  async propertyBooking(propertyId: string, bookingId: string): Promise<DeskBooking> {
    return recordOf(
      await opsApi.get<DeskBooking>(propertyId, `/front-desk/bookings/${pathId(bookingId)}`),
      deskBookingGaps,
    );
  },

  async stay(propertyId: string, stayId: string): Promise<Stay> {
    return recordOf(await opsApi.get<Stay>(propertyId, stayPath(stayId)), stayGaps);
  },

  async availableRooms(propertyId: string, stayId: string): Promise<AvailableRoom[]> {
    return listOf(await opsApi.get<AvailableRoom[]>(propertyId, stayPath(stayId, '/available-rooms')), {});
  },

  async assignRoom(propertyId: string, stayId: string, roomUnitId: string): Promise<unknown> {
    const body = { roomUnitId: pathId(roomUnitId) };
    return opsApi.post(propertyId, stayPath(stayId, '/assign'), body);
  },

  async quoteReservation(propertyId: string, form: OfflineForm): Promise<OfflineQuote> {
    const body = { ...quotePayload(form), hotelId: propertyId };
    return recordOf(
      await opsApi.post<OfflineQuote>(propertyId, '/front-desk/reservations/quote', body),
      offlineQuoteGaps,
    );
  },

  async createReservation(
    propertyId: string,
    form: OfflineForm,
    idempotencyKey: string,
  ): Promise<OfflineResult> {
    const body = { ...createPayload(form, idempotencyKey), hotelId: propertyId };
    return toOfflineResult(await opsApi.post(propertyId, '/front-desk/reservations', body));
  },

  async checkIn(propertyId: string, stayId: string, payload: CheckInPayload): Promise<unknown> {
    checkOptionalId(payload.roomUnitId);
    return opsApi.post(propertyId, stayPath(stayId, '/check-in'), payload);
  },

  /** Each room is checked in by itself: the reply tells which failed. */
  async groupCheckIn(
    propertyId: string,
    bookingId: string,
    rooms: readonly GroupCheckInRoom[],
  ): Promise<GroupCheckInResult | null> {
    for (const room of rooms) {
      pathId(room.stayId);
      checkOptionalId(room.roomUnitId);
    }
    const data = await opsApi.post<GroupCheckInResult | null>(
      propertyId,
      `/front-desk/bookings/${pathId(bookingId)}/group-check-in`,
      { rooms },
    );
    return data && recordOf(data, groupCheckInGaps);
  },

  async checkOut(propertyId: string, stayId: string, payload: CheckOutPayload = {}): Promise<unknown> {
    return opsApi.post(propertyId, stayPath(stayId, '/check-out'), payload);
  },

  async guestAccessStatus(propertyId: string, stayId: string): Promise<GuestAccess> {
    return recordOf(await opsApi.get<GuestAccess>(propertyId, guestAccessPath(stayId)), {});
  },

  async issueGuestAccess(propertyId: string, stayId: string): Promise<IssuedGuestAccess> {
    const data = await opsApi.post<IssuedGuestAccess | null>(propertyId, guestAccessPath(stayId), {});
    return { url: data?.url };
  },

  /** For the rooms without a working link; with `all` for every room, which ends the links they had. */
  async issueGuestAccessForBooking(
    propertyId: string,
    bookingId: string,
    all = false,
  ): Promise<BookingGuestAccess> {
    const params = all ? { all: 'true' } : undefined;
    const data = await opsApi.post<BookingGuestAccess | null>(
      propertyId,
      `/bookings/${pathId(bookingId)}/guest-access`,
      {},
      params,
    );
    return { issued: data?.issued, results: listOf(data?.results, {}) };
  },

  async revokeGuestAccess(propertyId: string, stayId: string): Promise<unknown> {
    return opsApi.delete(propertyId, guestAccessPath(stayId));
  },

  async guests(propertyId: string, text = '', page = 1): Promise<OpsPage<GuestProfile>> {
    const params = { q: searchTerm(text) || undefined, page };
    const data = await opsApi.get<OpsPage<GuestProfile>>(propertyId, '/guests', params);
    return pageOf(data, params, 30, {});
  },

  async guest(propertyId: string, guestId: string): Promise<GuestDetail> {
    const data = await opsApi.get<GuestDetail>(propertyId, `/guests/${pathId(guestId)}`);
    return recordOf(data, guestDetailGaps);
  },

  async updateGuest(propertyId: string, guestId: string, patch: GuestPatch): Promise<unknown> {
    return opsApi.patch(propertyId, `/guests/${pathId(guestId)}`, patch);
  },
};
