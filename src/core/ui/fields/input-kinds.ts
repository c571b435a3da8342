/** What the phone's keyboard and autofill have to know of a field's content: `<TextField {...INPUT.email} … />`. */
export const INPUT = {
  firstName: { autoCapitalize: 'words', autoComplete: 'given-name' },
  lastName: { autoCapitalize: 'words', autoComplete: 'family-name' },
  company: { autoCapitalize: 'words', autoComplete: 'organization' },
  phone: { keyboardType: 'phone-pad', autoComplete: 'tel' },
  email: {
    keyboardType: 'email-address',
    autoCapitalize: 'none',
    autoCorrect: false,
    autoComplete: 'email',
  },
  /** For a date typed as YYYY-MM-DD: the telephone keys have the hyphen, and typing replaces the old date. */
  date: {
    placeholder: 'YYYY-MM-DD',
    keyboardType: 'phone-pad',
    autoCorrect: false,
    maxLength: 10,
    selectTextOnFocus: true,
  },
} as const;

/** For a field whose `onSubmitEditing` moves on to the next one: the keyboard stays open. */
export const NEXT = { returnKeyType: 'next', submitBehavior: 'submit' } as const;

/**
 * For a field without a `label` whose placeholder doesn't say what it is for. Android's screen reader leaves out the
 * `aria-label` of a field that holds a text or a placeholder, but not the hint.
 */
export const named = (name: string) => ({ 'aria-label': name, accessibilityHint: name });
