import { act, fireEvent, render, renderHook, screen, userEvent } from '@testing-library/react-native';
import { useState } from 'react';
import { Text, TextInput } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Button } from './button';
import { Kpi } from './cards/kpi';
import { ModuleLink } from './cards/module-link';
import { Notice } from './cards/notice';
import { RecordCard } from './cards/record-card';
import { Chip } from './fields/chip';
import { DateField } from './fields/date-field';
import { Field } from './fields/field';
import { NumberTextInput } from './fields/number-text-input';
import { Segmented } from './fields/segmented';
import { TextField } from './fields/text-field';
import { EmptyState } from './screen/empty-state';
import { Header } from './screen/header';
import { useSteadyBody } from './screen/ops-frame';
import { OpsList } from './screen/ops-list';
import { ReasonSheet } from './screen/reason-sheet';
import { SidewaysRow } from './screen/sideways-row';

const mockRouter = { back: jest.fn(), canGoBack: () => true };
jest.mock('expo-router', () => ({ useRouter: () => mockRouter }));

const mockPicker = jest.fn();
jest.mock('@/core/device/date-picker', () => ({
  DatePicker: (props: unknown) => {
    mockPicker(props);
    return null;
  },
}));

const phone = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 24, bottom: 48, left: 0, right: 0 },
};

beforeEach(() => jest.clearAllMocks());

describe('NumberTextInput', () => {
  const reported = jest.fn();

  function Counter({
    initial,
    ...limits
  }: {
    initial: number;
    min?: number;
    max?: number;
    integer?: boolean;
  }) {
    const [value, setValue] = useState(initial);
    const report = (next: number) => {
      reported(next);
      setValue(next);
    };
    return <NumberTextInput aria-label="Count" value={value} onValueChange={report} {...limits} />;
  }

  const whole = { min: 1, max: 10 };
  const decimal = { integer: false };
  it.each([
    // settings, first value, typed, reported while typing, shown while typing, reported on leaving, shown at last
    [whole, 5, '25', [10], '10', [], '10'],
    [whole, 10, '25', [10], '25', [], '10'],
    [whole, 5, '0', [], '0', [1], '1'],
    [whole, 5, '', [], '', [], '5'],
    [whole, 50, '', [], '', [10], '10'],
    [whole, 5, '-a007', [7], '007', [], '7'],
    [whole, 5, '1.5', [10], '10', [], '10'],
    [decimal, 2, '1.5', [1.5], '1.5', [], '1.5'],
    [decimal, 2, '1.', [1], '1.', [], '1'],
    [decimal, 2, '1.2.3', [], '1.2.3', [], '2'],
    [decimal, 2, '1,200', [1200], '1,200', [], '1200'],
    [decimal, 2, '1200,50', [], '1200,50', [], '2'],
  ])('%j from %d, typing "%s"', (limits, initial, typed, whileTyping, shown, onLeaving, atLast) => {
    render(<Counter initial={initial} {...limits} />);
    const input = screen.getByLabelText('Count');

    fireEvent.changeText(input, typed);
    expect(reported.mock.calls.flat()).toEqual(whileTyping);
    expect(input).toHaveDisplayValue(shown);

    reported.mockClear();
    fireEvent(input, 'blur');
    expect(reported.mock.calls.flat()).toEqual(onLeaving);
    expect(input).toHaveDisplayValue(atLast);
  });

  it('follows a value that the caller changes', () => {
    const { rerender } = render(<NumberTextInput aria-label="Count" value={2} onValueChange={reported} />);
    rerender(<NumberTextInput aria-label="Count" value={30} onValueChange={reported} />);
    expect(screen.getByLabelText('Count')).toHaveDisplayValue('30');
    rerender(<NumberTextInput aria-label="Count" value={NaN} onValueChange={reported} />);
    expect(screen.getByLabelText('Count')).toHaveDisplayValue('');
  });
});

// Android's screen reader leaves out the `aria-label` of a field that holds a text, and says it beside the label of an empty
// one.
it.each([
  ['text field', <TextField key="" label="Phone" value="98290" />],
  [
    'input in a field',
    <Field key="" label="Phone">
      <TextInput value="98290" />
    </Field>,
  ],
])('%s: announced by its label alone', (_kind, field) => {
  render(field);
  const label = screen.getByText('Phone').props.nativeID;
  expect(label).toBeTruthy();
  const { props } = screen.getByDisplayValue('98290');
  expect(props['aria-labelledby']).toBe(label);
  expect(props['aria-label']).toBeUndefined();
});

