import { api } from '@/core/api/api-client';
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
import { opsUrl } from '@/core/domain/operations/ops-screens';
import { pathId } from '@/core/domain/uuid';
import { bookingListParams, type BookingListOptions } from '../property-bookings-rules';
import { checkListed, checkOptionalId } from './frame';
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

const stayUrl = (propertyId: string, stayId: string, path = '') =>
  opsUrl(propertyId, `/front-desk/stays/${pathId(stayId)}${path}`);

const guestAccessUrl = (propertyId: string, stayId: string) =>
  opsUrl(propertyId, `/stays/${pathId(stayId)}/guest-access`);

const searchTerm = (text: string) => text.trim().slice(0, 100);

export const frontDeskOperations = {
  async frontDeskDashboard(propertyId: string): Promise<DeskDashboard> {
    const { data } = await api.get<DeskDashboard>(opsUrl(propertyId, '/front-desk/dashboard'));
    return recordOf(data, deskDashboardGaps);
  },

  async deskList(propertyId: string, list: DeskList): Promise<Stay[]> {
    checkListed(DESK_LISTS, list, 'Invalid list');
    return listOf((await api.get<Stay[]>(opsUrl(propertyId, `/front-desk/${list}`))).data, stayGaps);
  },

  /** Sends nothing for a text too short to search for. */
  async searchStays(propertyId: string, text: string): Promise<Stay[]> {
    const q = searchTerm(text);
    if (q.length < 2) return [];
    const url = opsUrl(propertyId, '/front-desk/search');
    return listOf((await api.get<Stay[]>(url, { params: { q } })).data, stayGaps);
  },

  async propertyBookings(
    propertyId: string,
    options: BookingListOptions = {},
  ): Promise<OpsPage<DeskBookingEntry>> {
    const url = opsUrl(propertyId, '/front-desk/bookings');
    const params = bookingListParams(options);
    const { data } = await api.get<OpsPage<DeskBookingEntry>>(url, { params });
    return pageOf(data, params, 20, bookingEntryGaps);
  },

  async propertyBooking(propertyId: string, bookingId: string): Promise<DeskBooking> {
    const url = opsUrl(propertyId, `/front-desk/bookings/${pathId(bookingId)}`);
    return recordOf((await api.get<DeskBooking>(url)).data, deskBookingGaps);
  },

  async stay(propertyId: string, stayId: string): Promise<Stay> {
    return recordOf((await api.get<Stay>(stayUrl(propertyId, stayId))).data, stayGaps);
  },

  async availableRooms(propertyId: string, stayId: string): Promise<AvailableRoom[]> {
    const url = stayUrl(propertyId, stayId, '/available-rooms');
    return listOf((await api.get<AvailableRoom[]>(url)).data, {});
  },

  async assignRoom(propertyId: string, stayId: string, roomUnitId: string): Promise<unknown> {
    const body = { roomUnitId: pathId(roomUnitId) };
    return (await api.post<unknown>(stayUrl(propertyId, stayId, '/assign'), body)).data;
  },

  async quoteReservation(propertyId: string, form: OfflineForm): Promise<OfflineQuote> {
    const body = { ...quotePayload(form), hotelId: propertyId };
    const url = opsUrl(propertyId, '/front-desk/reservations/quote');
    return recordOf((await api.post<OfflineQuote>(url, body)).data, offlineQuoteGaps);
  },

  async createReservation(
    propertyId: string,
    form: OfflineForm,
    idempotencyKey: string,
  ): Promise<OfflineResult> {
    const body = { ...createPayload(form, idempotencyKey), hotelId: propertyId };
    const url = opsUrl(propertyId, '/front-desk/reservations');
    return toOfflineResult((await api.post<unknown>(url, body)).data);
  },

  async checkIn(propertyId: string, stayId: string, payload: CheckInPayload): Promise<unknown> {
    checkOptionalId(payload.roomUnitId);
    return (await api.post<unknown>(stayUrl(propertyId, stayId, '/check-in'), payload)).data;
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
    const url = opsUrl(propertyId, `/front-desk/bookings/${pathId(bookingId)}/group-check-in`);
    const { data } = await api.post<GroupCheckInResult | null>(url, { rooms });
    return data && recordOf(data, groupCheckInGaps);
  },

  async checkOut(propertyId: string, stayId: string, payload: CheckOutPayload = {}): Promise<unknown> {
    return (await api.post<unknown>(stayUrl(propertyId, stayId, '/check-out'), payload)).data;
  },

  async guestAccessStatus(propertyId: string, stayId: string): Promise<GuestAccess> {
    return recordOf((await api.get<GuestAccess>(guestAccessUrl(propertyId, stayId))).data, {});
  },

  async issueGuestAccess(propertyId: string, stayId: string): Promise<IssuedGuestAccess> {
    const { data } = await api.post<IssuedGuestAccess | null>(guestAccessUrl(propertyId, stayId), {});
    return { url: data?.url };
  },

  /** For the rooms without a working link; with `all` for every room, which ends the links they had. */
  async issueGuestAccessForBooking(
    propertyId: string,
    bookingId: string,
    all = false,
  ): Promise<BookingGuestAccess> {
    const url = opsUrl(propertyId, `/bookings/${pathId(bookingId)}/guest-access`);
    const params = all ? { all: 'true' } : undefined;
    const { data } = await api.post<BookingGuestAccess | null>(url, {}, { params });
    return { issued: data?.issued, results: listOf(data?.results, {}) };
  },

  async revokeGuestAccess(propertyId: string, stayId: string): Promise<unknown> {
    return (await api.delete<unknown>(guestAccessUrl(propertyId, stayId))).data;
  },

  async guests(propertyId: string, text = '', page = 1): Promise<OpsPage<GuestProfile>> {
    const params = { q: searchTerm(text) || undefined, page };
    const { data } = await api.get<OpsPage<GuestProfile>>(opsUrl(propertyId, '/guests'), { params });
    return pageOf(data, params, 30, {});
  },

  async guest(propertyId: string, guestId: string): Promise<GuestDetail> {
    const { data } = await api.get<GuestDetail>(opsUrl(propertyId, `/guests/${pathId(guestId)}`));
    return recordOf(data, guestDetailGaps);
  },

  async updateGuest(propertyId: string, guestId: string, patch: GuestPatch): Promise<unknown> {
    return (await api.patch<unknown>(opsUrl(propertyId, `/guests/${pathId(guestId)}`), patch)).data;
  },
};
