import { useCallback, useLayoutEffect, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';
import { ask } from '@/core/device/ask';
import { asShown } from '@/core/query/agreed';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Chip } from '@/core/ui/fields/chip';
import { FormError } from '@/core/ui/fields/form-error';
import { SearchField } from '@/core/ui/fields/search-field';
import { AtFoot } from '@/core/ui/screen/at-foot';
import { OpsList, type OpsListHandle } from '@/core/ui/screen/ops-list';
import type { StockItem, StockLocation } from '../../core/records/stock';
import { LocationChips } from '../location-chips';
import { CountLine } from './count-line';
import { CountReview } from './count-review';
import {
  buildCount,
  countRows,
  hasCounts,
  isCounted,
  listedForCount,
  risenStock,
  settled,
} from './count-rules';
import { LocationBand } from './location-band';
import { useTyped, type CountStore } from './typed-counts';
import { CLEARED, useCountForm, type CountedStock } from './use-count-form';

interface CountSheetProps {
  query: CountedStock;
  /** Where the counting starts, unless there is one from before that was sent or interrupted. */
  locationId: string;
  /** Those that are switched on. */
  locations: StockLocation[];
  /** Those that are in use. */
  items: StockItem[];
  /** What could not be read again. */
  notice: ReactNode;
  foot: ReactNode;
  /** Begins anew at another location. */
  onSwitch: (locationId: string) => void;
}

/** The form that a storekeeper fills in along the shelves, often for an hour. */
export function CountSheet({
  query,
  locationId: startsAt,
  locations,
  items,
  notice,
  foot,
  onSwitch,
}: CountSheetProps) {
  const { form, store, post, discard, isFromBefore } = useCountForm(query, {
    startsAt,
    locationIds: locations.map(({ id }) => id),
    check: () => asShown(query, ([, latest], [, shown]) => risenStock(latest, shown, { locationId, counts })),
  });
  const { locationId, counts, notes } = form.entries;
  const [search, setSearch] = useState('');
  const [isAll, setIsAll] = useState(false);
  const [isReviewing, setIsReviewing] = useState(false);

  const listed = listedForCount(items, { locationId, counts: store.now().counts, search, isAll });
  const rows = countRows(items, locationId, counts);
  const locationName = locations.find(({ id }) => id === locationId)?.name ?? 'Location';
  const { list, onNext, hold } = useLinesBelow(listed);

  async function switchTo(next: string) {
    if (next === locationId) return;
    const question = { title: 'Switch location?', message: CLEARED, confirmLabel: 'Switch' };
    if (
      hasCounts(store.now().counts) &&
      !(await ask({ ...question, cancelLabel: 'Stay', destructive: true }))
    )
      return;
    discard();
    onSwitch(next);
  }

  function review() {
    form.refuse(null);
    const { counts: typed, focusedId } = store.now();
    form.edit({ counts: settled(typed, focusedId) });
    // The counting takes an hour: the user agrees to today's differences.
    void query.refetch();
    setIsReviewing(true);
  }
  function send() {
    const body = buildCount(locationId, items, counts, notes, '');
    if (!body.ok) return form.refuse(body.error, body.field);
    form.send(
      (idempotencyKey) => post({ ...body.value, idempotencyKey }),
      null,
      // The screen can be opened again at another location before the figures are free to be changed.
      { locationId },
    );
  }

  return (
    <OpsList
      handle={list}
      title="Stock take"
      subtitle={locationName}
      top={
        <>
          <LocationBand name={locationName} />
          <SearchField label="Find an item" value={search} onChangeText={setSearch} />
        </>
      }
      notice={
        <>
          {form.submission.unanswered && !isReviewing && (
            <Notice
              tone="warning"
              title="This stock take was sent, but no answer came."
              message="Its figures can’t be changed until that is cleared up."
              actionLabel="Open"
              onAction={review}
            />
          )}
          {notice}
        </>
      }
      items={listed}
      keyOf={({ id }) => id}
      listKey={`${search} ${isAll}`}
      head={
        <>
          {isFromBefore && !form.submission.unanswered && (
            <Notice
              tone="warning"
              title="Figures from before are still here"
              message="Deliveries and sales since they were typed are not in them. To start anew, go back and leave them."
            />
          )}
          <LocationChips
            locations={locations}
            value={locationId}
            onChange={(next) => void switchTo(next)}
            disabled={form.isLocked}
          />
          <Notice
            tone="info"
            title="Count what is physically there"
            message="Leave an item blank to skip it. Sales keep running; post soon after counting so the figures stay close."
          />
          <View style={styles.filters}>
            <Chip label="Stocked here" active={!isAll} onPress={() => setIsAll(false)} />
            <Chip label="All items" active={isAll} onPress={() => setIsAll(true)} />
          </View>
        </>
      }
      empty={
        <Notice
          title={
            isAll
              ? 'No matching items.'
              : `${search.trim() ? 'No matching item' : 'Nothing'} is stocked here yet. Switch to “All items” to count new stock.`
          }
        />
      }
      renderItem={(item) => (
        <CountLine
          item={item}
          locationId={locationId}
          store={store}
          disabled={form.isLocked}
          onNext={onNext}
          hold={hold}
        />
      )}
      foot={
        <>
          <AtFoot>
            <ReviewButton items={items} locationId={locationId} store={store} onPress={review} />
          </AtFoot>
          {foot}
          {isReviewing && (
            <CountReview
              form={form}
              locationName={locationName}
              rows={rows.ok ? rows.value : []}
              onPost={send}
              onClose={() => setIsReviewing(false)}
            />
          )}
        </>
      }
    />
  );
}

