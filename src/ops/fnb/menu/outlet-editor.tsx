import { useQueryClient } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { showAlert } from '@/core/device/alert';
import type { Question } from '@/core/device/ask';
import { addedSince } from '@/core/domain/added-since';
import { canSetOutletPayments } from '@/core/domain/operations/ops-permissions';
import { SubmitButton } from '@/core/form/submit-button';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import type { Reading } from '@/core/query/reading';
import { ModuleLink } from '@/core/ui/cards/module-link';
import { Notice } from '@/core/ui/cards/notice';
import { useOpenProperty } from '../../core/ops-provider';
import { outletsQuery } from '../../core/ops-queries';
import { opsService } from '../../core/ops-service';
import type { Outlet } from '../../core/records/menu';
import { useRefreshFnb } from '../use-refresh-fnb';
import { OutletFields } from './outlet-fields';
import { buildOutlet, outletForm } from './outlet-rules';

const FAILED = 'Not saved';

export function NewOutlet({ outlets }: { outlets: Reading<Outlet[]> }) {
  const open = useOpenProperty();
  const router = useRouter();
  const queryClient = useQueryClient();
  const form = useNewRecordForm(outlets, outletForm(), {
    target: ['outlet', open.propertyId],
    failed: FAILED,
    isLong: true,
    refresh: useRefreshFnb(),
    isDone: (now, before, { name }) => addedSince(before, now).some((outlet) => outlet.name === name.trim()),
    onDone(reply?: Outlet | null, now?: Outlet[]): void {
      const created = reply ?? now?.findLast(({ name }) => name === form.entries.name.trim());
      if (reply) {
        // The menu would open on another outlet until the list has been read again.
        queryClient.setQueryData(outletsQuery(open).queryKey, (list = []) => [
          ...list.filter(({ id }) => id !== reply.id),
          reply,
        ]);
      }
      showAlert('Outlet created');
      router.dismissTo({ pathname: '/(ops)/menu', params: created ? { outletId: created.id } : {} });
    },
  });

  function create() {
    const body = buildOutlet(form.entries);
    if (!body.ok) return form.refuse(body.error, body.field);
    form.send(() => opsService.createOutlet(open.propertyId, body.value));
  }
  return (
    <>
      <OutletFields form={form} isNew />
      <SubmitButton atFoot form={form} title="Create outlet" onPress={create} />
    </>
  );
}

export function EditedOutlet({ outlets, outlet }: { outlets: Reading<Outlet[]>; outlet: Outlet }) {
  const { propertyId, scope } = useOpenProperty();
  const router = useRouter();
  const storedIn = (list: Outlet[]) => list.find(({ id }) => id === outlet.id) ?? outlet;
  const form = useRecordForm(outlets, outlets.data ?? [], (list) => outletForm(storedIn(list)), buildOutlet, {
    failed: FAILED,
    isLong: true,
    refresh: useRefreshFnb(),
    onDone() {
      showAlert('Outlet saved');
      router.dismissTo({ pathname: '/(ops)/menu', params: { outletId: outlet.id } });
    },
  });

  const save = () =>
    form.send(
      (body) => opsService.updateOutlet(propertyId, outlet.id, body),
      ({ isActive }) => (outlet.isActive && !isActive ? closingQuestion(outlet) : null),
    );
  const paidTo = outlet.upiId || (outlet.paymentQrUrl && 'the uploaded QR');
  return (
    <>
      <OutletFields form={form} />
      {canSetOutletPayments(scope) ? (
        <ModuleLink
          title="Payment QR & UPI"
          hint={paidTo ? `Guests pay ${paidTo}` : 'Not set: guests can’t pay this outlet by UPI in the app'}
          onPress={() =>
            router.navigate({ pathname: '/(ops)/menu/payments', params: { outletId: outlet.id } })
          }
        />
      ) : (
        <Notice
          tone="info"
          title="UPI payments"
          message="The outlet’s payment QR and UPI ID are set by the owner or general manager."
        />
      )}
      <SubmitButton atFoot form={form} title="Save outlet" onPress={save} />
    </>
  );
}

const closingQuestion = ({ name }: Outlet): Question => ({
  title: `Switch ${name} off?`,
  message:
    'It takes no more orders. Its open orders, kitchen tickets and till are hidden until it is active again.',
  confirmLabel: 'Switch off',
});