it('a field with a name of its own keeps it beside what is wrong', () => {
  render(<TextField label="Batch" aria-label="Milk: Batch" value="7" error="Not on this order." />);
  expect(screen.getByLabelText('Milk: Batch').props.accessibilityHint).toBe(
    'Milk: Batch. Not on this order.',
  );
});

describe('DateField', () => {
  it('opens on the earliest day while empty, and reports the local day that was picked', () => {
    const onChange = jest.fn();
    render(<DateField label="From" value="" minimumDate="2028-03-05" onChange={onChange} />);
    fireEvent.press(screen.getByRole('button', { name: 'From: Select date' }));
    const { value, minimumDate, onConfirm } = mockPicker.mock.lastCall?.[0];
    expect([value, minimumDate]).toEqual([new Date(2028, 2, 5), new Date(2028, 2, 5)]);
    act(() => onConfirm(new Date(2028, 2, 9, 23, 59)));
    expect(onChange).toHaveBeenCalledWith('2028-03-09');
  });

  it('can be cleared only when asked for and filled', () => {
    const onChange = jest.fn();
    const { rerender } = render(<DateField label="Until" value="" clearable onChange={onChange} />);
    expect(screen.queryByText('Clear')).toBeNull();
    rerender(<DateField label="Until" value="2028-03-05" clearable onChange={onChange} />);
    expect(screen.getByText('Mar 5, 2028')).toBeVisible();
    fireEvent.press(screen.getByRole('button', { name: 'Clear Until' }));
    expect(onChange).toHaveBeenCalledWith('');
  });
});

describe('ReasonSheet', () => {
  const onConfirm = jest.fn();
  const sheet = (props: Partial<Parameters<typeof ReasonSheet>[0]>) => (
    <SafeAreaProvider initialMetrics={phone}>
      <ReasonSheet
        visible
        title="Void the item"
        confirmLabel="Void"
        initial="Wrong table"
        validate={(text) => (text === '' ? 'Give a reason.' : null)}
        onConfirm={onConfirm}
        onClose={jest.fn()}
        {...props}
      />
    </SafeAreaProvider>
  );

  it('confirms only what passes the check, without the blanks around it', () => {
    render(sheet({}));
    fireEvent.changeText(screen.getByLabelText('Reason'), '');
    fireEvent.press(screen.getByRole('button', { name: 'Void' }));
    expect(screen.getByText('Give a reason.')).toBeVisible();
    expect(onConfirm).not.toHaveBeenCalled();

    fireEvent.changeText(screen.getByLabelText('Reason'), '  Spilled ');
    fireEvent.press(screen.getByRole('button', { name: 'Void' }));
    expect(screen.queryByText('Give a reason.')).toBeNull();
    expect(onConfirm).toHaveBeenCalledWith('Spilled');
  });

  it('starts afresh on every opening', () => {
    const { rerender } = render(sheet({}));
    fireEvent.changeText(screen.getByLabelText('Reason'), '');
    fireEvent.press(screen.getByRole('button', { name: 'Void' }));
    rerender(sheet({ visible: false }));
    rerender(sheet({}));
    expect(screen.getByLabelText('Reason')).toHaveDisplayValue('Wrong table');
    expect(screen.queryByText('Give a reason.')).toBeNull();
  });

  it('takes no second confirm while busy', async () => {
    render(sheet({ busy: true }));
    await userEvent.press(screen.getByRole('button', { name: 'Void' }));
    expect(onConfirm).not.toHaveBeenCalled();
  });
});

it('buttons and chips ignore presses while they cannot act', async () => {
  const onPress = jest.fn();
  render(
    <>
      <Button title="Pay" loading onPress={onPress} />
      <Button title="Send" disabled onPress={onPress} />
      <Chip label="Twin" active disabled onPress={onPress} />
    </>,
  );
  expect(screen.queryByText('Pay')).toBeNull();
  for (const name of ['Pay', 'Send', 'Twin']) {
    const button = screen.getByRole('button', { name });
    expect(button).toBeDisabled();
    await userEvent.press(button);
  }
  expect(onPress).not.toHaveBeenCalled();
});

it('offers an action only when there is one to run', () => {
  render(
    <>
      <EmptyState title="Nothing here" actionLabel="Retry" />
      <Notice title="Not saved" actionLabel="Retry" />
    </>,
  );
  expect(screen.queryByRole('button')).toBeNull();
});

