import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { render } from '@testing-library/react-native';
import { toLocalDateString } from '@/core/format/dates';

jest.mock('@react-native-community/datetimepicker', () => ({
  DateTimePickerAndroid: { open: jest.fn(), dismiss: () => Promise.resolve(true) },
}));
const { DatePicker } =
  jest.requireActual<typeof import('@/core/device/date-picker')>('@/core/device/date-picker');

const MINUTE = 60_000;

// The dialog reads and writes the day in the phone's present zone, at the time of day that it was given. The script keeps
// the zone that the app started in.
test.each([
  [-13.5, '13'],
  [-8, '14'],
  [0, '14'],
  [8, '14'],
  [13.5, '15'],
])('the day that is tapped is taken, %d hours from where the app started', (hours, shown) => {
  const onConfirm = jest.fn();
  render(<DatePicker value={new Date(2027, 0, 14)} onConfirm={onConfirm} onDismiss={jest.fn()} />);
  const [{ value, onValueChange }] = jest.mocked(DateTimePickerAndroid.open).mock.lastCall ?? [{} as never];
  const utcOffset = hours * 60 - value.getTimezoneOffset();
  const there = new Date(value.getTime() + utcOffset * MINUTE);
  expect(there.toISOString()).toContain(`2027-01-${shown}`);
  there.setUTCDate(16);
  const timestamp = there.getTime() - utcOffset * MINUTE;
  onValueChange?.({ nativeEvent: { timestamp, utcOffset } } as never, new Date(timestamp));
  expect(toLocalDateString(onConfirm.mock.lastCall[0])).toBe('2027-01-16');
});
