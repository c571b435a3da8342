import { useState } from 'react';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { OccupancyRateKey, RoomCategory } from '@/core/domain/hotels/hotel';
import type { BulkInventoryUpdate } from '@/core/domain/hotels/inventory';
import { useInputs } from '@/core/form/use-inputs';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { useAgreed } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { bulkWarning, hasAmounts, NO_RATES, type BulkForm, type BulkResult } from './bulk-edit-rules';

interface BulkHotel {
  id: string;
  rooms: Reading<RoomCategory[]>;
  refresh: () => Promise<void>;
}

type BulkReply = { updated?: number } | undefined;

interface BulkRequest {
  send: (update: BulkInventoryUpdate) => Promise<BulkReply>;
  failed: string;
  onDone: (reply: BulkReply) => void;
}

const currencyOf = ({ currency }: RoomCategory) => (currency || 'INR').toUpperCase();

type TextNames<Form> = { [Name in keyof Form]: Form[Name] extends string ? Name : never }[keyof Form];

/**
 * A form that changes many nights of one room category. It and its update under way outlast a look at another tab, if
 * the hook stands outside of them.
 */
export function useBulkForm<Form extends BulkForm>(
  hotel: BulkHotel,
  fresh: () => Form,
  /** What another room category starts with. */
  ofRoom: Partial<Form> = {},
) {
  const [hotelId, setHotelId] = useState(hotel.id);
  const [typed, setTyped] = useState(fresh);
  const change = (part: Partial<Form> | ((now: Form) => Partial<Form>)) =>
    setTyped((now) => ({ ...now, ...(typeof part === 'function' ? part(now) : part) }));
  const chooseRoom = (roomId: string) => setTyped((now) => ({ ...now, ...ofRoom, roomId }));
  if (hotelId !== hotel.id) {
    setHotelId(hotel.id);
    chooseRoom('');
  }

  const rooms = hotel.rooms.data ?? [];
  // Held from the start: with another first category, or without the chosen one, what was typed would go to the wrong rooms.
  if (!typed.roomId && rooms[0]) chooseRoom(rooms[0].id);
  const room = rooms.find(({ id }) => id === typed.roomId);
  const currency = room && currencyOf(room);
  const [typedIn, setTypedIn] = useState(currency);
  if (currency && currency !== typedIn) {
    setTypedIn(currency);
    // 5000 rupees must not become 5000 dollars.
    if (typedIn) setTyped((now) => ({ ...now, ...ofRoom, price: '', extraGuestRates: NO_RATES }));
  }
  const inputs = useInputs();
  const form: Form = { ...typed, roomId: room?.id ?? '' };
  // Each hotel's own: what failed for one must not be sent again for the next.
  const write = useRecordWrites(hotel.rooms, hotel.refresh)(hotel.id);
  useStayWhile(write.isSending);
  const agreed = useAgreed(hotel.rooms, hasAmounts(typed));

  function otherCurrency(latest: RoomCategory[]): string | null {
    const now = latest.find(({ id }) => id === room?.id);
    return now && currencyOf(now) !== currency
      ? `Nothing was changed: ${now.roomType} is now priced in ${currencyOf(now)}. Enter its prices again.`
      : null;
  }

  function submit(update: BulkResult, { send, failed, onDone }: BulkRequest) {
    if (!update.ok) {
      const { title, error, field } = update;
      return showAlert(title, error, [{ text: 'OK', onPress: () => inputs.focus(field) }]);
    }
    const check = hasAmounts(typed) ? agreed(otherCurrency) : null;
    const sendChecked = async () => {
      // Also after an attempt without an answer: this one may be for another room, or at another price.
      await check?.pass();
      return send(update.value);
    };
    write.run<BulkReply>(sendChecked, {
      failed: (failure) => readableError(failure, failed),
      onDone,
    });
  }

  return {
    form,
    room,
    currency,
    change,
    submit,
    submission: write,
    warning: bulkWarning(typed),
    isLocked: write.isBusy,
    /** What each kind of control takes. */
    rooms: { rooms, chosenId: form.roomId, onChoose: chooseRoom, disabled: write.isBusy },
    text: (name: TextNames<Form>) => ({
      value: String(form[name]),
      onChangeText: (text: string) => setTyped((now) => ({ ...now, [name]: text })),
      editable: !write.isBusy,
      ref: inputs.ref(String(name)),
    }),
    /** For a field that neither `text` nor `rate` makes. */
    refOf: inputs.ref,
    rate: (key: OccupancyRateKey) => ({
      value: form.extraGuestRates[key],
      onChangeText: (text: string) =>
        setTyped((now) => ({ ...now, extraGuestRates: { ...now.extraGuestRates, [key]: text } })),
      editable: !write.isBusy,
      keyboardType: 'decimal-pad' as const,
      ref: inputs.ref(key),
    }),
    toggle: (name: 'clearDatePrices' | 'stopSell') => ({
      value: form[name],
      onChange: (isOn: boolean) => setTyped((now) => ({ ...now, [name]: isOn })),
      disabled: write.isBusy,
      warns: true,
    }),
  };
}
