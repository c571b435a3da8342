interface NewPassword {
  token: string;
  password: string;
  again: string;
}

/** The first thing to correct before the new password can be sent, and where. */
export function newPasswordProblem({ token, password, again }: NewPassword) {
  if (!token.trim()) {
    return { field: 'token', message: 'Please enter the reset token received via email.' } as const;
  }
  if (password.length < 8) {
    return { field: 'password', message: 'Password must be at least 8 characters long.' } as const;
  }
  return password === again ? null : ({ field: 'again', message: 'Passwords do not match.' } as const);
}

/** The e-mail holds a short code and a longer token for the same purpose. */
export const isEmailCode = (value: string) => /^\d{6}$/.test(value);
