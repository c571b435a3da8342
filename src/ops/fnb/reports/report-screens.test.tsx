import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { addDaysIso, shortDate } from '@/core/format/display';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { press } from '@/core/testing/user';
import { businessDate } from '../../../../platform/hotels/business-day';
import { sampleId } from '../../../../platform/sample-id';

const REPORT = '*/fnb/reports/day';
const isEnabled = (name: string) =>
  screen.getByRole('button', { name }).props.accessibilityState?.disabled !== true;

function start() {
  const platform = startPlatform();
  const today = businessDate(platform.world, sampleId('hotel', 2));
  return { platform, today, yesterday: addDaysIso(today, -1) };
}

test('the day report never leads past the open business date, and what is wrong leads to its repair', async () => {
  const { platform, today, yesterday } = start();
  await renderApp('/(ops)/fnb-day', { as: 'foodManager', platform });
  await seen('Current business date, still open');
  expect(isEnabled('Next ›')).toBe(false);
  expect(screen.getByRole('button', { name: 'Check UPI payments' })).toBeVisible();
  expect(screen.getByRole('button', { name: 'Open the POS' })).toBeVisible();

  await press('‹ Previous');
  await waitFor(() => expect(screen.queryByText(/still open$/)).not.toBeOnTheScreen());
  expect(screen.getAllByText(shortDate(yesterday))).not.toHaveLength(0);
  platform.fault({ path: REPORT, status: 500, times: 9 });
  await press('Next ›');
  await seen('Could not load the report');
  expect(screen.getAllByText(shortDate(today))).not.toHaveLength(0);
  expect(isEnabled('Next ›')).toBe(false);
});

test('the history of tills shows what was counted, by outlet and by date', async () => {
  const { platform } = start();
  await renderApp('/(ops)/shifts', { as: 'foodManager', platform });
  await seen('Short by ₹20.00');
  await seen('All outlets');
  fireEvent.press(screen.getByRole('tab', { name: 'By date' }));
  await seen(/still open$/);
  expect(screen.queryByText('Counted')).toBeNull();
  expect(isEnabled('Next day')).toBe(false);

  await press('Previous day');
  await seen('Balances');
  expect(screen.getByText('Counted')).toBeVisible();
  expect(isEnabled('Next day')).toBe(true);
  fireEvent.press(screen.getByRole('tab', { name: 'Room Service' }));
  await seen('No till was opened on this date.');
});
