import { useRouter } from 'expo-router';
import { showAlert } from '@/core/device/alert';
import { addedSince } from '@/core/domain/added-since';
import { SubmitButton } from '@/core/form/submit-button';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import { backOrAreaHome } from '@/core/navigation/back';
import type { Reading } from '@/core/query/reading';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { Supplier } from '../../core/records/purchasing';
import { stockAccess } from '../stock-access-rules';
import { useStockKeys, useSuppliers } from '../stock-queries';
import { SupplierFields } from './supplier-fields';
import { buildSupplier, supplierForm } from './supplier-rules';

export function NewSupplier() {
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  const form = useNewRecordForm(useSuppliers(true), supplierForm(), {
    target: ['stock', propertyId, 'new supplier'],
    refresh: useStockKeys().refreshAll,
    failed: 'Not saved',
    isLong: true,
    isDone: (now, before, { name }) =>
      addedSince(before, now).some((supplier) => supplier.name === name.trim()),
    onDone() {
      showAlert('Supplier added');
      backOrAreaHome(router);
    },
  });

  function add() {
    const body = buildSupplier(form.entries, true);
    if (!body.ok) return form.refuse(body.error, body.field);
    form.send(() => opsService.createSupplier(propertyId, body.value));
  }
  return (
    <>
      <SupplierFields form={form} isNew />
      <SubmitButton atFoot form={form} title="Add supplier" size="lg" onPress={add} />
    </>
  );
}

interface StoredSupplierProps {
  query: Reading<Supplier[]>;
  suppliers: Supplier[];
  supplierId: string;
}

export function StoredSupplier({ query, suppliers, supplierId }: StoredSupplierProps) {
  const { propertyId, scope } = useOpenProperty();
  const router = useRouter();
  const { purchase } = stockAccess(scope);
  const formOf = (latest: Supplier[]) => supplierForm(latest.find(({ id }) => id === supplierId));
  const form = useRecordForm(query, suppliers, formOf, (entries) => buildSupplier(entries, false), {
    refresh: useStockKeys().refreshAll,
    failed: 'Not saved',
    isLong: true,
    onDone() {
      showAlert('Supplier saved');
      backOrAreaHome(router);
    },
  });

  const save = () => form.send((body) => opsService.updateSupplier(propertyId, supplierId, body));
  return (
    <>
      <SupplierFields form={form} isReadOnly={!purchase} />
      {purchase && <SubmitButton atFoot form={form} title="Save supplier" size="lg" onPress={save} />}
    </>
  );
}
