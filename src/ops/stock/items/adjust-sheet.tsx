import { StyleSheet } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { amountOf } from '@/core/domain/amount';
import { SubmitButton } from '@/core/form/submit-button';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import { Loaded } from '@/core/query/loaded';
import { together, type Reading } from '@/core/query/reading';
import { Hint } from '@/core/ui/fields/hint';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { Sheet } from '@/core/ui/screen/sheet';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { StockItem, StockItemDetail, StockLocation } from '../../core/records/stock';
import { LocationChips } from '../location-chips';
import { activeLocations } from '../picker-rules';
import { availableAt, qty, unitCostText } from '../quantity-rules';
import { useStockKeys } from '../stock-queries';
import { buildAdjustment, type AdjustmentDraft } from './adjustment-rules';

const DIRECTIONS = [
  { value: 'add', label: 'Add stock' },
  { value: 'remove', label: 'Remove stock' },
] as const;

interface AdjustSheetProps {
  query: Reading<StockItemDetail>;
  locations: Reading<StockLocation[]>;
  name: string;
  onClose: () => void;
}

export function AdjustSheet({ query, locations, name, onClose }: AdjustSheetProps) {
  return (
    <Sheet visible title={`Adjust ${name}`} onClose={onClose}>
      <Loaded query={together(query, locations)} failed="Could not load the item" afresh>
        {([{ item }, all]) => (
          <AdjustForm query={query} item={item} locations={activeLocations(all)} onDone={onClose} />
        )}
      </Loaded>
    </Sheet>
  );
}

interface AdjustFormProps {
  query: Reading<StockItemDetail>;
  item: StockItem;
  locations: StockLocation[];
  onDone: () => void;
}

function AdjustForm({ query, item, locations, onDone }: AdjustFormProps) {
  const { propertyId } = useOpenProperty();
  const { refreshAll } = useStockKeys();
  const form = useKeyedForm<StockItemDetail, AdjustmentDraft & { locationId: string }>(
    query,
    { locationId: locations[0]?.id ?? '', direction: 'add', quantity: '', unitCost: '', reason: '' },
    {
      target: ['stock-item', item.id, 'adjustment'],
      prefix: 'adj',
      failed: 'Not saved',
      refresh: refreshAll,
      onDone() {
        showAlert('Stock adjusted');
        onDone();
      },
    },
  );
  const { entries, edit, text, isLocked } = form;
  const { locationId, direction } = entries;

  function save() {
    const body = buildAdjustment(item, locationId, entries, '');
    if (!body.ok) return form.refuse(body.error, body.field);
    form.send((idempotencyKey) => opsService.adjustStock(propertyId, { ...body.value, idempotencyKey }));
  }
  return (
    <>
      <LocationChips locations={locations} {...form.choice('locationId')} />
      {!!locationId && <Hint>{qty(availableAt(item, locationId), item.unit)} at this location</Hint>}
      <RadioChips
        label="Change"
        options={DIRECTIONS}
        value={direction}
        onChange={(value) => edit({ direction: value, ...(value === 'remove' && { unitCost: '' }) })}
        disabled={isLocked}
      />
      <TextField
        label={`Quantity (${item.unit})`}
        keyboardType="decimal-pad"
        maxLength={12}
        {...text('quantity')}
      />
      {direction === 'add' && (
        <TextField
          label={`Cost per ${item.unit} (optional)`}
          placeholder={`average ${unitCostText(item.avgCost)}`}
          hint={
            amountOf(item.avgCost) > 0
              ? 'For opening stock. Left empty, it comes in at the average cost.'
              : 'Enter it for opening stock: left empty, this stock counts as worth nothing.'
          }
          keyboardType="decimal-pad"
          maxLength={14}
          {...text('unitCost')}
        />
      )}
      <TextField
        label="Reason"
        placeholder="e.g. Opening stock, found in cold room"
        hint="To correct the system figure after counting, use a stock take instead."
        multiline
        maxLength={500}
        style={styles.reason}
        {...text('reason')}
      />
      <SubmitButton form={form} title="Save adjustment" variant="accent" onPress={save} />
    </>
  );
}

const styles = StyleSheet.create({ reason: { minHeight: 70, textAlignVertical: 'top' } });
