import { act, fireEvent, screen } from '@testing-library/react-native';
import { router, Stack } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { useEffect } from 'react';
import { Text } from 'react-native';
import { useOpenStart } from './start';

const Area = () => <Stack screenOptions={{ headerShown: false }} />;
const Home = () => <Text>Home of the area</Text>;

function Inner() {
  const openStart = useOpenStart();
  return <Text onPress={openStart}>Leave</Text>;
}

function Guarded() {
  const openStart = useOpenStart();
  useEffect(openStart);
  return <Area />;
}

const routes = {
  _layout: Area,
  index: () => <Text>Start</Text>,
  '(guest)/_layout': Area,
  '(guest)/index': Home,
  '(guest)/hotel/[id]': Inner,
  '(ops)/_layout': Guarded,
  '(ops)/index': Home,
  'account/profile': Inner,
};

test.each(['/(guest)/hotel/1', '/account/profile'])('the start screen opens from %s, alone', (path) => {
  renderRouter(routes, { initialUrl: '/(guest)' });
  act(() => router.push(path));
  fireEvent.press(screen.getByText('Leave'));
  expect(screen.getByText('Start')).toBeVisible();
  expect(router.canGoBack()).toBe(false);
});

test('the start screen opens from the layout of an area that turns its visitor away', () => {
  renderRouter(routes, { initialUrl: '/(guest)' });
  act(() => router.push('/(ops)'));
  expect(screen.getByText('Start')).toBeVisible();
  expect(router.canGoBack()).toBe(false);
});
