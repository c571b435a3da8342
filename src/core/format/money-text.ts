const formatters = new Map<string, Intl.NumberFormat>();

/** Throws a RangeError for a currency code that is not well formed. */
export function moneyText(
  locale: string,
  amount: number,
  currency: string,
  digits: Intl.NumberFormatOptions,
): string {
  // Making a formatter is slow on the phone, and lists of prices need the same few over and over.
  const key = `${locale} ${currency} ${digits.minimumFractionDigits} ${digits.maximumFractionDigits}`;
  let formatter = formatters.get(key);
  if (!formatter) {
    const style = { style: 'currency', currency } as const;
    // The phone's engine refuses a maximum below the currency's usual digits, such as a dinar's three.
    const minimumFractionDigits =
      digits.minimumFractionDigits ??
      Math.min(2, new Intl.NumberFormat(locale, style).resolvedOptions().minimumFractionDigits ?? 2);
    formatter = new Intl.NumberFormat(locale, { ...style, ...digits, minimumFractionDigits });
    formatters.set(key, formatter);
  }
  const text = formatter.format(amount);
  // What rounds to nothing is no debt: "$0.00", never "-$0.00".
  return /[1-9]/.test(text) ? text : text.replace('-', '');
}
