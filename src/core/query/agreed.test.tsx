import { act, fireEvent, renderHook, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { lostReply, pass, renderScreens } from '@/core/testing/render-screens';
import { answer } from '@/core/testing/user';
import { keptAttempts } from '@/core/write/kept-attempts';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { asShown, useAgreed, type Objection } from './agreed';
import { useCurrentQuery } from './use-current-query';

let balance: number;
const read = jest.fn(async () => balance);
const pay = jest.fn<Promise<void>, []>();
const newBalance: Objection<number> = (latest, shown) =>
  latest === shown ? null : `The balance is ${latest} now.`;

const confirm = () => answer('Pay?', 'Yes');

/** A button that asks first, and a sheet. */
function Bill() {
  const bill = useCurrentQuery({ queryKey: ['bill'], queryFn: read });
  const write = useRecordWrites(bill)('');
  const [isOpen, setIsOpen] = useState(false);
  const agreed = useAgreed(bill, isOpen);
  const question = { title: 'Pay?', confirmLabel: 'Yes' };
  return (
    <>
      <Text>{`Due ${bill.data}`}</Text>
      <WriteNotice write={write} />
      <Text onPress={() => write.run(pay, { question, check: asShown(bill, newBalance) })}>Pay all</Text>
      <Text onPress={() => setIsOpen(!isOpen)}>Sheet</Text>
      <Text onPress={() => write.run(pay, { check: agreed(newBalance) })}>Pay</Text>
      <Text onPress={() => write.run(pay, { action: 'tip', check: agreed(newBalance) })}>Tip</Text>
    </>
  );
}

const pressText = async (name: string) => {
  fireEvent.press(screen.getByText(name));
  await pass();
};

let cache: ReturnType<typeof renderScreens>;
beforeEach(async () => {
  jest.useFakeTimers();
  keptAttempts.dropAll();
  balance = 500;
  read.mockReset().mockImplementation(async () => balance);
  pay.mockReset().mockResolvedValue();
  cache = renderScreens(Bill);
  await pass(5000);
  read.mockClear();
});

test('a press waits for no reading that was begun with its question a moment ago', async () => {
  await pressText('Pay all');
  expect(read).toHaveBeenCalledTimes(1);
  await pass(1500);
  read.mockImplementation(() => new Promise(() => {}));
  await confirm();
  expect(pay).toHaveBeenCalledTimes(1);
});

test('whoever thinks for long agrees to what is true at the press, or to what the refusal has said', async () => {
  await pressText('Pay all');
  await pass(3000);
  balance = 300;
  await confirm();
  await pass();
  expect(screen.getByText('The balance is 300 now.')).toBeVisible();
  expect(pay).not.toHaveBeenCalled();
  await pressText('Pay all');
  await confirm();
  await pass();
  expect(pay).toHaveBeenCalledTimes(1);
});

test('a sheet is compared with what it showed when it opened, whatever was read since', async () => {
  await pressText('Sheet');
  balance = 300;
  await act(() => cache.invalidateQueries());
  await pass();
  expect(screen.getByText('Due 300')).toBeVisible();
  await pressText('Pay');
  expect(screen.getByText('The balance is 300 now.')).toBeVisible();
  expect(pay).not.toHaveBeenCalled();
  await pressText('Pay');
  expect(pay).toHaveBeenCalledTimes(1);
});

test('a sheet opened while the user’s own change is being read agrees to what that shows', async () => {
  let arrive = () => {};
  read.mockImplementation(() => new Promise((resolve) => (arrive = () => resolve(balance))));
  balance = 300;
  act(() => void cache.invalidateQueries());
  await pressText('Sheet');
  expect(screen.getByText('Due 500')).toBeVisible();
  act(arrive);
  await pass();
  expect(screen.getByText('Due 300')).toBeVisible();
  await pressText('Pay');
  expect(pay).toHaveBeenCalledTimes(1);
});

test('a repeat after a lost reply is not compared: it would find its own first attempt', async () => {
  pay.mockImplementationOnce(async () => {
    balance = 0;
    throw lostReply();
  });
  await pressText('Sheet');
  await pressText('Pay');
  await pressText('Pay');
  expect(pay).toHaveBeenCalledTimes(2);
});

test('another action after a lost reply is no repeat, and is compared', async () => {
  pay.mockImplementationOnce(async () => {
    balance = 0;
    throw lostReply();
  });
  await pressText('Sheet');
  await pressText('Pay');
  await pressText('Tip');
  expect(screen.getByText('The balance is 0 now.')).toBeVisible();
  expect(pay).toHaveBeenCalledTimes(1);
});

test('a form that is drawn with the old data after a refusal has agreed to the new all the same', async () => {
  const readAt = Date.now();
  const old = { data: 500, dataUpdatedAt: readAt, isError: false, error: null, isFetching: false };
  const refetch = async () => ({ ...old, data: 300, dataUpdatedAt: Date.now() });
  const { result, rerender } = renderHook((isOpen: boolean) => useAgreed({ ...old, refetch }, isOpen), {
    initialProps: true,
  });
  await pass(3000);
  const press = () => result.current(newBalance).pass();
  await expect(press()).rejects.toThrow('The balance is 300 now.');
  rerender(false);
  rerender(true);
  await expect(press()).resolves.toBe(300);
});

test('a reading that was given up counts as none', async () => {
  read.mockImplementation(() => new Promise(() => {}));
  await pressText('Sheet');
  await pressText('Pay');
  await act(() => cache.cancelQueries());
  await pass();
  expect(screen.getByText(/^Nothing was sent/)).toBeVisible();
  expect(pay).not.toHaveBeenCalled();
});
