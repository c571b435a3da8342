import { focusManager } from '@tanstack/react-query';
import { Alert } from 'react-native';

export type AlertButton = {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
};

/** Opens each alert that has no answer yet. The first one is on screen, the others wait for it. */
const unanswered: (() => void)[] = [];

// The phone drops an alert that comes while the app is in the background, closes an open one with its window, and a sheet
// can cover it. So the first one is opened anew whenever the app comes back or another alert comes: none is ever stuck.
const openFirst = () => focusManager.isFocused() && unanswered[0]?.();
focusManager.subscribe(openFirst);

/** Without buttons the alert has a single "OK". */
export function showAlert(title: string, message?: string, buttons: AlertButton[] = [{ text: 'OK' }]): void {
  const answering = ({ onPress, ...button }: AlertButton) => ({
    ...button,
    onPress() {
      // It was opened anew just as it was answered.
      if (unanswered[0] !== open) return;
      unanswered.shift();
      openFirst();
      onPress?.();
    },
  });
  const open = () => Alert.alert(title, message, buttons.map(answering));
  unanswered.push(open);
  openFirst();
}
