import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { SubmitButton } from '@/core/form/submit-button';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import { backOrAreaHome } from '@/core/navigation/back';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { Section } from '@/core/ui/cards/section';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { newKey } from '@/core/write/idempotency-key';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { StockItem, StockLocation } from '../../core/records/stock';
import { ItemPickerSheet } from '../item-picker-sheet';
import { LocationChips } from '../location-chips';
import { useStockKeys } from '../stock-queries';
import { MoveLine } from './move-line';
import { buildTransfer, buildWastage, type MoveFormLine } from './move-rules';

export type MoveKind = 'transfer' | 'wastage';

const WORDS = {
  transfer: {
    prefix: 'trf',
    from: 'From',
    lines: 'Add the items to move',
    text: 'Note (optional)',
    example: 'e.g. Issue to kitchen for dinner',
    button: 'Transfer',
    done: 'Stock transferred',
  },
  wastage: {
    prefix: 'waste',
    from: 'Location',
    lines: 'Add the items thrown away or spoilt',
    text: 'Reason',
    example: 'e.g. Expired, spilled, spoilt',
    button: 'Record wastage',
    done: 'Wastage recorded',
  },
} as const;

/** The sheet that an item is picked in holds the keyboard until it is gone. */
const SHEET_GONE = 350;

interface MoveFormProps {
  kind: MoveKind;
  query: Reading<unknown>;
  /** Those that are switched on, the main store first. */
  locations: StockLocation[];
  items: StockItem[];
}

interface MoveEntries {
  from: string;
  to: string;
  lines: MoveFormLine[];
  /** The note of a transfer, the reason of a loss. */
  text: string;
}

export function MoveForm({ kind, query, locations, items }: MoveFormProps) {
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  const words = WORDS[kind];
  const [firstId] = useState(locations[0]?.id ?? '');
  const [isPicking, setIsPicking] = useState(false);
  const form = useKeyedForm<unknown, MoveEntries>(
    query,
    { from: firstId, to: '', lines: [], text: '' },
    {
      target: ['stock', propertyId, kind],
      prefix: words.prefix,
      failed: 'Not saved',
      isLong: true,
      refresh: useStockKeys().refreshAll,
      onDone() {
        showAlert(words.done);
        backOrAreaHome(router);
      },
    },
  );
  const { entries, edit, isLocked } = form;
  const { from, to, lines, text } = entries;
  // An item that a colleague has switched off is no longer shown, and must not be booked unseen.
  const shown = lines.filter(({ stockItemId }) => items.some(({ id }) => id === stockItemId));

  function add({ id }: StockItem) {
    const key = newKey('l');
    edit((now) => ({
      // A second tap reaches the picker before it has closed.
      lines: [
        ...now.lines.filter(({ stockItemId }) => stockItemId !== id),
        { key, stockItemId: id, quantity: '' },
      ],
    }));
    setIsPicking(false);
    setTimeout(() => form.refuse(null, key), SHEET_GONE);
  }
  const type = (key: string, quantity: string) =>
    edit((now) => ({ lines: now.lines.map((line) => (line.key === key ? { ...line, quantity } : line)) }));

  function send() {
    if (kind === 'transfer') {
      const body = buildTransfer(from, to, shown, items, text, '');
      if (!body.ok) return form.refuse(body.error, body.field);
      form.send((idempotencyKey) => opsService.transferStock(propertyId, { ...body.value, idempotencyKey }));
    } else {
      const body = buildWastage(from, shown, items, text, '');
      if (!body.ok) return form.refuse(body.error, body.field);
      form.send((idempotencyKey) => opsService.recordWastage(propertyId, { ...body.value, idempotencyKey }));
    }
  }

  return (
    <>
      <LocationChips
        label={words.from}
        locations={locations}
        value={from}
        onChange={(id) => edit((now) => ({ from: id, ...(id === now.to && { to: '' }) }))}
        disabled={isLocked}
      />
      {kind === 'transfer' && locations.length > 0 && (
        <LocationChips label="To" locations={locations} exclude={from} {...form.choice('to')} />
      )}
      <Section
        title="Items"
        right={
          <Button
            title="Add item"
            variant="accent"
            size="sm"
            disabled={!from || isLocked}
            onPress={() => setIsPicking(true)}
          />
        }
      >
        {shown.length === 0 && <Text style={opsStyles.line}>{words.lines}</Text>}
        {lines.map(({ key, stockItemId, quantity }) => {
          const item = items.find(({ id }) => id === stockItemId);
          return (
            item && (
              <MoveLine
                key={key}
                item={item}
                locationId={from}
                quantity={quantity}
                onChange={(typed) => type(key, typed)}
                onRemove={() => edit((now) => ({ lines: now.lines.filter((line) => line.key !== key) }))}
                disabled={isLocked}
                ref={form.fieldRef(key)}
              />
            )
          );
        })}
      </Section>
      <TextField
        label={words.text}
        placeholder={words.example}
        multiline
        maxLength={500}
        style={styles.text}
        {...form.text('text')}
      />
      <SubmitButton
        atFoot
        form={form}
        title={words.button}
        variant={kind === 'wastage' ? 'danger' : 'primary'}
        size="lg"
        disabled={lines.length === 0}
        onPress={send}
      />
      <ItemPickerSheet
        visible={isPicking}
        items={items}
        locationId={from}
        exclude={lines.map(({ stockItemId }) => stockItemId)}
        onPick={add}
        onClose={() => setIsPicking(false)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  text: { minHeight: 70, textAlignVertical: 'top' },
});
