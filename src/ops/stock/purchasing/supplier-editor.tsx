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
import type { Supplier } from '../../core/records/purchasing';
import { leaveQuestion } from '@/core/form/leave-question';
import { stockAccess } from '../stock-access-rules';
import { useStockKeys, useSuppliers } from '../stock-queries';
import { SupplierFields } from './supplier-fields';
import { buildSupplier, supplierForm } from './supplier-rules';

export function NewSupplier() {
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  const form = useNewRecordForm(useSuppliers(true), supplierForm(), {
    refresh: useStockKeys().refreshAll,
    failed: 'Not saved',
    onDone() {
      showAlert('Supplier added');
      leave(() => backOrAreaHome(router));
    },
  });
  const leave = useAskBeforeLeaving(leaveQuestion(form));

  function add() {
    const body = buildSupplier(form.entries, true);
    if (!body.ok) return form.refuse(body.error);
    form.send(() => opsService.createSupplier(propertyId, body.value));
  }
  return (
    <>
      <SupplierFields form={form} isNew />
      <SubmitButton form={form} title="Add supplier" size="lg" onPress={add} />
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
  const form = useRecordForm(query, suppliers, formOf, {
    refresh: useStockKeys().refreshAll,
    failed: 'Not saved',
    isDone: isSaved,
    onDone() {
      showAlert('Supplier saved');
      leave(() => backOrAreaHome(router));
    },
  });
  const leave = useAskBeforeLeaving(leaveQuestion(form));

  /** The request carries the whole supplier: what a colleague has changed since must stay in it. */
  const bodyFor = (latest: Supplier[]) => buildSupplier({ ...formOf(latest), ...form.edited }, false);
  function isSaved(latest: Supplier[]): boolean {
    const stored = buildSupplier(formOf(latest), false);
    const wanted = bodyFor(latest);
    return stored.ok && wanted.ok && holds(stored.value, wanted.value);
  }

  function save() {
    const body = buildSupplier(form.entries, false);
    if (!body.ok) return form.refuse(body.error);
    form.send(async () => {
      const latest = bodyFor(await readNow(query));
      if (!latest.ok) throw new Error(latest.error);
      return opsService.updateSupplier(propertyId, supplierId, latest.value);
    });
  }
  return (
    <>
      <SupplierFields form={form} isReadOnly={!purchase} />
      {purchase && <SubmitButton form={form} title="Save supplier" size="lg" onPress={save} />}
    </>
  );
}
