import type { TaxInfo } from '@/core/domain/bookings/booking';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { numberOf } from '@/core/format/number-text';

const USUAL_SAC_CODE = '996311';

export function taxInfoOf(hotel?: Hotel): Required<TaxInfo> {
  const stored = hotel?.taxInfo;
  return {
    legalName: stored?.legalName || hotel?.name || '',
    taxType: stored?.taxType || 'gst',
    gstin: stored?.gstin ?? '',
    pan: stored?.pan ?? '',
    taxId: stored?.taxId ?? '',
    taxPercent: stored?.taxPercent ?? null,
    sacCode: stored?.sacCode || USUAL_SAC_CODE,
    stateCode: stored?.stateCode ?? '',
    isCompositionScheme: stored?.isCompositionScheme === true,
  };
}

interface TypedRate {
  /** What the field goes on showing, so that "7." can become "7.5". */
  text: string;
  /** Null leaves the rate to the platform. */
  rate: number | null;
}

/** The rate that a text stands for; nothing for one that isn't taken. */
export function readTaxRate(typed: string): TypedRate | null {
  // Some keypads only have a comma. Without it "7,5" would become 75.
  const text = typed.trim().replace(',', '.');
  if (text === '' || text === '.') return { text, rate: null };
  const rate = numberOf(text);
  return rate !== null && rate >= 0 && rate <= 100 ? { text, rate } : null;
}
