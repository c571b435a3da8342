import type { FieldErrors, FieldValues, Resolver } from 'react-hook-form';

/** For each field that has one, the rule that says what is wrong with a value. */
export type FieldRules<Values> = {
  [Field in keyof Values]?: (value: Values[Field]) => string | undefined;
};

export function issuesOf<Values extends object>(rules: FieldRules<Values>, values: Values) {
  const issues: { field: keyof Values; message: string }[] = [];
  for (const field in rules) {
    const message = rules[field]?.(values[field]);
    if (message) issues.push({ field, message });
  }
  return issues;
}

/** Checks all fields of a form together. */
export function resolverOf<Values extends FieldValues>(rules: FieldRules<Values>): Resolver<Values> {
  return (values) => {
    const issues = issuesOf(rules, values);
    if (issues.length === 0) return { values, errors: {} };
    const errors = issues.map(({ field, message }) => [field, { type: 'validate', message }]);
    return { values: {}, errors: Object.fromEntries(errors) as FieldErrors<Values> };
  };
}
