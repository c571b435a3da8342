/*
 * Hashes fixed place names into QR tokens and builds one record for each, covering a table, an
 * outlet without a table, room delivery and a replaced print. Records are looked up by the keys of
 * the token map.
 */
import { createHash } from 'node:crypto';
import { sampleId } from '../../sample-id';
import type { QrCodeRecord } from '../food-types';

/** They last from start to start, so that a printed code or a bookmark does too. */
const token = (place: string) => createHash('sha256').update(`Rathore Haveli, ${place}`).digest('hex');

export const SAMPLE_QR_TOKENS = {
  table: token('Courtyard Restaurant, table 7'),
  anyTable: token('Courtyard Restaurant'),
  roomDelivery: token('Room Service'),
  closedOutlet: token('Rooftop Terrace'),
  replaced: token('Courtyard Restaurant, table 7, first print'),
};

export function sampleQrCodes(): QrCodeRecord[] {
  // `more` is spread last, so it wins over the defaults.
  const code = (
    key: keyof typeof SAMPLE_QR_TOKENS,
    outlet: number,
    more: Partial<QrCodeRecord> = {},
  ): QrCodeRecord => ({
    token: SAMPLE_QR_TOKENS[key],
    outletId: sampleId('outlet', outlet),
    tableNumber: null,
    fulfilments: ['dine_in', 'hotel_delivery'],
    isReplaced: false,
    ...more,
  });
  // Two records share table 7, yet their tokens differ because the hashed texts do.
  return [
    code('table', 1, { tableNumber: '7', fulfilments: ['dine_in'] }),
    code('anyTable', 1),
    code('roomDelivery', 2, { fulfilments: ['hotel_delivery'] }),
    code('closedOutlet', 4),
    code('replaced', 1, { tableNumber: '7', fulfilments: ['dine_in'], isReplaced: true }),
  ];
}
