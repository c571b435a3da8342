import { amountOf } from '@/core/domain/amount';
import type { Booking, GuestDetail } from '@/core/domain/bookings/booking';
import { money } from '@/core/format/display';
import { isFound } from '@/core/format/words';

/** What the stays that were paid in one currency came to. */
interface Spend {
  currency: string;
  amount: number;
  stays: number;
}

export interface GuestDirectoryEntry {
  key: string;
  firstName: string;
  lastName: string;
  email: string | null;
  phone: string | null;
  nationality: string | null;
  passportNo: string | null;
  /** Every booking that lists the guest, the latest arrival first. */
  visits: Booking[];
  /** One for each currency: rupees and dollars have no sum. */
  totalSpend: Spend[];
  firstStay: string | null;
  lastStay: string | null;
}

const textOf = (value: unknown) => (typeof value === 'string' ? value.trim() : '');

interface Named {
  firstName?: string;
  lastName?: string;
}

export const fullName = ({ firstName, lastName }: Named) => `${textOf(firstName)} ${textOf(lastName)}`.trim();

/** Who a guest detail is about, by e-mail address or else by name; empty when it names nobody. */
export function guestKey(detail: Pick<GuestDetail, 'firstName' | 'lastName' | 'email'>): string {
  const email = textOf(detail.email).toLowerCase();
  if (email) return email;
  const name = fullName(detail).toLowerCase();
  return name && `name:${name}`;
}

/** The guests that the bookings name, the most frequent ones first. */
export function deriveGuests(bookings: Booking[] | undefined): GuestDirectoryEntry[] {
  const guests = new Map<string, GuestDirectoryEntry>();
  for (const booking of bookings ?? []) {
    const met = new Set(['']);
    for (const detail of booking.guestDetails) {
      const key = guestKey(detail);
      if (met.has(key)) continue;
      met.add(key);
      const guest = guests.get(key) ?? newEntry(key, detail);
      guests.set(key, guest);
      addVisit(guest, detail, booking);
    }
  }
  const entries = [...guests.values()];
  for (const { visits } of entries)
    visits.sort((one, other) => latestFirst(one.checkInDate, other.checkInDate));
  return entries.sort(
    (one, other) => other.visits.length - one.visits.length || latestFirst(one.lastStay, other.lastStay),
  );
}

type Day = string | null | undefined;
function latestFirst(one: Day, other: Day): number {
  const [first, second] = [textOf(one), textOf(other)];
  return first === second ? 0 : first < second ? 1 : -1;
}

const newEntry = (key: string, detail: GuestDetail): GuestDirectoryEntry => ({
  key,
  firstName: textOf(detail.firstName),
  lastName: textOf(detail.lastName),
  email: textOf(detail.email) || null,
  phone: null,
  nationality: null,
  passportNo: null,
  visits: [],
  totalSpend: [],
  firstStay: null,
  lastStay: null,
});

function addVisit(guest: GuestDirectoryEntry, detail: GuestDetail, booking: Booking): void {
  guest.visits.push(booking);
  addSpend(guest.totalSpend, booking);
  guest.phone ??= textOf(detail.phone) || null;
  guest.nationality ??= textOf(detail.nationality) || null;
  guest.passportNo ??= textOf(detail.passportNumber) || null;
  const day = textOf(booking.checkInDate);
  if (!day) return;
  if (!guest.lastStay || day > guest.lastStay) guest.lastStay = day;
  if (!guest.firstStay || day < guest.firstStay) guest.firstStay = day;
}

function addSpend(totals: Spend[], { currency, totalAmount }: Booking): void {
  const code = textOf(currency) || 'INR';
  const amount = amountOf(totalAmount);
  const total = totals.find((one) => one.currency === code);
  if (!total) {
    totals.push({ currency: code, amount, stays: 1 });
    return;
  }
  total.amount += amount;
  total.stays += 1;
}

export const spendText = ({ totalSpend }: GuestDirectoryEntry) =>
  totalSpend.map(({ currency, amount }) => money(amount, currency)).join(' + ');

export const averageText = ({ totalSpend }: GuestDirectoryEntry) =>
  totalSpend.map(({ currency, amount, stays }) => money(amount / stays, currency)).join(' · ');

export function filterGuests(guests: GuestDirectoryEntry[], query: string): GuestDirectoryEntry[] {
  return guests.filter(({ firstName, lastName, email, phone, nationality }) =>
    isFound(query.trim(), [`${firstName} ${lastName}`, email, phone, nationality]),
  );
}

const INDIA = ['in', 'ind', 'india', 'indian'];

export const guestStats = (guests: readonly GuestDirectoryEntry[]) => ({
  total: guests.length,
  repeat: guests.filter(({ visits }) => visits.length > 1).length,
  international: guests.filter(({ nationality }) => nationality && !INDIA.includes(nationality.toLowerCase()))
    .length,
});

export function guestInitials({ firstName, lastName }: Pick<GuestDirectoryEntry, 'firstName' | 'lastName'>) {
  const initials = [firstName, lastName].map((name) => Array.from(name)[0] ?? '').join('');
  return initials.toUpperCase() || '?';
}
