import { useRouter } from 'expo-router';
import { showAlert } from '@/core/device/alert';
import { SubmitButton } from '@/core/form/submit-button';
import { holds } from '@/core/form/use-entries';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import { backOrAreaHome } from '@/core/navigation/back';
import { useAskBeforeLeaving } from '@/core/navigation/use-ask-before-leaving';
import { readNow } from '@/core/query/read-now';
import type { Reading } from '@/core/query/reading';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { StockItem, StockItemDetail } from '../../core/records/stock';
import { leaveQuestion } from '@/core/form/leave-question';
import { useStockItemsList, useStockKeys } from '../stock-queries';
import { ItemFields } from './item-fields';
import { buildItem, itemForm } from './item-form-rules';

export function NewItem() {
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  const form = useNewRecordForm(useStockItemsList(), itemForm(), {
    refresh: useStockKeys().refreshAll,
    failed: 'Not saved',
    onDone(created?: StockItem) {
      showAlert('Item created', 'Add opening stock with “Adjust”, or receive it from a supplier.');
      leave(() => {
        if (created) router.replace({ pathname: '/(ops)/stock/item', params: { itemId: created.id } });
        else backOrAreaHome(router);
      });
    },
  });
  const leave = useAskBeforeLeaving(leaveQuestion(form));

  function create() {
    const body = buildItem(form.entries, true);
    if (!body.ok) return form.refuse(body.error);
    form.send(() => opsService.createStockItem(propertyId, body.value));
  }
  return (
    <>
      <ItemFields form={form} isNew />
      <SubmitButton form={form} title="Create item" size="lg" onPress={create} />
    </>
  );
}

export function EditedItem({ query, detail }: { query: Reading<StockItemDetail>; detail: StockItemDetail }) {
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  const form = useRecordForm(query, detail, ({ item }) => itemForm(item), {
    refresh: useStockKeys().refreshAll,
    failed: 'Not saved',
    isDone: isSaved,
    onDone() {
      showAlert('Item saved');
      leave(() => backOrAreaHome(router));
    },
  });
  const leave = useAskBeforeLeaving(leaveQuestion(form));

  /** The request carries the whole item: what a colleague has changed since must stay in it. */
  function bodyFor({ item }: StockItemDetail) {
    return buildItem({ ...itemForm(item), ...form.edited }, false);
  }
  function isSaved(latest: StockItemDetail): boolean {
    const stored = buildItem(itemForm(latest.item), false);
    const wanted = bodyFor(latest);
    return stored.ok && wanted.ok && holds(stored.value, wanted.value);
  }

  function save() {
    const body = buildItem(form.entries, false);
    if (!body.ok) return form.refuse(body.error);
    form.send(async () => {
      const latest = bodyFor(await readNow(query));
      if (!latest.ok) throw new Error(latest.error);
      return opsService.updateStockItem(propertyId, detail.item.id, latest.value);
    });
  }
  return (
    <>
      <ItemFields form={form} />
      <SubmitButton form={form} title="Save item" size="lg" onPress={save} />
    </>
  );
}