interface ReviewButtonProps {
  items: StockItem[];
  locationId: string;
  store: CountStore;
  onPress: () => void;
}

/** Tells how far the counting is, and which figure can't be read. */
function ReviewButton({ items, locationId, store, onPress }: ReviewButtonProps) {
  const { counts, focusedId } = useTyped(store, (state) => state);
  const rows = countRows(items, locationId, settled(counts, focusedId));
  const counted = items.filter(({ id }) => isCounted(counts, id)).length;
  return (
    <>
      {!rows.ok && <FormError>{rows.error}</FormError>}
      <Button
        title={`Review ${counted} counted item(s)`}
        variant="accent"
        disabled={counted === 0 || !rows.ok}
        onPress={onPress}
      />
    </>
  );
}

/** Takes the keyboard from one line to the next. What it gives stays the same, so that no line is drawn for it. */
function useLinesBelow(listed: readonly StockItem[]) {
  const shown = useRef(listed);
  useLayoutEffect(() => {
    shown.current = listed;
  });
  const list = useRef<OpsListHandle>(null);
  const inputs = useRef(new Map<string, TextInput>());
  /** The line that gets the keyboard as soon as it is drawn. */
  const awaited = useRef<string | null>(null);

  const hold = useCallback((itemId: string, input: TextInput | null) => {
    if (input) inputs.current.set(itemId, input);
    else inputs.current.delete(itemId);
    if (!input || awaited.current !== itemId) return;
    awaited.current = null;
    // Somebody who has tapped another line meanwhile types there.
    if (![...inputs.current.values()].some((other) => other.isFocused())) input.focus();
  }, []);
  const onNext = useCallback((itemId: string) => {
    const index = shown.current.findIndex(({ id }) => id === itemId) + 1;
    const below = shown.current[index];
    const input = below && inputs.current.get(below.id);
    // The keyboard must not stay here meanwhile: the next item's figure would be added to this one.
    if (!input) inputs.current.get(itemId)?.blur();
    awaited.current = below && !input ? below.id : null;
    if (below && !(input && list.current?.shows(input))) list.current?.reveal(index);
    input?.focus();
  }, []);
  return { list, onNext, hold };
}

const styles = StyleSheet.create({
  filters: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8, columnGap: 6, marginBottom: 12 },
});
