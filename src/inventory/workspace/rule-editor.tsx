import { showAlert } from '@/core/device/alert';
import type { PolicyRule, PolicyRulePayload } from '@/core/domain/inventory';
import type { Form } from '@/core/form/use-form';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import { getDefaultCheckInDate } from '@/core/format/dates';
import { readableError } from '@/core/format/readable-error';
import { addedSince } from '@/properties/added-since';
import {
  formOfRule,
  newRuleForm,
  rulePayload,
  type RuleForm as RuleEntries,
  type RuleTargets,
} from '../policy-rule-rules';
import { RuleSheet } from '../rule-sheet';
import { RuleFields } from './rule-fields';
import type { WorkspaceHotel } from './use-workspace-hotel';

interface EditorProps {
  hotel: WorkspaceHotel;
  onClose: () => void;
}

const failed = (failure: unknown) => readableError(failure, 'Failed to save date policy rule');

const targetsOf = ({ rooms, plans }: WorkspaceHotel): RuleTargets => ({
  rooms: rooms.data ?? [],
  plans: plans.data ?? [],
});

export function NewRule({ hotel, onClose }: EditorProps) {
  const { rules, api, refresh } = hotel;
  const known = rules.data;
  const form = useNewRecordForm(rules, newRuleForm(targetsOf(hotel), getDefaultCheckInDate()), {
    failed,
    refresh,
    isDone:
      known &&
      ((now): boolean =>
        addedSince(known, now).some(
          ({ startDate, endDate }) =>
            startDate === form.entries.startDate && endDate === form.entries.endDate,
        )),
    onDone() {
      onClose();
      showAlert('Saved', 'Date policy rule created.');
    },
  });
  return (
    <RuleForm
      title="New date rule"
      saveLabel="Create rule"
      hotel={hotel}
      form={form}
      onClose={onClose}
      onSave={(rule) => form.send(() => api.createPolicyRule(rule))}
    />
  );
}

/** `rule` has just been read. */
export function EditedRule({ rule, hotel, onClose }: EditorProps & { rule: PolicyRule }) {
  const { rules, api, refresh } = hotel;
  const stored = (list: PolicyRule[]) =>
    formOfRule(list.find(({ id }) => id === rule.id) ?? rule, targetsOf(hotel));
  const form = useRecordForm(rules, rules.data ?? [], stored, {
    failed,
    refresh,
    onDone() {
      onClose();
      showAlert('Saved', 'Date policy rule updated.');
    },
  });
  return (
    <RuleForm
      title="Edit date rule"
      saveLabel="Save changes"
      hotel={hotel}
      form={form}
      onClose={onClose}
      onSave={(changed) => form.send(() => api.updatePolicyRule(rule.id, changed))}
    />
  );
}

interface RuleFormProps extends EditorProps {
  title: string;
  saveLabel: string;
  form: Form<RuleEntries, never>;
  onSave: (rule: PolicyRulePayload) => void;
}

function RuleForm({ title, saveLabel, hotel, form, onClose, onSave }: RuleFormProps) {
  const targets = targetsOf(hotel);
  function save() {
    const rule = rulePayload(form.entries, hotel.id, targets);
    if (rule.ok) onSave(rule.value);
    else showAlert(rule.title, rule.error);
  }
  return (
    <RuleSheet
      title={title}
      subtitle="Overrides cancellation terms and stay limits for the selected dates."
      saveLabel={saveLabel}
      form={form}
      onClose={onClose}
      onSave={save}
    >
      <RuleFields form={form} targets={targets} />
    </RuleSheet>
  );
}
