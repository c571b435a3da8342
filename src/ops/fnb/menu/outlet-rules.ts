import { amountOf } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import { wholeNumber } from '@/core/format/number-text';
import type { Outlet, OutletInput, OutletType } from '../../core/records/menu';
import { parseAmount } from '../money/settlement-rules';

/** The kinds of outlet, in the order in which they are offered. */
export const OUTLET_TYPES: readonly OutletType[] = ['restaurant', 'room_service', 'bar', 'cafe', 'banquet'];

export interface OutletForm {
  name: string;
  type: OutletType;
  isActive: boolean;
  taxPercent: string;
  serviceChargePercent: string;
  deliversToRooms: boolean;
  acceptsGuestOrders: boolean;
  defaultPrepMinutes: string;
  /** "HH:MM", as is `closingTime`. */
  openingTime: string;
  closingTime: string;
  /** Joined by commas. */
  stations: string;
}

const BLANK: OutletForm = {
  name: '',
  type: 'restaurant',
  isActive: true,
  taxPercent: '5',
  serviceChargePercent: '0',
  deliversToRooms: false,
  acceptsGuestOrders: false,
  defaultPrepMinutes: '20',
  openingTime: '',
  closingTime: '',
  stations: 'kitchen',
};

const TIME = /^([01]\d|2[0-3]):[0-5]\d$/;
const STATION = /^[a-z0-9 _-]{2,40}$/i;

export function outletStations({ stations }: Pick<Outlet, 'stations'>): string[] {
  return stations.length > 0 ? stations : ['kitchen'];
}

export function parseStations(text: string): string[] {
  const names = text.split(',').map((name) => name.trim().toLowerCase());
  return [...new Set(names.filter(Boolean))];
}

export function outletForm(outlet?: Outlet | null): OutletForm {
  if (!outlet) return BLANK;
  return {
    name: outlet.name,
    type: outlet.type ?? BLANK.type,
    isActive: outlet.isActive ?? BLANK.isActive,
    taxPercent: String(amountOf(outlet.taxPercent)),
    serviceChargePercent: String(amountOf(outlet.serviceChargePercent)),
    deliversToRooms: outlet.deliversToRooms ?? BLANK.deliversToRooms,
    acceptsGuestOrders: outlet.acceptsGuestOrders ?? BLANK.acceptsGuestOrders,
    defaultPrepMinutes: String(outlet.defaultPrepMinutes || BLANK.defaultPrepMinutes),
    openingTime: outlet.openingTime ?? '',
    closingTime: outlet.closingTime ?? '',
    stations: outletStations(outlet).join(', '),
  };
}

function hoursIssue(hours: Pick<OutletForm, 'openingTime' | 'closingTime'>) {
  const wrong = Object.entries(hours).find(([, time]) => time && !TIME.test(time));
  if (wrong) return refused('Enter times as HH:MM, for example 07:30 or 23:00.', wrong[0]);
  const missing = Object.entries(hours).filter(([, time]) => !time);
  // Closing before opening is fine: the outlet is open past midnight.
  return missing.length === 1
    ? refused('Enter both opening and closing times, or leave both empty for all day.', missing[0]?.[0])
    : null;
}

function stationsIssue(stations: readonly string[]): string | null {
  if (stations.length > 10) return 'At most 10 kitchen stations.';
  const wrong = stations.find((name) => !STATION.test(name));
  return wrong === undefined ? null : `Station "${wrong}" must be 2-40 letters, digits, spaces, _ or -.`;
}

export function buildOutlet(form: OutletForm): BuildResult<OutletInput> {
  const name = form.name.trim();
  if (name.length < 2 || name.length > 100)
    return refused('The outlet name must be 2-100 characters.', 'name');
  if (!OUTLET_TYPES.includes(form.type)) return refused('Choose an outlet type.');
  const taxPercent = parseAmount(form.taxPercent, 40);
  if (taxPercent === null) return refused('GST must be between 0 and 40%.', 'taxPercent');
  const serviceChargePercent = parseAmount(form.serviceChargePercent, 25);
  if (serviceChargePercent === null)
    return refused('Service charge must be between 0 and 25%.', 'serviceChargePercent');
  const defaultPrepMinutes = wholeNumber(form.defaultPrepMinutes, 1, 240);
  if (defaultPrepMinutes === null)
    return refused('Default prep time must be 1-240 minutes.', 'defaultPrepMinutes');

  const openingTime = form.openingTime.trim();
  const closingTime = form.closingTime.trim();
  const stations = parseStations(form.stations);
  const wrongHours = hoursIssue({ openingTime, closingTime });
  if (wrongHours) return wrongHours;
  const wrongStations = stationsIssue(stations);
  if (wrongStations) return refused(wrongStations, 'stations');
  return {
    ok: true,
    value: {
      name,
      type: form.type,
      isActive: form.isActive,
      taxPercent,
      serviceChargePercent,
      deliversToRooms: form.deliversToRooms,
      acceptsGuestOrders: form.acceptsGuestOrders,
      defaultPrepMinutes,
      openingTime: openingTime || null,
      closingTime: closingTime || null,
      stations: outletStations({ stations }),
    },
  };
}

export function categoryIssue(name: string): string | null {
  const { length } = name.trim();
  if (length === 0) return 'Enter a category name.';
  return length > 100 ? 'Keep the category name under 100 characters.' : null;
}
