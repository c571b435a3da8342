import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import { addedSince } from '@/core/domain/added-since';
import type { RatePlan, RoomCategory } from '@/core/domain/hotels/hotel';
import { ratePlansService, type RatePlanPayload } from '@/core/domain/hotels/rate-plans-service';
import { FormSheet } from '@/core/form/form-sheet';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import type { Reading } from '@/core/query/reading';
import { PlanFields } from './plan-fields';
import { formOfPlan, keptDespiteRemoval, NEW_PLAN, planPayload, planRate } from './plan-form-rules';

interface EditorProps {
  plans: Reading<RatePlan[]>;
  /** Of the hotel, as they were when the form opened. */
  rooms: RoomCategory[];
  hotelId: string;
  refresh: () => unknown;
  onClose: () => void;
}

const SUBTITLE = 'Configure pricing rules & inclusions';
const failed = (failure: unknown) => readableError(failure, 'Failed to save rate plan');

export function NewPlan({ plans, rooms, hotelId, refresh, onClose }: EditorProps) {
  const form = useNewRecordForm(plans, NEW_PLAN, {
    target: ['new rate plan', hotelId],
    failed,
    refresh,
    isDone: (now, before, entries) =>
      addedSince(before, now).some(
        ({ name, roomId }) => name === entries.name.trim() && roomId === entries.roomId,
      ),
    onDone() {
      onClose();
      showAlert('Success', 'Rate plan created successfully!');
    },
  });

  function create() {
    const body = planPayload(form.entries, rooms);
    if (!body.ok) return form.refuse(body.error, body.field);
    const room = rooms.find(({ id }) => id === form.entries.roomId);
    const plan = { ...body.value, hotelId, roomId: room?.id, currency: room?.currency };
    form.send(() => ratePlansService.create(plan));
  }

  return (
    <FormSheet
      subtitle={SUBTITLE}
      title="Create Rate Plan"
      saveLabel="Create Plan"
      form={form}
      onClose={onClose}
      onSave={create}
    >
      <PlanFields form={form} rooms={rooms} isStored={false} />
    </FormSheet>
  );
}

export function EditedPlan({
  plan,
  plans,
  rooms,
  hotelId,
  refresh,
  onClose,
}: EditorProps & { plan: RatePlan }) {
  const stored = (list: RatePlan[]) => formOfPlan(list.find(({ id }) => id === plan.id) ?? plan, rooms);
  const form = useRecordForm(plans, plans.data ?? [], stored, (entries) => planPayload(entries, rooms), {
    failed,
    refresh,
    // The adjustment that was left alone would mean another rate under the way of adjusting that was chosen for it.
    objection: (latest): string | null =>
      form.edited.adjustmentMode &&
      planRate({ ...stored(latest), ...form.edited }, rooms) !== planRate(form.entries, rooms)
        ? 'The rate of this plan has just been changed. Look at it, then save again.'
        : null,
    onDone(kept: string[] = []) {
      onClose();
      if (kept.length === 0) showAlert('Success', 'Rate plan updated.');
      else {
        showAlert(
          'Rate plan updated, but not everything',
          `The following could not be removed and still applies: ${kept.join(', ')}.`,
        );
      }
    },
  });

  async function update(body: Partial<RatePlanPayload>): Promise<string[]> {
    await ratePlansService.update(plan.id, body);
    if (keptDespiteRemoval(form.edited, stored(plans.data ?? [])).length === 0) return [];
    const saved = await ratePlansService.getManageRatePlans(hotelId).catch(() => null);
    return saved ? keptDespiteRemoval(form.edited, stored(saved)) : [];
  }

  return (
    <FormSheet
      subtitle={SUBTITLE}
      title="Edit Rate Plan"
      saveLabel="Save Changes"
      form={form}
      onClose={onClose}
      onSave={() => form.send(update)}
    >
      <PlanFields form={form} rooms={rooms} isStored />
    </FormSheet>
  );
}
