/** The door to one stay for its guest. A new link ends the old one. */
export interface GuestLink {
  token: string;
  hotelId: string;
  stayId: string;
  issuedAt: string;
  revokedAt: string | null;
  lastUsedAt: string | null;
}
