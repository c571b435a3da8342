import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { useState } from 'react';
import { Alert, Text } from 'react-native';
import { Loaded } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import type { Reading } from '@/core/query/reading';
import { lostReply, pass, refusal, renderScreens } from '@/core/testing/render-screens';
import { Header } from '@/core/ui/screen/header';
import { TextField } from '@/core/ui/fields/text-field';
import { keptAttempts } from '@/core/write/kept-attempts';
import { SubmitButton } from './submit-button';
import { useKeyedForm } from './use-keyed-form';
import { useNewRecordForm, useRecordForm } from './use-record-form';

const alert = jest.spyOn(Alert, 'alert').mockImplementation();
const answer = (label: string) => {
  const buttons = alert.mock.lastCall?.[2];
  return act(async () => buttons?.find(({ text }) => text === label)?.onPress?.());
};
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
const shown = (label: string) => screen.getByLabelText(label).props.value;

beforeEach(() => {
  jest.useFakeTimers();
  alert.mockClear();
  keptAttempts.dropAll();
});

describe('a form with a key', () => {
  const pay = jest.fn<Promise<void>, [string, string]>();
  const done = jest.fn();
  beforeEach(() => {
    pay.mockReset().mockResolvedValue();
    done.mockReset();
  });

  function Payment({ folio, onDone }: { folio: Reading<string>; onDone: () => void }) {
    const form = useKeyedForm(
      folio,
      { amount: folio.data ?? '' },
      { target: ['folio', '7', 'payment'], prefix: 'desk', onDone },
    );
    return (
      <>
        <TextField label="Amount" {...form.text('amount')} />
        <SubmitButton
          form={form}
          title="Take payment"
          onPress={() => form.send((key) => pay(form.entries.amount, key))}
        />
      </>
    );
  }

  function Folio() {
    const folio = useCurrentQuery({ queryKey: ['folio'], queryFn: () => Promise.resolve('500') });
    const [isOpen, setIsOpen] = useState(true);
    const toggle = () => setIsOpen(!isOpen);
    return (
      <>
        <Header showBack title="Folio" />
        <Text onPress={toggle}>Panel</Text>
        {isOpen && <Payment folio={folio} onDone={done} />}
      </>
    );
  }

  const send = async () => {
    fireEvent.press(screen.getByText('Take payment'));
    await pass();
  };
  const closeAndOpen = () => {
    fireEvent.press(screen.getByText('Panel'));
    fireEvent.press(screen.getByText('Panel'));
  };

  test('repeats an unanswered attempt as it was, also from a panel opened anew', async () => {
    renderScreens(Folio);
    await pass();
    type('Amount', '300');
    pay.mockRejectedValueOnce(lostReply());
    await send();
    closeAndOpen();
    expect(shown('Amount')).toBe('300');
    expect(screen.getByLabelText('Amount').props.editable).toBe(false);

    // The session has ended meanwhile, which answers nothing.
    pay.mockRejectedValueOnce(refusal('Unauthorized', 401));
    await send();
    closeAndOpen();
    await send();
    const [[, key] = [], , again] = pay.mock.calls;
    expect(again).toEqual(['300', key]);
    expect(done).toHaveBeenCalledTimes(1);
    expect(shown('Amount')).toBe('500');

    await send();
    expect(pay.mock.lastCall?.[1]).not.toBe(key);
  });

  test('can be corrected after a refusal, under the same key', async () => {
    renderScreens(Folio);
    await pass();
    pay.mockRejectedValueOnce(refusal('More than is due'));
    await send();
    expect(screen.getByText('More than is due')).toBeVisible();
    type('Amount', '400');
    await send();
    const [[, key] = [], again] = pay.mock.calls;
    expect(again).toEqual(['400', key]);
  });

  test('starts again only after saying that the first attempt may have been done', async () => {
    renderScreens(Folio);
    await pass();
    type('Amount', '300');
    pay.mockRejectedValueOnce(lostReply());
    await send();
    const startAgain = async () => {
      fireEvent.press(screen.getByText('Start again'));
      await pass();
    };
    await startAgain();
    await answer('Cancel');
    expect(screen.getByLabelText('Amount').props.editable).toBe(false);

    await startAgain();
    await answer('Start again');
    expect(shown('Amount')).toBe('300');
    type('Amount', '200');
    await send();
    const [[, key] = [], again = []] = pay.mock.calls;
    expect(again[0]).toBe('200');
    expect(again[1]).not.toBe(key);
  });

  test('holds the screen while it is sent, and finishes only when the user looks', async () => {
    let reply = () => {};
    pay.mockReturnValueOnce(new Promise((resolve) => (reply = resolve)));
    renderScreens(() => <Text>Desk</Text>, { folio: Folio, other: () => <Text>Other</Text> });
    act(() => router.push('/folio'));
    await pass();
    await send();
    fireEvent.press(screen.getByLabelText('Back'));
    expect(screen.queryByText('Desk')).toBeNull();

    // A tapped notification can still open another screen over it.
    act(() => router.push('/other'));
    act(reply);
    await pass();
    expect(done).not.toHaveBeenCalled();
    act(() => router.back());
    await pass();
    expect(done).toHaveBeenCalledTimes(1);
    fireEvent.press(screen.getByLabelText('Back'));
    expect(screen.getByText('Desk')).toBeVisible();
  });
});

