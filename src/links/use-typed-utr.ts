import { useLastingState } from '@/core/write/use-lasting-state';

/** The payment reference typed for an order: guests leave to look something up in their UPI app. */
export function useTypedUtr(orderId: string): [utr: string, type: (text: string) => void] {
  const typed = useLastingState<string>(['utr', orderId]);
  return [typed.value ?? '', (text) => typed.set(text || undefined)];
}
