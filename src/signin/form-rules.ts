import type { FieldErrors, FieldValues, Resolver } from 'react-hook-form';

/** For each field that has one, the rule that says what is wrong with its value. */
export type FieldRules<Values> = {
  [Field in keyof Values]?: (value: Values[Field], form: Values) => string | undefined;
};

export function issuesOf<Values extends object>(rules: FieldRules<Values>, form: Values) {
  const issues: { field: keyof Values; message: string }[] = [];
  for (const field in rules) {
    const message = rules[field]?.(form[field], form);
    if (message) issues.push({ field, message });
  }
  return issues;
}

/** Checks all fields of a form together and shows every issue, or only the first. */
export function resolverOf<Values extends FieldValues>(
  rules: FieldRules<Values>,
  show: 'all' | 'first' = 'all',
): Resolver<Values> {
  return (values) => {
    const issues = issuesOf(rules, values);
    if (issues.length === 0) return { values, errors: {} };
    const shown = show === 'all' ? issues : issues.slice(0, 1);
    const errors = shown.map(({ field, message }) => [field, { type: 'validate', message }]);
    return { values: {}, errors: Object.fromEntries(errors) as FieldErrors<Values> };
  };
}
