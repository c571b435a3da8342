import { useState } from 'react';
import { readableError } from '@/core/api/readable-error';
import { addedSince } from '@/core/domain/added-since';
import type { PolicyRule } from '@/core/domain/hotels/inventory';
import { holds } from '@/core/form/use-entries';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import type { Reading } from '@/core/query/reading';
import { useSingleTask } from '@/core/write/use-single-task';
import { formOfRule, type RuleForm, type RuleResult, type RuleTargets } from './policy-rule-rules';

/** Which rule's form is open: a new one's, a stored one's or none. */
export function useRuleEditor(rules: Reading<PolicyRule[]>) {
  const [edited, setEdited] = useState<'new' | PolicyRule | null>(null);
  const opening = useSingleTask();
  return {
    edited,
    openNew: () => setEdited('new'),
    /** The form opens on what is stored now. */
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
  /** What is sent of the entries. */
  bodyOf: (entries: RuleForm) => RuleResult;
  /** What the hotel has that a rule can be for. */
  targets: RuleTargets;
  failed: string;
  refresh: () => unknown;
  onDone: () => void;
}

export function useNewRuleForm(
  hotelId: string,
  rules: Reading<PolicyRule[]>,
  defaults: RuleForm,
  { bodyOf, targets, failed, ...options }: RuleFormOptions,
) {
  return useNewRecordForm(rules, defaults, {
    ...options,
    target: ['new date rule', hotelId],
    failed: (failure) => readableError(failure, failed),
    isDone(now, before, entries) {
      const wanted = bodyOf(entries);
      return addedSince(before, now).some((rule) => {
        const stored = bodyOf(formOfRule(rule, targets));
        return stored.ok && wanted.ok && holds(stored.value, wanted.value);
      });
    },
  });
}

/** `rule` has just been read. */
export function useStoredRuleForm(
  rules: Reading<PolicyRule[]>,
  rule: PolicyRule,
  { bodyOf, targets, failed, ...options }: RuleFormOptions,
) {
  const stored = (list: PolicyRule[]) => formOfRule(list.find(({ id }) => id === rule.id) ?? rule, targets);
  return useRecordForm(rules, rules.data ?? [], stored, bodyOf, {
    ...options,
    failed: (failure) => readableError(failure, failed),
  });
}
