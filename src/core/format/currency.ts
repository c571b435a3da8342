/*
 * Turns amounts into price text and converts them between currencies, with a fixed table of rates
 * per US dollar behind both. Codes are matched in any letter case, and a missing or unlisted code
 * falls back to the dollar. Conversion leaves the result unrounded; rounding happens only when the
 * text is made.
 */
import { moneyText } from './money-text';

export interface Currency {
  code: string;
  symbol: string;
  name: string;
  /** Units of this currency per 1 US dollar. */
  rate: number;
  flag: string;
}

export const CURRENCIES = {
  USD: { code: 'USD', symbol: '$', name: 'US Dollar', rate: 1, flag: '🇺🇸' },
  INR: { code: 'INR', symbol: '₹', name: 'Indian Rupee', rate: 83.5, flag: '🇮🇳' },
  EUR: { code: 'EUR', symbol: '€', name: 'Euro', rate: 0.92, flag: '🇪🇺' },
  GBP: { code: 'GBP', symbol: '£', name: 'British Pound', rate: 0.79, flag: '🇬🇧' },
  AED: { code: 'AED', symbol: 'AED', name: 'UAE Dirham', rate: 3.67, flag: '🇦🇪' },
  SAR: { code: 'SAR', symbol: 'SAR', name: 'Saudi Riyal', rate: 3.75, flag: '🇸🇦' },
  SGD: { code: 'SGD', symbol: 'S$', name: 'Singapore Dollar', rate: 1.35, flag: '🇸🇬' },
  AUD: { code: 'AUD', symbol: 'A$', name: 'Australian Dollar', rate: 1.52, flag: '🇦🇺' },
  CAD: { code: 'CAD', symbol: 'C$', name: 'Canadian Dollar', rate: 1.36, flag: '🇨🇦' },
  JPY: { code: 'JPY', symbol: '¥', name: 'Japanese Yen', rate: 155, flag: '🇯🇵' },
} as const satisfies Record<string, Currency>;

const ZERO_DECIMAL_CODES = ['JPY', 'KRW', 'VND', 'CLP', 'IDR'];

type Amount = number | string | null | undefined;
type Code = string | null | undefined;

function upperCode(code: Code): string {
  return (code || 'USD').toUpperCase();
}

/**
 * The table is widened to a partial record so that a miss is undefined to the type checker and the
 * dollar row can step in.
 */
function currencyOf(code: Code): Currency {
  const rows: Partial<Record<string, Currency>> = CURRENCIES;
  return rows[upperCode(code)] ?? CURRENCIES.USD;
}

export function formatCurrency(amount: Amount, code?: Code): string {
  // Number(null) would be 0 and show as "$0.00", so a missing amount is made NaN first and ends as
  // the dash.
  const value = Number(amount ?? NaN);
  if (!Number.isFinite(value)) return '—';
  const currency = currencyOf(code);
  // Goes by the code asked for, not by the row found: "krw" has no row, so 1500 shows with the
  // dollar sign but without decimals.
  const digits = ZERO_DECIMAL_CODES.includes(upperCode(code)) ? 0 : 2;
  try {
    return moneyText('en-US', value, currency.code, {
      minimumFractionDigits: digits,
      maximumFractionDigits: digits,
    });
  } catch {
    return `${currency.symbol}${value.toLocaleString('en-US')}`;
  }
}

/** Not rounded, so that a converted price can be edited and converted back. */
export function convertCurrency(amount: Amount, from: Code, to: Code): number {
  const value = Number(amount ?? 0);
  // By way of the dollar, 800 rupees would come back as 799.9999999999999.
  if (upperCode(from) === upperCode(to)) return value;
  // 835 rupees / 83.5 is 10 dollars, times the target's rate. An unlisted code counts at the
  // dollar's rate of 1.
  return (value / currencyOf(from).rate) * currencyOf(to).rate;
}

export function formatConvertedCurrency(amount: Amount, from: Code, to: Code): string {
  // Null is caught here because the conversion would make it 0. Unreadable text passes through as
  // NaN, which formatCurrency shows as the dash.
  return amount == null ? '—' : formatCurrency(convertCurrency(amount, from, to), to);
}
