import { showAlert } from './alert';

export interface Question {
  title: string;
  message?: string;
  confirmLabel: string;
  cancelLabel?: string;
  destructive?: boolean;
}

export function ask({
  title,
  message,
  confirmLabel,
  cancelLabel = 'Cancel',
  destructive,
}: Question): Promise<boolean> {
  return new Promise((answer) =>
    showAlert(title, message, [
      { text: cancelLabel, style: 'cancel', onPress: () => answer(false) },
      {
        text: confirmLabel,
        style: destructive ? 'destructive' : 'default',
        onPress: () => answer(true),
      },
    ]),
  );
}
