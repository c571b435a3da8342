import { useLayoutEffect, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';
import { ask } from '@/core/device/ask';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { Chip } from '@/core/ui/chip';
import { FormError } from '@/core/ui/form-error';
import { Notice } from '@/core/ui/notice';
import { OpsList } from '@/core/ui/ops-list';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { StockItem, StockLocation } from '../../core/records/stock';
import { LocationChips } from '../location-chips';
import { SearchField } from '../search-field';
import { CountLine, type CountActions } from './count-line';
import { CountReview } from './count-review';
import { buildCount, countRows, hasCounts, isCounted, listedForCount } from './count-rules';
import { LocationBand } from './location-band';
import { CLEARED, useCountForm } from './use-count-form';

interface CountSheetProps {
  query: Reading<unknown>;
  /** Where the counting starts, unless a stock take from before still waits for its answer. */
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
  const { propertyId } = useOpenProperty();
  const form = useCountForm(query, startsAt);
  const { locationId, counts, notes } = form.entries;
  const [search, setSearch] = useState('');
  const [isAll, setIsAll] = useState(false);
  const [isReviewing, setIsReviewing] = useState(false);
  const [focused, setFocused] = useState<string | null>(null);

  const listed = listedForCount(items, { locationId, counts, search, isAll });
  // While somebody is typing "2.5", "2." is no mistake yet.
  const half = focused && counts[focused]?.endsWith('.') ? counts[focused].slice(0, -1) : null;
  const rows = countRows(items, locationId, focused && half ? { ...counts, [focused]: half } : counts);
  const counted = items.filter(({ id }) => isCounted(counts, id)).length;
  const locationName = locations.find(({ id }) => id === locationId)?.name ?? 'Location';

  const actions = useCountActions({
    order: listed.map(({ id }) => id),
    type: (itemId, text) => form.edit({ counts: { ...counts, [itemId]: text } }),
    focus: setFocused,
  });

  async function switchTo(next: string) {
    if (next === locationId) return;
    const question = { title: 'Switch location?', message: CLEARED, confirmLabel: 'Switch' };
    if (hasCounts(counts) && !(await ask({ ...question, cancelLabel: 'Stay', destructive: true }))) return;
    onSwitch(next);
  }

  function post() {
    const body = buildCount(locationId, items, counts, notes, '');
    if (!body.ok) return form.refuse(body.error);
    form.send((idempotencyKey) => opsService.postStockCount(propertyId, { ...body.value, idempotencyKey }));
  }

  return (
    <OpsList
      title="Stock take"
      subtitle={locationName}
      top={
        <>
          <LocationBand name={locationName} note={counted > 0 ? `${counted} counted` : undefined} />
          <SearchField label="Find an item" value={search} onChange={setSearch} />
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
              onAction={() => setIsReviewing(true)}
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
              : 'Nothing is stocked here yet. Switch to “All items” to count new stock.'
          }
        />
      }
      renderItem={(item) => (
        <CountLine
          item={item}
          locationId={locationId}
          text={counts[item.id] ?? ''}
          disabled={form.isLocked}
          actions={actions}
        />
      )}
      foot={foot}
      footer={
        <>
          {!rows.ok && <FormError>{rows.error}</FormError>}
          <Button
            title={`Review ${counted} counted item(s)`}
            variant="accent"
            disabled={counted === 0 || !rows.ok}
            onPress={() => {
              form.refuse(null);
              setIsReviewing(true);
            }}
          />
          {isReviewing && (
            <CountReview
              form={form}
              locationName={locationName}
              rows={rows.ok ? rows.value : []}
              onPost={post}
              onClose={() => setIsReviewing(false)}
            />
          )}
        </>
      }
    />
  );
}

interface Latest extends Pick<CountActions, 'type' | 'focus'> {
  /** The ids of the listed items, from top to bottom. */
  order: readonly string[];
}

/** Handlers that stay the same, so that typing into one line doesn't draw the others. */
function useCountActions(latest: Latest): CountActions {
  const current = useRef(latest);
  useLayoutEffect(() => {
    current.current = latest;
  });
  const inputs = useRef(new Map<string, TextInput>());
  const [actions] = useState<CountActions>(() => ({
    type: (itemId, text) => current.current.type(itemId, text),
    focus: (itemId) => current.current.focus(itemId),
    hold(itemId, input) {
      if (input) inputs.current.set(itemId, input);
      else inputs.current.delete(itemId);
    },
    next(itemId) {
      const { order } = current.current;
      const below = inputs.current.get(order[order.indexOf(itemId) + 1] ?? '');
      if (below) below.focus();
      else inputs.current.get(itemId)?.blur();
    },
  }));
  return actions;
}

const styles = StyleSheet.create({
  filters: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginBottom: 12 },
});
