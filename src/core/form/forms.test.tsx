import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { useState } from 'react';
import { Text } from 'react-native';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { AuthContext, type AuthContextValue } from '@/core/session/session-provider';
import { lostReply, pass, refusal, renderScreens } from '@/core/testing/render-screens';
import { alert, answer, type } from '@/core/testing/user';
import { TextField } from '@/core/ui/fields/text-field';
import { Header } from '@/core/ui/screen/header';
import { keptAttempts } from '@/core/write/kept-attempts';
import { SubmitButton } from './submit-button';
import { useKeyedForm } from './use-keyed-form';
import { useNewRecordForm, useRecordForm } from './use-record-form';

const shown = (label: string) => screen.getByLabelText(label).props.value;

beforeEach(() => {
  jest.useFakeTimers();
  keptAttempts.dropAll();
});

describe('a form with a key', () => {
  const pay = jest.fn<Promise<void>, [string, string]>();
  const readFolio = jest.fn(() => Promise.resolve('500'));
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
    const folio = useCurrentQuery({ queryKey: ['folio'], queryFn: readFolio });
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
    await type('Amount', '300');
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

  test.each([409, 429])('can be corrected after a refusal (%i), under the same key', async (status) => {
    renderScreens(Folio);
    await pass();
    pay.mockRejectedValueOnce(refusal('More than is due', status));
    await send();
    expect(screen.getByText('More than is due')).toBeVisible();
    await type('Amount', '400');
    await send();
    const [[, key] = [], again] = pay.mock.calls;
    expect(again).toEqual(['400', key]);
  });

  test('starts again only after saying that the first attempt may have been done', async () => {
    renderScreens(Folio);
    await pass();
    await type('Amount', '300');
    pay.mockRejectedValueOnce(lostReply());
    await send();
    const startAgain = async () => {
      fireEvent.press(screen.getByText('Start again'));
      await pass();
    };
    await startAgain();
    await answer('Start again?', 'Cancel');
    expect(screen.getByLabelText('Amount').props.editable).toBe(false);

    await startAgain();
    await answer('Start again?', 'Start again');
    expect(shown('Amount')).toBe('300');
    await type('Amount', '200');
    await send();
    const [[, key] = [], again = []] = pay.mock.calls;
    expect(again[0]).toBe('200');
    expect(again[1]).not.toBe(key);
  });

  test.each(['The attempt before has arrived', 'More than is due'])(
    'tells whoever opens it anew of an answer that nobody saw: %s',
    async (told) => {
      pay.mockImplementationOnce(async () => {
        await new Promise((resume) => setTimeout(resume, 1000));
        if (told === 'More than is due') throw refusal(told);
      });
      renderScreens(Folio);
      await pass();
      await send();
      fireEvent.press(screen.getByText('Panel'));
      await pass(1000);
      fireEvent.press(screen.getByText('Panel'));
      await pass();
      expect(screen.getByText(new RegExp(`^${told}`))).toBeVisible();
      expect(pay).toHaveBeenCalledTimes(1);
    },
  );

  test('is free for the next one at once, while the bill is still being read', async () => {
    renderScreens(Folio);
    await pass();
    readFolio.mockReturnValueOnce(new Promise(() => {}));
    await send();
    closeAndOpen();
    expect(screen.getByLabelText('Amount').props.editable).toBe(true);
  });

  test('goes on for a guest who signs in while it is sent', async () => {
    let signIn = () => {};
    pay.mockReturnValueOnce(new Promise(() => {}));
    renderScreens(() => {
      const [user, setUser] = useState<{ id: string } | null>(null);
      signIn = () => setUser({ id: 'meera' });
      return (
        <AuthContext value={{ user } as AuthContextValue}>
          <Folio />
        </AuthContext>
      );
    });
    await pass();
    await send();
    act(signIn);
    fireEvent.press(screen.getByRole('button', { name: 'Take payment' }));
    await pass();
    expect(pay).toHaveBeenCalledTimes(1);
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
  const save = jest.fn(async (body: typeof guest) => {
    guest = body;
  });
  const entriesOf = ({ name, note }: typeof guest) => ({ name, note });
  function Form({ query, data }: { query: Reading<typeof guest>; data: typeof guest }) {
    const form = useRecordForm(query, data, entriesOf, (value) => ({ ok: true, value }));
    return (
      <>
        <TextField label="Name" {...form.text('name')} />
        <TextField label="Note" {...form.text('note')} />
        <SubmitButton form={form} title="Save" onPress={() => form.send(save)} />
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
  await type('Note', 'Late arrival');
  guest = { name: 'Asha Rao', note: 'VIP' };
  await act(() => cache.invalidateQueries());
  await pass();
  expect([shown('Name'), shown('Note')]).toEqual(['Asha Rao', 'Late arrival']);

  // A colleague's change that is not on the screen yet stays; the reply is lost, but the reading shows what was saved.
  guest = { ...guest, name: 'Asha R. Rao' };
  save.mockImplementationOnce(async (body) => {
    guest = body;
    throw lostReply();
  });
  fireEvent.press(screen.getByText('Save'));
  expect(screen.getByLabelText('Name').props.editable).toBe(false);
  await pass();
  expect(save).toHaveBeenCalledWith({ name: 'Asha R. Rao', note: 'Late arrival' });
  expect(screen.queryByRole('alert')).toBeNull();

  guest = { ...guest, note: 'Arrived' };
  await act(() => cache.invalidateQueries());
  await pass();
  expect(shown('Note')).toBe('Arrived');
});

test('a form that sends only what was typed reads nothing before it', async () => {
  const read = jest.fn(async () => ({ name: 'Bar' }));
  const save = jest.fn(() => new Promise<void>(() => {}));
  function Location() {
    const query = useCurrentQuery({ queryKey: ['location'], queryFn: read });
    const form = useRecordForm(
      query,
      query.data ?? { name: '' },
      ({ name }) => ({ name }),
      (value) => ({ ok: true, value }),
      { sendsOnlyChanges: true },
    );
    return (
      <>
        <TextField label="Name" {...form.text('name')} />
        <SubmitButton form={form} title="Save" onPress={() => form.send(save)} />
      </>
    );
  }
  renderScreens(Location);
  await pass(5000);
  await type('Name', 'Pool bar');
  read.mockClear();
  fireEvent.press(screen.getByText('Save'));
  await pass();
  expect(save).toHaveBeenCalledWith({ name: 'Pool bar' });
  expect(read).not.toHaveBeenCalled();
});

describe('leaving a form', () => {
  function Dish() {
    const dishes = useCurrentQuery({ queryKey: ['dishes'], queryFn: async () => [] });
    const form = useNewRecordForm(dishes, { name: '', isVeg: false }, { target: ['dish'], isLong: true });
    return (
      <>
        <TextField label="Name" {...form.text('name')} />
        <Text onPress={() => form.edit({ isVeg: !form.entries.isVeg })}>Vegetarian</Text>
      </>
    );
  }

  test('asks only for what was typed', async () => {
    renderScreens(() => <Text>Menu</Text>, { dish: Dish });
    act(() => router.push('/dish'));
    await pass();
    fireEvent.press(screen.getByText('Vegetarian'));
    act(() => router.back());
    expect(alert).not.toHaveBeenCalled();
    expect(screen.getByText('Menu')).toBeVisible();

    act(() => router.push('/dish'));
    await pass();
    await type('Name', 'Dal');
    act(() => router.back());
    await answer('Leave without saving?', 'Leave');
    expect(screen.getByText('Menu')).toBeVisible();
  });
});

describe('something new, made without a key', () => {
  let suppliers: { name: string }[];
  const create = jest.fn<Promise<void>, [string]>();
  const readList = jest.fn();
  const done = jest.fn();
  beforeEach(() => {
    suppliers = [];
    create.mockReset().mockImplementation(async (name) => void suppliers.push({ name }));
    readList.mockReset().mockImplementation(async () => [...suppliers]);
    done.mockReset();
  });

  function NewSupplier({ list }: { list: Reading<typeof suppliers> }) {
    const form = useNewRecordForm(
      list,
      { name: '' },
      {
        target: ['new supplier'],
        isDone: (now, before, wanted) => now.slice(before.length).some(({ name }) => name === wanted.name),
        onDone: done,
      },
    );
    return (
      <>
        <TextField label="Name" {...form.text('name')} />
        <SubmitButton form={form} title="Add" onPress={() => form.send(() => create(form.entries.name))} />
      </>
    );
  }
  function Suppliers() {
    const list = useCurrentQuery({ queryKey: ['suppliers'], queryFn: readList });
    const [isOpen, setIsOpen] = useState(true);
    return (
      <>
        <Text onPress={() => setIsOpen(!isOpen)}>Form</Text>
        {isOpen && <NewSupplier list={list as Reading<typeof suppliers>} />}
      </>
    );
  }
  const add = async (name: string) => {
    await type('Name', name);
    fireEvent.press(screen.getByText('Add'));
    await pass();
  };
  const closeAndOpen = async () => {
    fireEvent.press(screen.getByText('Form'));
    fireEvent.press(screen.getByText('Form'));
    await pass();
  };

  test('is not sent twice without a question, also from a form opened anew', async () => {
    renderScreens(Suppliers);
    await pass();
    create.mockRejectedValueOnce(lostReply());
    await add('Metro');
    expect(screen.getByText(/may have been done/)).toBeVisible();
    await closeAndOpen();
    expect(screen.getByText(/may have been done/)).toBeVisible();

    readList.mockRejectedValueOnce(lostReply());
    await add('Metro');
    expect(create).toHaveBeenCalledTimes(1);

    await add('Metro');
    await answer('Send again?', 'Cancel');
    expect(create).toHaveBeenCalledTimes(1);
    await add('Metro');
    await answer('Send again?', 'Send again');
    await pass();
    expect(create).toHaveBeenCalledTimes(2);
    expect(done).toHaveBeenCalledTimes(1);
  });

  test('counts as made when the first attempt turns out to have arrived late', async () => {
    renderScreens(Suppliers);
    await pass();
    create.mockRejectedValueOnce(lostReply());
    await add('Metro');
    suppliers.push({ name: 'Metro' });
    fireEvent.press(screen.getByText('Add'));
    await pass();
    expect(create).toHaveBeenCalledTimes(1);
    expect(done).toHaveBeenCalledTimes(1);
  });

  test('is known to be made by a lost repeat, though the first went out before the list was read', async () => {
    let reply = (_: typeof suppliers) => {};
    readList.mockReturnValueOnce(new Promise((resolve) => (reply = resolve)));
    renderScreens(Suppliers);
    await pass();
    create.mockRejectedValueOnce(lostReply());
    await add('Metro');
    reply([]);
    await pass();
    create.mockImplementationOnce(async (name) => {
      suppliers.push({ name });
      throw lostReply();
    });
    await add('Metro');
    await answer('Send again?', 'Send again');
    await pass();
    expect(done).toHaveBeenCalledTimes(1);
  });

  test('keeps what was typed for the next one while the first arrived', async () => {
    const cache = renderScreens(Suppliers);
    await pass();
    create.mockRejectedValueOnce(lostReply());
    await add('Metro');
    await type('Name', 'Metro Foods');
    suppliers.push({ name: 'Metro' });
    await act(() => cache.invalidateQueries());
    await pass();
    expect(screen.getByText(/has been saved after all/)).toBeVisible();
    expect(shown('Name')).toBe('Metro Foods');
    expect(done).not.toHaveBeenCalled();
  });
});
