import { showAlert } from '@/core/device/alert';
import type { RatePlan, RoomCategory } from '@/core/domain/hotels/hotel';
import { ratePlansService, type RatePlanPayload } from '@/core/domain/hotels/rate-plans-service';
import type { Form } from '@/core/form/use-form';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import { readableError } from '@/core/format/readable-error';
import type { Reading } from '@/core/query/reading';
import { addedSince } from '@/properties/added-since';
import { FormSheet } from '@/core/form/form-sheet';
import { PlanFields } from './plan-fields';
import { formOfPlan, NEW_PLAN, planPayload, type PlanForm } from './plan-form-rules';

interface EditorProps {
  plans: Reading<RatePlan[]>;
  /** Of the hotel, as they were when the form opened. */
  rooms: RoomCategory[];
  hotelId: string;
  refresh: () => unknown;
  onClose: () => void;
}

const failed = (failure: unknown) => readableError(failure, 'Failed to save rate plan');

export function NewPlan({ plans, rooms, hotelId, refresh, onClose }: EditorProps) {
  const known = plans.data;
  const form = useNewRecordForm(plans, NEW_PLAN, {
    failed,
    refresh,
    isDone:
      known &&
      ((now): boolean =>
        addedSince(known, now).some(
          ({ name, roomId }) => name === form.entries.name.trim() && roomId === form.entries.roomId,
        )),
    onDone() {
      onClose();
      showAlert('Success', 'Rate plan created successfully!');
    },
  });
  return (
    <PlanSheet
      title="Create Rate Plan"
      saveLabel="Create Plan"
      form={form}
      rooms={rooms}
      onClose={onClose}
      onSave={(body) => {
        const room = rooms.find(({ id }) => id === form.entries.roomId);
        const plan = { ...body, hotelId, roomId: room?.id, currency: room?.currency };
        form.send(() => ratePlansService.create(plan));
      }}
    />
  );
}

export function EditedPlan({ plan, plans, rooms, refresh, onClose }: EditorProps & { plan: RatePlan }) {
  const stored = (list: RatePlan[]) => formOfPlan(list.find(({ id }) => id === plan.id) ?? plan, rooms);
  const form = useRecordForm(plans, plans.data ?? [], stored, {
    failed,
    refresh,
    onDone() {
      onClose();
      showAlert('Success', 'Rate plan updated.');
    },
  });
  return (
    <PlanSheet
      title="Edit Rate Plan"
      saveLabel="Save Changes"
      form={form}
      rooms={rooms}
      isStored
      onClose={onClose}
      onSave={(body) => form.send(() => ratePlansService.update(plan.id, body))}
    />
  );
}

interface PlanSheetProps extends Pick<EditorProps, 'rooms' | 'onClose'> {
  title: string;
  saveLabel: string;
  form: Form<PlanForm, never>;
  isStored?: boolean;
  onSave: (body: Omit<RatePlanPayload, 'hotelId' | 'roomId' | 'currency'>) => void;
}

function PlanSheet({ title, saveLabel, form, rooms, isStored = false, onClose, onSave }: PlanSheetProps) {
  function handleSave() {
    const body = planPayload(form.entries, rooms);
    if (body.ok) onSave(body.value);
    else form.refuse(body.error);
  }

  return (
    <FormSheet
      title={title}
      subtitle="Configure pricing rules & inclusions"
      saveLabel={saveLabel}
      form={form}
      onClose={onClose}
      onSave={handleSave}
    >
      <PlanFields form={form} rooms={rooms} isStored={isStored} />
    </FormSheet>
  );
}
