import { getDefaultCheckInDate, getDefaultCheckOutDate } from '@/core/format/dates';
import type { Stay } from './stay-rules';

export function defaultStay(): Stay {
  return {
    checkIn: getDefaultCheckInDate(),
    checkOut: getDefaultCheckOutDate(),
    adults: 2,
    children: 0,
    rooms: 1,
  };
}
