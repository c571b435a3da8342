import { useState } from 'react';
import { showAlert } from '@/core/device/alert';
import type { PolicyRule, PolicyRulePayload } from '@/core/domain/hotels/inventory';
import { FormSheet } from '@/core/form/form-sheet';
import type { Form } from '@/core/form/use-write-form';
import { getDefaultCheckInDate } from '@/core/format/dates';
import {
  newRuleForm,
  rulePayload,
  type RuleForm as RuleEntries,
  type RuleTargets,
} from '../policy-rule-rules';
import { useNewRuleForm, useStoredRuleForm } from '../use-rule-forms';
import { RuleFields } from './rule-fields';
import type { WorkspaceHotel } from './use-workspace-hotel';

interface EditorProps {
  hotel: WorkspaceHotel;
  onClose: () => void;
}

const targetsOf = ({ rooms, plans }: WorkspaceHotel): RuleTargets => ({
  rooms: rooms.data ?? [],
  plans: plans.data ?? [],
});

const optionsOf = ({ hotel, onClose }: EditorProps, done: string) => ({
  targets: targetsOf(hotel),
  bodyOf: (entries: RuleEntries) => rulePayload(entries, hotel.id, targetsOf(hotel)),
  failed: 'Failed to save date policy rule',
  refresh: hotel.refresh,
  onDone() {
    onClose();
    showAlert('Saved', done);
  },
});

export function NewRule(props: EditorProps) {
  const { id, rules, api } = props.hotel;
  const options = optionsOf(props, 'Date policy rule created.');
  // Held: a category that a colleague adds must not take the place of the one that is shown as chosen.
  const [defaults] = useState(() => newRuleForm(options.targets, getDefaultCheckInDate()));
  const form = useNewRuleForm(id, rules, defaults, options);
  return (
    <RuleForm
      {...props}
      title="New date rule"
      saveLabel="Create rule"
      form={form}
      onSave={(rule) => form.send(() => api.createPolicyRule(rule))}
    />
  );
}

/** `rule` has just been read. */
export function StoredRule({ rule, ...props }: EditorProps & { rule: PolicyRule }) {
  const { rules, api } = props.hotel;
  const form = useStoredRuleForm(rules, rule, optionsOf(props, 'Date policy rule updated.'));
  return (
    <RuleForm
      {...props}
      title="Edit date rule"
      saveLabel="Save changes"
      form={form}
      onSave={() => form.send((changed) => api.updatePolicyRule(rule.id, changed))}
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
    if (rule.ok) return onSave(rule.value);
    showAlert(rule.title, rule.error, [{ text: 'OK', onPress: () => form.refuse(null, rule.field) }]);
  }
  return (
    <FormSheet
      title={title}
      subtitle="Overrides cancellation terms and stay limits for the selected dates."
      saveLabel={saveLabel}
      form={form}
      onClose={onClose}
      onSave={save}
    >
      <RuleFields form={form} targets={targets} />
    </FormSheet>
  );
}
