import { useRouter } from 'expo-router';
import { showAlert } from '@/core/device/alert';
import { addedSince } from '@/core/domain/added-since';
import { SubmitButton } from '@/core/form/submit-button';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import { backOrAreaHome } from '@/core/navigation/back';
import type { Reading } from '@/core/query/reading';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { StockItem, StockItemDetail } from '../../core/records/stock';
import { useStockItemsList, useStockKeys } from '../stock-queries';
import { ItemFields } from './item-fields';
import { buildItem, buildItemChange, itemForm } from './item-form-rules';

export function NewItem() {
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  const form = useNewRecordForm(useStockItemsList(), itemForm(), {
    target: ['stock', propertyId, 'new item'],
    refresh: useStockKeys().refreshAll,
    failed: 'Not saved',
    isLong: true,
    isDone: (now, before, { name }) => addedSince(before, now).some((item) => item.name === name.trim()),
    onDone(created?: Pick<StockItem, 'id'> | null) {
      showAlert('Item created', 'Add opening stock with “Adjust”, or receive it from a supplier.');
      if (created) router.replace({ pathname: '/(ops)/stock/item', params: { itemId: created.id } });
      else backOrAreaHome(router);
    },
  });

  function create() {
    const body = buildItem(form.entries, true);
    if (!body.ok) return form.refuse(body.error, body.field);
    form.send(() => opsService.createStockItem(propertyId, body.value));
  }
  return (
    <>
      <ItemFields form={form} isNew />
      <SubmitButton atFoot form={form} title="Create item" size="lg" onPress={create} />
    </>
  );
}

export function EditedItem({ query, detail }: { query: Reading<StockItemDetail>; detail: StockItemDetail }) {
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  const form = useRecordForm(query, detail, ({ item }) => itemForm(item), buildItemChange, {
    refresh: useStockKeys().refreshAll,
    failed: 'Not saved',
    isLong: true,
    onDone() {
      showAlert('Item saved');
      backOrAreaHome(router);
    },
  });

  const save = () => form.send((body) => opsService.updateStockItem(propertyId, detail.item.id, body));
  return (
    <>
      <ItemFields form={form} />
      <SubmitButton atFoot form={form} title="Save item" size="lg" onPress={save} />
    </>
  );
}
