import { useKept } from '@/core/write/use-kept';

/** The payment reference typed for an order: guests leave to look something up in their UPI app. */
export function useTypedUtr(orderId: string): [utr: string, type: (text: string) => void] {
  const typed = useKept<string>(['utr', orderId]);
  return [typed.value ?? '', (text) => typed.set(text || undefined)];
}
