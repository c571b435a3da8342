import type { FieldRules } from './form-rules';

// Looser than at registration: whether there is such an account is for the server to tell.
export const resetRequestRules: FieldRules<{ email: string }> = {
  email: (text) => (text.includes('@') ? undefined : 'Please enter a valid email address.'),
};

interface NewPasswordForm {
  token: string;
  password: string;
  again: string;
}

export const newPasswordRules: FieldRules<NewPasswordForm> = {
  token: (text) => (text.trim() ? undefined : 'Please enter the reset token received via email.'),
  password: (text) => (text.length < 8 ? 'Password must be at least 8 characters long.' : undefined),
  again: (text, { password }) => (text === password ? undefined : 'Passwords do not match.'),
};

export const emailProofRules: FieldRules<{ proof: string }> = {
  proof: (text) => (text.trim() ? undefined : 'Please enter your verification token or OTP.'),
};

/** The e-mail holds a short code and a longer token for the same purpose. */
export const isEmailCode = (value: string) => /^\d{6}$/.test(value);
