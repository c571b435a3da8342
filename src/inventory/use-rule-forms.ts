import { useState } from 'react';
import type { PolicyRule } from '@/core/domain/hotels/inventory';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import { readableError } from '@/core/format/readable-error';
import type { Reading } from '@/core/query/reading';
import { useSingleTask } from '@/core/ui/use-single-task';
import { addedSince } from '@/properties/added-since';
import { formOfRule, type RuleForm, type RuleTargets } from './policy-rule-rules';

/** Which rule's form is open: a new one's, a stored one's or none. */
export function useRuleEditor(rules: Reading<PolicyRule[]>) {
  const [edited, setEdited] = useState<'new' | PolicyRule | null>(null);
  const opening = useSingleTask();
  return {
    edited,
    openNew: () => setEdited('new'),
    /** The form sends the whole rule, so it starts from what is stored now. */
    open: ({ id }: PolicyRule) =>
      opening.run(async () => {
        const { data, isError } = await rules.refetch();
        const rule = data?.find((one) => one.id === id);
        if (rule && !isError) setEdited(rule);
      }),
    isOpening: opening.isRunning,
    close: () => setEdited(null),
  };
}

interface RuleFormOptions {
  failed: string;
  refresh: () => unknown;
  onDone: () => void;
}

export function useNewRuleForm(
  rules: Reading<PolicyRule[]>,
  defaults: RuleForm,
  { failed, ...options }: RuleFormOptions,
) {
  const known = rules.data;
  const form = useNewRecordForm(rules, defaults, {
    ...options,
    failed: (failure) => readableError(failure, failed),
    isDone:
      known &&
      ((now): boolean =>
        addedSince(known, now).some(
          ({ startDate, endDate }) =>
            startDate === form.entries.startDate && endDate === form.entries.endDate,
        )),
  });
  return form;
}

/** `rule` has just been read. */
export function useStoredRuleForm(
  rules: Reading<PolicyRule[]>,
  rule: PolicyRule,
  targets: RuleTargets,
  { failed, ...options }: RuleFormOptions,
) {
  const stored = (list: PolicyRule[]) => formOfRule(list.find(({ id }) => id === rule.id) ?? rule, targets);
  return useRecordForm(rules, rules.data ?? [], stored, {
    ...options,
    failed: (failure) => readableError(failure, failed),
  });
}
