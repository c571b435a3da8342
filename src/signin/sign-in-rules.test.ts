import { AxiosError, type AxiosResponse } from 'axios';
import { codeFailure, deletionFailure, signInFailure } from './failure-text';
import { issuesOf } from './form-rules';
import { identifierToSend, loginRules } from './login-rules';
import { isEmailCode, newPasswordRules } from './recovery-rules';
import {
  registrationRules,
  registrationToSend,
  signupRoleFromParam,
  type RegistrationForm,
} from './registration-rules';

test.each([
  ['+91 98765 43210', '919876543210'],
  ['(987) 654-3210', '9876543210'],
  ['123-4567', '1234567'],
  ['1234', '1234'],
  [' Ananya.Iyer@Mail.Example ', 'Ananya.Iyer@Mail.Example'],
  ['rathore.kavita', 'rathore.kavita'],
  ['+1234', undefined],
  ['abc', undefined],
  ['.kavita', undefined],
  ['two words', undefined],
  ['', undefined],
])('the identifier %j is sent as %j', (typed, sent) => {
  const issues = issuesOf(loginRules, { email: typed, password: ' ' });
  expect(issues.length > 0 ? undefined : identifierToSend(typed)).toBe(sent);
});

const form: RegistrationForm = {
  firstName: ' Isha ',
  lastName: 'Rao',
  email: 'Isha.Rao@Mail.Example',
  password: 'Abcdef1!',
  phoneNumber: ' ',
  role: 'guest',
  companyName: '',
};

test('a registration is sent without what was left empty', () => {
  expect(registrationToSend(form)).toEqual({
    firstName: 'Isha',
    lastName: 'Rao',
    email: 'isha.rao@mail.example',
    password: 'Abcdef1!',
    role: 'guest',
  });
});

const CHARACTERS = 'Must contain uppercase, lowercase, number, and special character (@$!%*?&)';

test.each([
  [{ firstName: '' }, 'First name is required'],
  [{ lastName: 'x'.repeat(101) }, 'Use at most 100 characters'],
  [{ email: '' }, 'Please provide a valid email address'],
  [{ email: 'isha@mail.example ' }, 'Please provide a valid email address'],
  [{ password: 'Abcde1!' }, 'Password must be at least 8 characters long'],
  [{ password: 'Abcdef1!#' }, CHARACTERS],
  [{ password: 'Abcdef 1!' }, CHARACTERS],
  [{ password: 'abcdefg1!' }, CHARACTERS],
])('the registration with %j is refused: %s', (change, message) => {
  expect(issuesOf(registrationRules, { ...form, ...change })[0]?.message).toBe(message);
});

test('only the roles that people may take themselves are taken from the address', () => {
  const params = ['hotelier', ['travel_agent', 'hotelier'], 'staff', 'super_admin', undefined, []];
  expect(params.map(signupRoleFromParam)).toEqual([
    'hotelier',
    'travel_agent',
    'guest',
    'guest',
    'guest',
    'guest',
  ]);
});

test('a new password is checked for its token, its length and its repetition, in this order', () => {
  const problem = (token: string, password: string, again: string) =>
    issuesOf(newPasswordRules, { token, password, again })[0]?.field;
  expect(problem(' ', 'short', '')).toBe('token');
  expect(problem('t', 'short77', 'other')).toBe('password');
  expect(problem('t', 'long enough', 'long enough ')).toBe('again');
  expect(problem('t', '  spaces', '  spaces')).toBeUndefined();
});

test('only six digits are a code from the email', () => {
  expect(['123456', '1234567', '12345', '12345a'].map(isEmailCode)).toEqual([true, false, false, false]);
});

function refused(data: unknown, status = 400) {
  const response = { status, data } as AxiosResponse;
  return new AxiosError('Request failed with status code 400', 'ERR_BAD_REQUEST', undefined, null, response);
}

test.each([
  [refused({ message: 'Wrong' }), 'Wrong', 'Wrong'],
  [refused({ message: ['Too short', 'No digit'] }), 'Too short, No digit', '["Too short","No digit"]'],
  [refused({ message: { code: 7 } }), '{"code":7}', '{"code":7}'],
  [refused({ message: '' }), 'Try again', 'Try again'],
  [refused({ message: [] }), 'Try again', 'Try again'],
  [refused('<html>'), 'Try again', 'Try again'],
  [
    new AxiosError('Network Error', 'ERR_NETWORK'),
    'Network error. Check your connection and try again.',
    'Try again',
  ],
  [new Error('Nobody is signing in.'), 'Nobody is signing in.', 'Try again'],
  [undefined, 'Try again', 'Try again'],
])('failure %#: %s | %s', (failure, signingIn, withCode) => {
  expect(signInFailure(failure, 'Try again')).toBe(signingIn);
  expect(codeFailure(failure, 'Try again')).toBe(withCode);
});

test('a refused deletion is explained in all the words of the server, and else in the app’s own', () => {
  expect(deletionFailure(refused({ message: ['Wrong password', 'Try later'] }))).toBe(
    'Wrong password, Try later',
  );
  expect(deletionFailure(new AxiosError('Network Error', 'ERR_NETWORK'))).toBe(
    'Could not delete your account. Please try again.',
  );
});
