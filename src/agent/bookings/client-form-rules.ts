import type { TextInput } from 'react-native';
import type { StayPricing } from '@/core/domain/bookings/booking';
import { refused } from '@/core/domain/build-result';
import { getDefaultCheckInDate, getDefaultCheckOutDate } from '@/core/format/dates';
import type { RouteTexts } from '@/core/navigation/use-route-texts';
import type { ChildBed } from '@/core/ui/fields/child-ages-rules';

/** What the agent types and picks, as it stands in the fields. */
export interface ClientForm {
  checkIn: string;
  checkOut: string;
  rooms: string;
  adults: string;
  children: string;
  ages: number[];
  beds: ChildBed[];
  firstName: string;
  lastName: string;
  email: string;
  mobile: string;
  specialRequests: string;
  payBy: 'cashfree' | 'bank_transfer';
  utr: string;
}

/** What the cards of the form share. */
export interface FormFields {
  form: ClientForm;
  edit: (change: Partial<ClientForm>) => void;
  /** Lets the form lead to a field. */
  refOf: (name: keyof ClientForm) => (input: TextInput | null) => void;
}

export const COUNTS = [
  { name: 'rooms', label: 'Rooms' },
  { name: 'adults', label: 'Adults' },
  { name: 'children', label: 'Children' },
] as const;

export function toCount(text: string, minimum: number, maximum = 20): number {
  const count = Number.parseInt(text, 10);
  return Number.isNaN(count) ? minimum : Math.min(Math.max(count, minimum), maximum);
}

export function countsOf(form: ClientForm): Record<(typeof COUNTS)[number]['name'], number> {
  return {
    rooms: toCount(form.rooms, 1),
    adults: toCount(form.adults, 1, 40),
    children: toCount(form.children, 0),
  };
}

/** With only counts that will be booked: a link can name any. */
export function openingForm(params: RouteTexts): ClientForm {
  const count = (param: string | undefined, usual: number, most?: number) =>
    String(toCount(String(Number(param) || usual), Math.min(usual, 1), most));
  return {
    checkIn: params.checkIn || getDefaultCheckInDate(),
    checkOut: params.checkOut || getDefaultCheckOutDate(),
    rooms: count(params.numRooms, 1),
    adults: count(params.adults, 2, 40),
    children: count(params.children, 0),
    ages: [],
    beds: [],
    firstName: '',
    lastName: '',
    email: '',
    mobile: '',
    specialRequests: '',
    payBy: 'cashfree',
    utr: '',
  };
}

export const utrText = (typed: string) =>
  typed
    .toUpperCase()
    .replace(/[^A-Z0-9]/g, '')
    .slice(0, 30);

const CLIENT_FIELDS = ['firstName', 'lastName', 'email', 'mobile'] as const;
export type ClientField = (typeof CLIENT_FIELDS)[number];

export const missingFields = (form: ClientForm): ClientField[] =>
  CLIENT_FIELDS.filter((name) => !form[name].trim());

export function orderIssue(
  form: ClientForm,
  price: StayPricing | null,
  option: string,
): ReturnType<typeof refused> | null {
  const [missing] = missingFields(form);
  if (missing) return refused('Please fill in all required client contact fields.', missing);
  if (!price) return refused('Wait for the price to load before booking.');
  if (!option) return refused('Choose how this booking will be paid.');
  if (option !== 'pay_at_hotel' && form.payBy === 'bank_transfer' && form.utr.length < 6) {
    return refused('Enter the bank transfer UTR / reference number (at least 6 characters).', 'utr');
  }
  return null;
}
