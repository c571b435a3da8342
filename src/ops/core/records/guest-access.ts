/** The state of a stay's guest link. Its address comes only in the reply that issues it. */
export interface GuestAccess {
  active: boolean;
  expiresAt?: string | null;
  /** When the guest last opened the link. */
  lastUsedAt?: string | null;
}

export interface IssuedGuestAccess {
  url?: string | null;
}

export interface BookingGuestAccess {
  /** Missing, false or zero when every room had a working link already. */
  issued?: number | boolean | null;
  /** One entry for each room of the booking. */
  results: RoomGuestAccess[];
}

export interface RoomGuestAccess {
  stayId: string;
  roomIndex?: number | null;
  roomNumber?: string | null;
  guestName?: string | null;
  /** Only when this request made a new link for the room, as `url`. */
  token?: string | null;
  url?: string | null;
}
