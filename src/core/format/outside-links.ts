// Links that the server sends or somebody typed, and that open outside the app. Each is opened only in the form that
// it should have: anything else gives null.

type Text = string | null | undefined;

/** A payment by UPI, which the phone's payment apps take. */
export function safeUpiLink(text: Text): string | null {
  return text && /^upi:\/\/pay\?\S+$/i.test(text) ? text : null;
}

export function safeHttpsUrl(text: Text): string | null {
  const url = text?.trim() ?? '';
  return /^https:\/\/\S+$/i.test(url) ? url : null;
}

/** Calls a number however it is written: "+91 98765-43210", "Desk: 020 123456". */
export function phoneLink(text: Text): string | null {
  const number = text?.replace(/[^\d+]/g, '') ?? '';
  return /\d{5}/.test(number) ? `tel:${number}` : null;
}
