import { useState } from 'react';

/** By order, for as long as the app runs: guests leave to look something up in their UPI app. */
const typed = new Map<string, string>();

/** The payment reference typed for an order, also when its form was closed meanwhile. An empty text forgets it. */
export function useTypedUtr(orderId: string): [utr: string, type: (text: string) => void] {
  const [utr, setUtr] = useState(() => typed.get(orderId) ?? '');
  return [
    utr,
    (text) => {
      if (text) typed.set(orderId, text);
      else typed.delete(orderId);
      setUtr(text);
    },
  ];
}