test('an edited field stays, an untouched one follows the server, and nothing is typed while it saves', async () => {
  let guest = { name: 'Asha', note: '' };
  const save = jest.fn(async (change: Partial<typeof guest>) => {
    guest = { ...guest, ...change };
  });
  const entriesOf = ({ name, note }: typeof guest) => ({ name, note });
  function Form({ query, data }: { query: Reading<typeof guest>; data: typeof guest }) {
    const form = useRecordForm(query, data, entriesOf);
    return (
      <>
        <TextField label="Name" {...form.text('name')} />
        <TextField label="Note" {...form.text('note')} />
        <SubmitButton form={form} title="Save" onPress={() => form.send(() => save(form.edited))} />
      </>
    );
  }
  function Guest() {
    const query = useCurrentQuery({ queryKey: ['guest'], queryFn: async () => ({ ...guest }) });
    return (
      <Loaded query={query} failed="Could not load the guest" afresh>
        {(data) => <Form query={query} data={data} />}
      </Loaded>
    );
  }
  const cache = renderScreens(Guest);
  await pass();
  type('Note', 'Late arrival');
  guest = { name: 'Asha Rao', note: 'VIP' };
  await act(() => cache.invalidateQueries());
  await pass();
  expect([shown('Name'), shown('Note')]).toEqual(['Asha Rao', 'Late arrival']);

  // The reply is lost, but the reading shows what was saved.
  save.mockImplementationOnce(async (change) => {
    guest = { ...guest, ...change };
    throw lostReply();
  });
  fireEvent.press(screen.getByText('Save'));
  expect(screen.getByLabelText('Name').props.editable).toBe(false);
  await pass();
  expect(save).toHaveBeenCalledWith({ note: 'Late arrival' });
  expect(screen.queryByRole('alert')).toBeNull();

  guest = { ...guest, note: 'Arrived' };
  await act(() => cache.invalidateQueries());
  await pass();
  expect(shown('Note')).toBe('Arrived');
});

test('something new is not made twice without a question', async () => {
  const create = jest.fn<Promise<void>, [string]>().mockRejectedValueOnce(lostReply()).mockResolvedValue();
  const readList = jest.fn().mockResolvedValue([]);
  function NewSupplier() {
    const list = useCurrentQuery({ queryKey: ['suppliers'], queryFn: readList });
    const form = useNewRecordForm(list, { name: '' });
    return (
      <>
        <TextField label="Name" {...form.text('name')} />
        <SubmitButton form={form} title="Add" onPress={() => form.send(() => create(form.entries.name))} />
      </>
    );
  }
  renderScreens(NewSupplier);
  await pass();
  type('Name', 'Metro');
  const add = async () => {
    fireEvent.press(screen.getByText('Add'));
    await pass();
  };
  await add();
  expect(screen.getByText(/may have been done/)).toBeVisible();

  readList.mockRejectedValueOnce(lostReply());
  await add();
  expect(create).toHaveBeenCalledTimes(1);

  await add();
  await answer('Cancel');
  expect(create).toHaveBeenCalledTimes(1);
  await add();
  await answer('Send again');
  await pass();
  expect(create).toHaveBeenCalledTimes(2);
});
