import { api } from '@/core/api/api-client';
import {
  createPayload,
  quotePayload,
  toOfflineResult,
  type OfflineForm,
  type OfflineQuote,
  type OfflineResult,
} from '@/core/domain/bookings/offline-booking';
import type { Booking } from '@/core/domain/bookings/booking';
import { opsUrl } from '@/core/domain/operations/ops-screens';
import { pathId } from '@/core/domain/uuid';
import { bookingListParams, type BookingListOptions } from '../property-bookings-rules';
import type {
  CheckInPayload,
  CheckOutPayload,
  GroupCheckInResult,
  GroupCheckInRoom,
} from '../records/check-in';
import type { DeskBooking, DeskBookingEntry } from '../records/desk-booking';
import type { GuestDetail, GuestPatch, GuestProfile } from '../records/guest';
import type { BookingGuestAccess, GuestAccess, IssuedGuestAccess } from '../records/guest-access';
import type { OpsPage } from '../records/page';
import {
  DESK_LISTS,
  type AvailableRoom,
  type DeskDashboard,
  type DeskList,
  type Stay,
} from '../records/stay';
import { checkListed, checkOptionalId, dataOrEmpty } from './frame';

const stayUrl = (propertyId: string, stayId: string, path = '') =>
  opsUrl(propertyId, `/front-desk/stays/${pathId(stayId)}${path}`);

const guestAccessUrl = (propertyId: string, stayId: string) =>
  opsUrl(propertyId, `/stays/${pathId(stayId)}/guest-access`);

const searchTerm = (text: string) => text.trim().slice(0, 100);

export const frontDeskOperations = {
  async frontDeskDashboard(propertyId: string): Promise<DeskDashboard> {
    return (await api.get<DeskDashboard>(opsUrl(propertyId, '/front-desk/dashboard'))).data;
  },

  async deskList(propertyId: string, list: DeskList): Promise<Stay[]> {
    checkListed(DESK_LISTS, list, 'Invalid list');
    return dataOrEmpty((await api.get<Stay[]>(opsUrl(propertyId, `/front-desk/${list}`))).data);
  },

  /** Sends nothing for a text too short to search for. */
  async searchStays(propertyId: string, text: string): Promise<Stay[]> {
    const q = searchTerm(text);
    if (q.length < 2) return [];
    return dataOrEmpty(
      (await api.get<Stay[]>(opsUrl(propertyId, '/front-desk/search'), { params: { q } })).data,
    );
  },

  async propertyBookings(
    propertyId: string,
    options: BookingListOptions = {},
  ): Promise<OpsPage<DeskBookingEntry>> {
    const url = opsUrl(propertyId, '/front-desk/bookings');
    return (await api.get<OpsPage<DeskBookingEntry>>(url, { params: bookingListParams(options) })).data;
  },

  async propertyBooking(propertyId: string, bookingId: string): Promise<DeskBooking> {
    const url = opsUrl(propertyId, `/front-desk/bookings/${pathId(bookingId)}`);
    return (await api.get<DeskBooking>(url)).data;
  },

  async stay(propertyId: string, stayId: string): Promise<Stay> {
    return (await api.get<Stay>(stayUrl(propertyId, stayId))).data;
  },

  async availableRooms(propertyId: string, stayId: string): Promise<AvailableRoom[]> {
    return dataOrEmpty(
      (await api.get<AvailableRoom[]>(stayUrl(propertyId, stayId, '/available-rooms'))).data,
    );
  },

  async assignRoom(propertyId: string, stayId: string, roomUnitId: string): Promise<unknown> {
    const body = { roomUnitId: pathId(roomUnitId) };
    return (await api.post<unknown>(stayUrl(propertyId, stayId, '/assign'), body)).data;
  },

  async quoteReservation(propertyId: string, form: OfflineForm): Promise<OfflineQuote> {
    const body = { ...quotePayload(form), hotelId: propertyId };
    return (await api.post<OfflineQuote>(opsUrl(propertyId, '/front-desk/reservations/quote'), body)).data;
  },

  async createReservation(
    propertyId: string,
    form: OfflineForm,
    idempotencyKey: string,
  ): Promise<OfflineResult> {
    const body = { ...createPayload(form, idempotencyKey), hotelId: propertyId };
    const url = opsUrl(propertyId, '/front-desk/reservations');
    return toOfflineResult((await api.post<Booking | OfflineResult>(url, body)).data);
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
  ): Promise<GroupCheckInResult> {
    for (const room of rooms) {
      pathId(room.stayId);
      checkOptionalId(room.roomUnitId);
    }
    const url = opsUrl(propertyId, `/front-desk/bookings/${pathId(bookingId)}/group-check-in`);
    return (await api.post<GroupCheckInResult>(url, { rooms })).data;
  },

  async checkOut(propertyId: string, stayId: string, payload: CheckOutPayload = {}): Promise<unknown> {
    return (await api.post<unknown>(stayUrl(propertyId, stayId, '/check-out'), payload)).data;
  },

  async guestAccessStatus(propertyId: string, stayId: string): Promise<GuestAccess> {
    return (await api.get<GuestAccess>(guestAccessUrl(propertyId, stayId))).data;
  },

  async issueGuestAccess(propertyId: string, stayId: string): Promise<IssuedGuestAccess> {
    return (await api.post<IssuedGuestAccess>(guestAccessUrl(propertyId, stayId), {})).data;
  },

  /** For the rooms without a working link; with `all` for every room, which ends the links they had. */
  async issueGuestAccessForBooking(
    propertyId: string,
    bookingId: string,
    all = false,
  ): Promise<BookingGuestAccess> {
    const url = opsUrl(propertyId, `/bookings/${pathId(bookingId)}/guest-access`);
    return (await api.post<BookingGuestAccess>(url, {}, { params: all ? { all: 'true' } : undefined })).data;
  },

  async revokeGuestAccess(propertyId: string, stayId: string): Promise<unknown> {
    return (await api.delete<unknown>(guestAccessUrl(propertyId, stayId))).data;
  },

  async guests(propertyId: string, text = '', page = 1): Promise<OpsPage<GuestProfile>> {
    const params = { q: searchTerm(text) || undefined, page };
    return (await api.get<OpsPage<GuestProfile>>(opsUrl(propertyId, '/guests'), { params })).data;
  },

  async guest(propertyId: string, guestId: string): Promise<GuestDetail> {
    return (await api.get<GuestDetail>(opsUrl(propertyId, `/guests/${pathId(guestId)}`))).data;
  },

  async updateGuest(propertyId: string, guestId: string, patch: GuestPatch): Promise<unknown> {
    return (await api.patch<unknown>(opsUrl(propertyId, `/guests/${pathId(guestId)}`), patch)).data;
  },
};