it('the header goes back by itself unless the screen takes over', () => {
  const onBack = jest.fn();
  const { rerender } = render(<Header title="Arrivals" />);
  expect(screen.queryByRole('button')).toBeNull();
  rerender(<Header title="Arrivals" showBack onBack={onBack} />);
  fireEvent.press(screen.getByRole('button', { name: 'Back' }));
  expect(onBack).toHaveBeenCalledTimes(1);
  expect(mockRouter.back).not.toHaveBeenCalled();
  rerender(<Header title="Arrivals" showBack />);
  fireEvent.press(screen.getByRole('button', { name: 'Back' }));
  expect(mockRouter.back).toHaveBeenCalledTimes(1);
});

it('a screen reader hears names, values and states', () => {
  const onChange = jest.fn();
  render(
    <>
      <Kpi label="Occupancy" value="84%" hint="42 of 50 rooms" />
      <ModuleLink title="Front desk" badge={0} onPress={onChange} />
      <Segmented
        options={[
          { value: 'all', label: 'All' },
          { value: 'due', label: 'Due' },
        ]}
        value="due"
        onChange={onChange}
      />
      <Field label="Guest">
        <TextInput />
      </Field>
    </>,
  );
  expect(screen.getByLabelText('Occupancy: 84%, 42 of 50 rooms')).toBeVisible();
  expect(screen.getByLabelText('Guest')).toBeVisible();
  expect(screen.queryByText('0')).toBeNull();
  expect(screen.getByRole('tab', { name: 'Due' })).toBeSelected();
  fireEvent.press(screen.getByRole('tab', { name: 'All' }));
  expect(onChange).toHaveBeenCalledWith('all');
});

it('a password stays hidden until it is asked for', () => {
  render(<TextField label="Password" password value="secret" error="Too short." />);
  const input = screen.getByLabelText('Password');
  expect(input.props.secureTextEntry).toBe(true);
  fireEvent.press(screen.getByRole('button', { name: 'Show password' }));
  expect(input.props.secureTextEntry).toBe(false);
  expect(screen.getByText('Too short.')).toBeVisible();
});

it('what is on screen stays where it is while a notice comes and goes above it', () => {
  const scrollTo = jest.fn();
  const { result } = renderHook(() => useSteadyBody(scrollTo));
  const noticeIs = (height: number) => act(() => result.current.onNoticeHeight(height));
  const scrolledTo = (y: number) =>
    result.current.body.onScroll({ nativeEvent: { contentOffset: { x: 0, y } } } as never);
  noticeIs(0);
  scrolledTo(120);
  expect(scrollTo).not.toHaveBeenCalled();
  noticeIs(62);
  expect(scrollTo).toHaveBeenLastCalledWith(182);
  scrolledTo(182);
  noticeIs(0);
  expect(scrollTo).toHaveBeenLastCalledWith(120);
});

it('a long list draws the first records only, each with its own way in', async () => {
  const opened = jest.fn();
  const list = (items: number[]) => (
    <SafeAreaProvider initialMetrics={phone}>
      <OpsList
        title="Stays"
        items={items}
        keyOf={String}
        empty={<Notice title="Nobody in house" />}
        renderItem={(item) => <RecordCard title={`Stay ${item}`} right="204" onPress={() => opened(item)} />}
      />
    </SafeAreaProvider>
  );
  const { rerender } = render(list(Array.from({ length: 500 }, (_, index) => index)));
  await userEvent.press(screen.getByRole('button', { name: /Stay 3/ }));
  expect(opened).toHaveBeenCalledWith(3);
  expect(screen.queryByText('Stay 499')).toBeNull();
  rerender(list([]));
  expect(screen.getByText('Nobody in house')).toBeVisible();
});

it('a row of chips of which some go before the chosen one is in sight', () => {
  jest.useFakeTimers();
  const rowOf = (names: string[]) => (
    <SidewaysRow shown={names.length - 1}>
      {names.map((name) => (
        <Text key={name}>{name}</Text>
      ))}
    </SidewaysRow>
  );
  const { rerender } = render(rowOf(['Deluxe', 'Suite', 'Villa']));
  rerender(rowOf(['Deluxe']));
  act(() => jest.advanceTimersByTime(1000));
  expect(screen.getByText('Deluxe')).toBeVisible();
  jest.useRealTimers();
});
