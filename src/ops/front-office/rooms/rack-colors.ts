import { THEME } from '@/core/ui/theme';
import type { HousekeepingStatus } from '../../core/records/room';
import type { RackStayTone } from './rack-rules';

export const RACK_COLORS = {
  free: { backgroundColor: '#DCFCE7', borderColor: '#86EFAC' },
  freeText: '#15803D',
  occupied: '#DC2626',
  reserved: '#F87171',
  departed: '#94A3B8',
  outOfOrder: '#475569',
  chosen: '#2563EB',
  weekend: '#FFFBEB',
  refusal: '#B91C1C',
} as const;

/** A bar and what is written on it. */
export const STAY_COLORS: Readonly<Record<RackStayTone, { bar: string; text: string }>> = {
  in_house: { bar: RACK_COLORS.occupied, text: THEME.colors.textInverse },
  reserved: { bar: RACK_COLORS.reserved, text: '#450A0A' },
  departed: { bar: RACK_COLORS.departed, text: THEME.colors.text },
};

export const HOUSEKEEPING_DOTS: Partial<Record<HousekeepingStatus, string>> = {
  clean: '#3B82F6',
  inspected: '#10B981',
  dirty: '#F59E0B',
};
