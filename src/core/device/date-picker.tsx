import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { useEffect, useEffectEvent } from 'react';

export type DatePickerProps = {
  value: Date;
  minimumDate?: Date;
  onConfirm: (date: Date) => void;
  onDismiss: () => void;
};

// The script keeps the time zone that it started in, the dialog has the phone's present one. At noon it is the same day
// nearly everywhere, and what was tapped is read as the dialog showed it.
const noonOf = (day: Date) => new Date(day.getFullYear(), day.getMonth(), day.getDate(), 12);

/** Android's own date dialog, open for as long as this is mounted. */
export function DatePicker({ value, minimumDate, onConfirm, onDismiss }: DatePickerProps) {
  const open = useEffectEvent((isMounted: () => boolean) => {
    const dismiss = () => {
      if (isMounted()) onDismiss();
    };
    DateTimePickerAndroid.open({
      mode: 'date',
      value: noonOf(value),
      minimumDate: minimumDate && noonOf(minimumDate),
      onValueChange: ({ nativeEvent: { timestamp, utcOffset } }) => {
        const tapped = new Date(timestamp + utcOffset * 60_000);
        const day = new Date(tapped.getUTCFullYear(), tapped.getUTCMonth(), tapped.getUTCDate());
        if (isMounted()) onConfirm(day);
      },
      onDismiss: dismiss,
      onError: dismiss,
    });
  });

  useEffect(() => {
    let mounted = true;
    open(() => mounted);
    return () => {
      mounted = false;
      DateTimePickerAndroid.dismiss('date').catch(() => undefined);
    };
  }, []);

  return null;
}
