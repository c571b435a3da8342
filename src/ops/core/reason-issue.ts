/** What is wrong with the reason that staff give for voiding, refusing or writing something off. */
export function reasonIssue(text: string): string | null {
  const { length } = text.trim();
  if (length < 3) return 'Give a reason of at least 3 characters.';
  return length > 500 ? 'Keep the reason under 500 characters.' : null;
}
