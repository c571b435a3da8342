import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { useEffect, useEffectEvent } from 'react';

export type DatePickerProps = {
  value: Date;
  minimumDate?: Date;
  onConfirm: (date: Date) => void;
  onDismiss: () => void;
};

/** Android's own date dialog, open for as long as this is mounted. */
export function DatePicker({ value, minimumDate, onConfirm, onDismiss }: DatePickerProps) {
  const open = useEffectEvent((isMounted: () => boolean) => {
    const dismiss = () => {
      if (isMounted()) onDismiss();
    };
    DateTimePickerAndroid.open({
      mode: 'date',
      value,
      minimumDate,
      onValueChange: (_event, date) => {
        if (isMounted()) onConfirm(date);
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
