import { act, fireEvent, screen, within } from '@testing-library/react-native';
import { useState } from 'react';
import { Alert, Text, View } from 'react-native';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { lostReply, pass, refusal, renderScreens } from '@/core/testing/render-screens';
import { answer } from '@/core/testing/user';
import { Button } from '@/core/ui/button';
import { useJustChanged } from './use-just-changed';
import { useRecordWrite, useRecordWrites } from './use-record-writes';
import { WriteNotice } from './write-notice';

let rooms: Record<string, string>;
const read = jest.fn(async () => ({ ...rooms }));
const clean = jest.fn<Promise<void>, [string]>();

function Board() {
  const board = useCurrentQuery({ queryKey: ['rooms'], queryFn: read });
  const writeTo = useRecordWrites(board);
  const isResting = useJustChanged(board.data);
  const cards = Object.entries(board.data ?? {}).map(([number, state]) => {
    const write = writeTo(number);
    const isClean = (now: typeof rooms) => now[number] === 'clean';
    return (
      <View key={number} testID={number}>
        <Text>{state}</Text>
        <WriteNotice write={write} />
        <Button
          title="Mark clean"
          disabled={isResting || write.isBusy}
          onPress={() => write.run(() => clean(number), { isDone: isClean })}
        />
      </View>
    );
  });
  return <>{cards}</>;
}

const card = (number: string) => within(screen.getByTestId(number));
const markClean = (number: string) => fireEvent.press(card(number).getByText('Mark clean'));
const cleanButton = (number: string) => card(number).getByRole('button', { name: 'Mark clean' });

beforeEach(async () => {
  jest.useFakeTimers();
  rooms = { r101: 'dirty', r102: 'dirty' };
  read.mockReset().mockImplementation(async () => ({ ...rooms }));
  clean.mockReset().mockImplementation(async (number) => {
    rooms[number] = 'clean';
  });
  renderScreens(Board);
  await pass(1000);
});

test('each room has its own state and keeps its failure until its next change', async () => {
  clean.mockRejectedValueOnce(refusal('Room 101 is blocked'));
  markClean('r101');
  markClean('r101');
  markClean('r102');
  await pass(1000);
  expect(clean.mock.calls).toEqual([['r101'], ['r102']]);
  expect(card('r101').getByText('Room 101 is blocked')).toBeVisible();
  expect(card('r102').getByText('clean')).toBeVisible();

  markClean('r101');
  await pass();
  expect(card('r101').queryByText('Room 101 is blocked')).toBeNull();
});

test('a button waits for the new state, and taps rest after it has come', async () => {
  let answer = () => {};
  read.mockImplementationOnce(() => new Promise((resolve) => (answer = () => resolve({ ...rooms }))));
  markClean('r101');
  await pass();
  expect(card('r101').getByText('dirty')).toBeVisible();
  expect(cleanButton('r101')).toBeDisabled();
  expect(cleanButton('r102')).toBeEnabled();

  act(answer);
  await pass();
  expect(card('r101').getByText('clean')).toBeVisible();
  expect(cleanButton('r102')).toBeDisabled();
  await pass(400);
  expect(cleanButton('r102')).toBeEnabled();
});

test('a card that could not be read again says so, and its "Retry" only reads', async () => {
  read.mockRejectedValueOnce(lostReply());
  markClean('r101');
  await pass(1000);
  expect(cleanButton('r101')).toBeDisabled();
  fireEvent.press(card('r101').getByText('Retry'));
  await pass(1000);
  expect(clean).toHaveBeenCalledTimes(1);
  expect(card('r101').queryByText('Retry')).toBeNull();
  expect(cleanButton('r101')).toBeEnabled();
});

test('a change whose reply is lost counts as done when the new state shows it', async () => {
  clean.mockImplementationOnce(async (number) => {
    rooms[number] = 'clean';
    throw lostReply();
  });
  markClean('r101');
  await pass();
  expect(card('r101').getByText('clean')).toBeVisible();
  expect(screen.queryByRole('alert')).toBeNull();

  clean.mockRejectedValueOnce(lostReply());
  await pass(1000);
  markClean('r102');
  await pass();
  expect(card('r102').getByText('Network error. Check your connection and try again.')).toBeVisible();
  expect(jest.spyOn(Alert, 'alert')).not.toHaveBeenCalled();
});

test.each(['that is asked for', 'that comes by itself'])(
  'a lost reply is judged by a reading %s',
  async (way) => {
    clean.mockImplementationOnce(async (number) => {
      rooms[number] = 'clean';
      throw lostReply();
    });
    read.mockRejectedValueOnce(lostReply());
    markClean('r101');
    await pass(1000);
    expect(card('r101').getByText(/may have been done/)).toBeVisible();
    expect(cleanButton('r101')).toBeDisabled();

    if (way === 'that is asked for') fireEvent.press(card('r101').getByText('Retry'));
    await pass(way === 'that is asked for' ? 1000 : 10_500);
    expect(card('r101').getByText('clean')).toBeVisible();
    expect(screen.queryByRole('alert')).toBeNull();
    expect(cleanButton('r101')).toBeEnabled();
  },
);

