import { focusManager, queryOptions } from '@tanstack/react-query';
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { useState } from 'react';
import { Text, TextInput } from 'react-native';
import { lostReply, pass, renderScreens } from '@/core/testing/render-screens';
import { Loaded, refreshFailure } from './loaded';
import { together } from './reading';
import { useCurrentQuery, useLiveQuery } from './use-current-query';
import { usePager } from './use-pager';

const Other = () => <Text>Other screen</Text>;
const read = jest.fn<Promise<string>, []>();
const roomQuery = queryOptions({ queryKey: ['room'], queryFn: read });

beforeEach(() => {
  jest.useFakeTimers();
  read.mockReset().mockResolvedValue('dirty');
});
afterEach(() => focusManager.setFocused(undefined));

function Room() {
  const room = useCurrentQuery(roomQuery);
  return (
    <Loaded query={room} failed="Could not load the room">
      {(state) => (
        <>
          <Text>{state}</Text>
          <TextInput placeholder="Note" />
        </>
      )}
    </Loaded>
  );
}

test('what people act on is read again on return to its screen and to the app, and not while it is below', async () => {
  renderScreens(Room, { other: Other });
  await pass();
  expect(read).toHaveBeenCalledTimes(1);

  act(() => router.push('/other'));
  act(() => focusManager.setFocused(false));
  act(() => focusManager.setFocused(true));
  await pass();
  expect(read).toHaveBeenCalledTimes(1);

  read.mockResolvedValue('clean');
  act(() => router.back());
  expect(screen.getByText('dirty')).toBeVisible();
  await pass();
  expect(screen.getByText('clean')).toBeVisible();

  act(() => focusManager.setFocused(false));
  act(() => focusManager.setFocused(true));
  await pass();
  expect(read).toHaveBeenCalledTimes(3);
});

test('a failed reading takes the place of the content only while there is none', async () => {
  read.mockRejectedValueOnce(lostReply());
  const cache = renderScreens(Room);
  await pass();
  expect(screen.getByText('Could not load the room')).toBeVisible();
  fireEvent.press(screen.getByText('Retry'));
  await pass();
  const note = screen.getByPlaceholderText('Note');

  read.mockRejectedValueOnce(lostReply());
  await act(() => cache.invalidateQueries());
  await pass();
  expect(screen.getByText('Could not load the room')).toBeVisible();
  expect(screen.getByPlaceholderText('Note')).toBe(note);
});

test('a live list asks only in front, doesn’t insist, and says that its last reading failed', async () => {
  function Board() {
    const board = useLiveQuery({ ...roomQuery, retry: 2 }, 10);
    return (
      <>
        {refreshFailure(board, 'Could not load the board')}
        <Text>{board.data}</Text>
      </>
    );
  }
  renderScreens(Board, { other: Other });
  await pass();
  read.mockRejectedValueOnce(lostReply());
  await pass(10_000);
  expect(read).toHaveBeenCalledTimes(2);
  expect(screen.getByText('Could not load the board')).toBeVisible();
  expect(screen.getByText('dirty')).toBeVisible();

  await pass(10_000);
  expect(screen.queryByText('Could not load the board')).toBeNull();
  act(() => router.push('/other'));
  await pass(60_000);
  expect(read).toHaveBeenCalledTimes(3);
});

test('a form never opens on an old copy, also when reading anew fails', async () => {
  function Opener() {
    const room = useCurrentQuery(roomQuery);
    const hotel = useCurrentQuery({ queryKey: ['hotel'], queryFn: () => Promise.resolve('Haveli') });
    const [isOpen, setIsOpen] = useState(false);
    if (!isOpen) return <Text onPress={() => setIsOpen(true)}>Edit</Text>;
    return (
      <Loaded query={together(room, hotel)} failed="Could not load the room" afresh>
        {([state, name]) => <Text>{`form: ${state} at ${name}`}</Text>}
      </Loaded>
    );
  }
  renderScreens(Opener);
  await pass(1000);
  read.mockRejectedValueOnce(lostReply());
  fireEvent.press(screen.getByText('Edit'));
  expect(screen.queryByText(/form/)).toBeNull();
  await pass();
  expect(screen.queryByText(/form/)).toBeNull();

  read.mockResolvedValue('clean');
  fireEvent.press(screen.getByText('Retry'));
  await pass();
  expect(screen.getByText('form: clean at Haveli')).toBeVisible();
});

test('a list that has shrunk shows its last page', async () => {
  let total = 51;
  function Folios() {
    const [page, setPage] = useState(2);
    const folios = useCurrentQuery({ queryKey: ['folios', page], queryFn: () => Promise.resolve(total) });
    const pager = usePager(page, setPage, folios.data, 50);
    return <Text>{`${page}: ${pager?.label ?? 'no pager'}`}</Text>;
  }
  const cache = renderScreens(Folios);
  await pass();
  expect(screen.getByText('2: Page 2 of 2')).toBeVisible();
  total = 50;
  await act(() => cache.invalidateQueries());
  await pass();
  expect(screen.getByText('1: no pager')).toBeVisible();
});
