import { router } from 'expo-router';
import { act, renderRouter, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';
import { bookingCheckoutPath, loginToBookHref } from './return-to';
import { useBookingReturn } from './use-booking-return';

function Login() {
  return <Text testID="target">{useBookingReturn() ?? 'none'}</Text>;
}

test('the sign-in area receives the checkout path exactly as the booking page sent it', () => {
  renderRouter({ index: () => null, '(auth)/login': Login });
  const path = bookingCheckoutPath({ hotelId: 'a&b=c', note: '50% //' });

  act(() => router.push(loginToBookHref(path)));
  expect(screen.getByTestId('target')).toHaveTextContent(path);

  act(() => router.push('/(auth)/login?returnTo=https%3A%2F%2Fevil.test'));
  expect(screen.getByTestId('target')).toHaveTextContent('none');
});