test('what was told as failed and arrives late is told so no longer', async () => {
  clean.mockRejectedValueOnce(lostReply());
  markClean('r101');
  await pass(1000);
  expect(card('r101').getByText(/^Network error/)).toBeVisible();
  rooms.r101 = 'clean';
  markClean('r102');
  await pass(1000);
  expect(card('r101').getByText('clean')).toBeVisible();
  expect(screen.queryByRole('alert')).toBeNull();
});

test('a refusal goes when what was wanted is there', async () => {
  rooms.r101 = 'clean';
  clean.mockRejectedValueOnce(refusal('Room 101 is clean already'));
  markClean('r101');
  await pass(1000);
  expect(card('r101').queryByText('Room 101 is clean already')).toBeNull();
});

describe('a sheet that closes once it is done', () => {
  const done = jest.fn();

  function Sheet({ board, onClose }: { board: Reading<typeof rooms>; onClose: () => void }) {
    const write = useRecordWrites(board)('r101');
    const save = () =>
      write.run(() => clean('r101'), {
        isDone: (now) => now.r101 === 'clean',
        onDone() {
          done();
          onClose();
        },
      });
    return <Text onPress={save}>Save</Text>;
  }
  function Screen() {
    const board = useCurrentQuery({ queryKey: ['rooms'], queryFn: read });
    const [isOpen, setIsOpen] = useState(true);
    return (
      <>
        <Text>{`Room 101 is ${board.data?.r101}`}</Text>
        {isOpen && <Sheet board={board} onClose={() => setIsOpen(false)} />}
      </>
    );
  }
  const save = async () => {
    fireEvent.press(screen.getByText('Save'));
    await pass();
  };
  beforeEach(async () => {
    done.mockClear();
    screen.unmount();
    renderScreens(Screen);
    await pass(1000);
  });

  test('leaves a screen that reads again until it can', async () => {
    read.mockRejectedValueOnce(lostReply());
    await save();
    expect(screen.queryByText('Save')).toBeNull();
    expect(screen.getByText('Room 101 is dirty')).toBeVisible();
    await pass(10_000);
    expect(screen.getByText('Room 101 is clean')).toBeVisible();
  });

  test('is done once, however many presses were refused', async () => {
    clean.mockRejectedValue(refusal('Room 101 is clean already'));
    let answer = () => {};
    read.mockImplementation(() => new Promise((resolve) => (answer = () => resolve({ r101: 'clean' }))));
    await save();
    await save();
    act(answer);
    await pass();
    expect(done).toHaveBeenCalledTimes(1);
  });
});

describe('the one record of a screen', () => {
  let cache: ReturnType<typeof renderScreens>;
  const leaveButton = () => screen.getByRole('button', { name: 'Check out' });

  function Stay() {
    const stay = useCurrentQuery({ queryKey: ['stay'], queryFn: read });
    const write = useRecordWrite('', stay);
    return <Button title="Check out" disabled={write.isBusy} onPress={() => write.run(async () => {})} />;
  }
  beforeEach(async () => {
    screen.unmount();
    cache = renderScreens(Stay);
    await pass(1000);
  });

  test.each([
    ['rest until a change made elsewhere has been read', () => cache.invalidateQueries(), false],
    ['work while it is only read again', () => cache.refetchQueries(), true],
  ])('its buttons %s', async (_, readAgain, worksMeanwhile) => {
    let arrive = () => {};
    read.mockImplementationOnce(() => new Promise((resolve) => (arrive = () => resolve({ ...rooms }))));
    act(() => void readAgain());
    await pass();
    expect(leaveButton().props.accessibilityState.disabled).toBe(!worksMeanwhile);
    act(arrive);
    await pass();
    expect(leaveButton()).toBeEnabled();
  });

  test('its buttons don’t wait for a reading that hangs', async () => {
    read.mockReturnValueOnce(new Promise(() => {}));
    act(() => void cache.invalidateQueries());
    await pass(1000);
    expect(leaveButton()).toBeDisabled();
    await pass(2000);
    expect(leaveButton()).toBeEnabled();
  });

  test('its buttons work again where it can’t be read', async () => {
    read.mockRejectedValue(lostReply());
    act(() => void cache.invalidateQueries());
    await pass();
    expect(leaveButton()).toBeEnabled();
    await pass(10_000);
    expect(leaveButton()).toBeEnabled();
  });
});

test('an attempt that may have been done is not repeated unasked, whatever else was lost since', async () => {
  const book = jest.fn(async () => Promise.reject(lostReply()));
  const accept = async () => Promise.reject(lostReply());
  function Quotation() {
    const write = useRecordWrite('', useCurrentQuery({ queryKey: ['quotation'], queryFn: read }));
    return (
      <>
        <Text onPress={() => write.run(book, { action: 'book', isDone: () => undefined })}>Book</Text>
        <Text onPress={() => write.run(accept, { action: 'accept', isDone: () => false })}>Accept</Text>
      </>
    );
  }
  screen.unmount();
  renderScreens(Quotation);
  await pass(1000);
  for (const button of ['Book', 'Accept', 'Book']) {
    fireEvent.press(screen.getByText(button));
    await pass(1000);
  }
  expect(book).toHaveBeenCalledTimes(1);
  await answer('Send again?', 'Send again');
  await pass();
  expect(book).toHaveBeenCalledTimes(2);
});
