import { focusManager } from '@tanstack/react-query';

/**
 * Does at once what rests on the user having seen this screen, or when the app comes back: a payment can end while they
 * are in a bank's or a UPI app, and the phone may end this one before they return.
 */
export function whenSeen(action: () => void): void {
  if (focusManager.isFocused()) {
    action();
    return;
  }
  const stop = focusManager.subscribe((isSeen) => {
    if (!isSeen) return;
    stop();
    action();
  });
}
