export function toPaise(amount: number): number {
  return Math.round(amount * 100) / 100;
}

export const sumOf = (amounts: number[]) => toPaise(amounts.reduce((total, amount) => total + amount, 0));

/** India's tax on a hotel room goes by what the room really costs that night. */
export function roomGstPercent(roomNight: number): number {
  return roomNight <= 7500 ? 5 : 18;
}

/** With one decimal at most; what is made of several rates has one in between. */
export function percentOf(part: number, whole: number): number {
  return whole > 0 ? Math.round((part / whole) * 1000) / 10 : 0;
}

/** One of so many equal parts, rounded so that all parts together give the whole. */
export function partOf(total: number, parts: number, index: number): number {
  return toPaise(toPaise((total * (index + 1)) / parts) - toPaise((total * index) / parts));
}

/** For messages: "₹12,400" or "$98.50". */
export function inWords(amount: number, currency: string): string {
  return amount.toLocaleString('en-IN', {
    style: 'currency',
    currency,
    minimumFractionDigits: Number.isInteger(amount) ? 0 : 2,
  });
}

/** Rupees and others in one dollar, for figures over hotels with different currencies. */
const PER_DOLLAR: Record<string, number> = { USD: 1, INR: 84, LKR: 300 };

export const inDollars = (amount: number, currency: string) => toPaise(amount / (PER_DOLLAR[currency] ?? 1));
