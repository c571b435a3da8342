/*
 * Answers the requests of people who are not signed in yet, under `/auth`. The account store, the
 * one-time codes and the sessions come from `world`, and the routes tie them together. A sign-in
 * checks the password, may ask for a code in a second request, and ends in `signIn`, which opens
 * the session and returns its tokens. Registration builds an account with `newAccount` and stores
 * it; the main form then waits for the email address to be verified. Messages go out through
 * `world.send`, and refusals are thrown as `Failure` with a status and a text.
 */
import { Hono, type Context } from 'hono';
import { body, Failure, ok, text } from '../http';
import type { World } from '../world';
import { PHONE, type Account } from './accounts';
import { describeDevice, type Session } from './sessions';

/**
 * Roles that people may pick for themselves. Staff and administrators are left out, so nobody can
 * register as one.
 */
const SIGNUP_ROLES = ['guest', 'travel_agent', 'hotelier'] as const;
const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

/**
 * Picks the two tokens by name, so that expiry times and push tokens stay out of the replies.
 */
const tokensOf = ({ accessToken, refreshToken }: Session) => ({ accessToken, refreshToken });

/** Everything that works without being signed in: signing in and up, and getting back in. */
export function signInRoutes(world: World): Hono {
  const app = new Hono();
  const { accounts, codes, sessions } = world;

  // The last step of each way to sign in. It checks nothing itself, so a caller must have settled
  // password, status and code before.
  function signIn(c: Context, account: Account) {
    const session = sessions.open(account.id, {
      ...describeDevice(c.req.header('user-agent') ?? ''),
      ipAddress: '127.0.0.1',
    });
    return ok(c, { requiresOtp: false, user: account, sessionId: session.id, ...tokensOf(session) });
  }

  // Serves both the first code and a resent one. An account without an email address gets it at
  // its phone number. The code travels as a field of its own, apart from the text, which doesn't
  // repeat it.
  function sendSignInCode(account: Account) {
    const { code } = codes.issue(account.id, 'login_2fa');
    world.send({
      to: account.email || (account.phoneNumber ?? ''),
      subject: 'Your sign-in code',
      text: 'A sign-in code was sent to you. Never share it with anybody.',
      about: 'otp',
      code,
    });
  }

  // The whole result of `issue` goes into the message, because there are two ways to confirm:
  // `/auth/verify-email-otp` takes the typed code and `/auth/verify-email` the token.
  function sendVerification(account: Account) {
    world.send({
      to: account.email,
      subject: 'Verify your email address',
      text: `Hello ${account.firstName}, enter the code from this email in the app to verify your address.`,
      about: 'email_verification',
      link: '/verify-email',
      ...codes.issue(account.id, 'email_verification'),
    });
  }

  // An unknown account and a wrong password get the same answer, so a caller can't tell which it
  // was. The status is looked at after the password, which means that only somebody who knows the
  // password learns that an account is shut. Accounts with a pending verification pass, and the
  // routes have to deal with them.
  function checkPassword(account: Account | undefined, password: unknown): Account {
    if (!account || typeof password !== 'string' || !accounts.hasPassword(account, password)) {
      throw new Failure(401, 'Wrong login details. Check them and try again.');
    }
    if (account.status === 'suspended' || account.status === 'inactive') {
      throw new Failure(403, 'This account is not active. Please contact Talvor support.');
    }
    return account;
  }

  app.post('/auth/login', async (c) => {
    const { email, password } = await body(c);
    const account = checkPassword(accounts.withIdentifier(text(email)), password);
    // The password was right, but no session is opened. Each such attempt sends a fresh message,
    // so somebody who lost the first one can get another by signing in again.
    if (account.status === 'pending_verification') {
      sendVerification(account);
      throw new Failure(403, 'Please verify your email address first. We have sent you a new code.');
    }
    // With the second step on, the reply holds the account id and no tokens. The client sends this
    // id back with the code to `/auth/login/verify-otp`, where the session is opened.
    if (!account.otpEnabled) return signIn(c, account);
    sendSignInCode(account);
    return ok(c, { requiresOtp: true, user: { id: account.id } });
  });

  app.post('/auth/login/verify-otp', async (c) => {
    const { userId, code } = await body(c);
    const account = accounts.get(text(userId));
    // The account id is passed along, so a code counts only for the account it was issued to.
    if (!account || !codes.useCode(text(code), 'login_2fa', account.id)) {
      throw new Failure(401, 'Invalid or expired verification code.');
    }
    return signIn(c, account);
  });

  app.post('/auth/resend-otp', async (c) => {
    const { userId, purpose } = await body(c);
    const account = accounts.get(text(userId));
    // Only somebody who has just given the right password may have another code sent.
    if (purpose !== 'login_2fa' || !account || !codes.isPending(account.id, 'login_2fa')) {
      throw new Failure(400, 'This sign-in has expired. Please sign in again.');
    }
    sendSignInCode(account);
    return ok(c, { message: 'A new code was sent.' });
  });

  app.post('/auth/guest/login', async (c) => {
    const { phoneNumber, password } = await body(c);
    const found = accounts.withPhone(text(phoneNumber));
    // The phone number of a hotelier or a staff member is treated as if it were unknown, so the
    // reply doesn't give away that it has an account.
    const account = checkPassword(found?.role === 'guest' ? found : undefined, password);
    // This route has no step for entering a code. Letting such accounts through would skip their
    // second factor or the email check.
    if (account.otpEnabled || account.status === 'pending_verification') {
      throw new Failure(403, 'This account needs a code to sign in. Please use the main login screen.');
    }
    return signIn(c, account);
  });

  // Builds and checks an account without storing it; that is left to the route. The role is set to
  // guest whatever the request says, and a route that allows another one has to set it afterwards.
  function newAccount(given: Record<string, unknown>): Account {
    const account: Account = {
      id: world.id(),
      email: text(given.email).toLowerCase(),
      firstName: text(given.firstName),
      lastName: text(given.lastName),
      role: 'guest',
      status: 'active',
      ...(text(given.phoneNumber) && { phoneNumber: text(given.phoneNumber) }),
      isEmailVerified: false,
      phoneVerified: false,
      otpEnabled: false,
      createdAt: world.now().toISOString(),
      metadata: {},
    };
    if (!account.firstName || !account.lastName) throw new Failure(400, 'First and last name are required.');
    // A phone number is optional here but must be well formed when given. The guest form insists
    // on one itself.
    if (account.phoneNumber && !PHONE.test(account.phoneNumber)) {
      throw new Failure(400, 'Enter a valid phone number.');
    }
    return account;
  }

  app.post('/auth/guest/register', async (c) => {
    // Guests register by phone and are active at once, without an email check, so an address sent
    // along is dropped instead of being kept unverified.
    const { email: _, ...given } = await body(c);
    const account = newAccount(given);
    if (!account.phoneNumber) throw new Failure(400, 'Enter a valid phone number.');
    accounts.add(account, String(given.password ?? ''));
    return ok(c, { message: 'Your account is ready. You can sign in now.' }, 201);
  });

  app.post('/auth/register', async (c) => {
    const given = await body(c);
    // Searching the list, instead of taking the given value, turns an unknown input into one of
    // the three roles or undefined.
    const role = SIGNUP_ROLES.find((one) => one === given.role);
    if (!role) throw new Failure(400, 'Choose an account type.');
    // The later properties replace the guest role and the active status that `newAccount` has set.
    const account: Account = { ...newAccount(given), role, status: 'pending_verification' };
    if (!EMAIL.test(account.email)) throw new Failure(400, 'Please provide a valid email address');
    if (text(given.companyName)) account.companyName = text(given.companyName);
    accounts.add(account, String(given.password ?? ''));
    // Sent after the account is stored, so a registration that `add` refuses sends no message.
    sendVerification(account);
    return ok(c, { message: 'Registration successful! Please check your email to verify.' }, 201);
  });

  // Both verification routes end here with the account their code or token led to, or undefined
  // when it led to none. Only a pending account turns active: one that was suspended in the
  // meantime gets its address confirmed but stays suspended.
  function verifyEmail(accountId: string | undefined) {
    const account = accounts.get(accountId ?? '');
    if (!account) throw new Failure(400, 'This code or token is wrong or has expired.');
    codes.drop(account.id, 'email_verification');
    account.isEmailVerified = true;
    if (account.status === 'pending_verification') account.status = 'active';
  }

  app.post('/auth/verify-email-otp', async (c) => {
    const { code } = await body(c);
    // No account is named here, because the person isn't signed in; the code itself has to lead to
    // its owner.
    verifyEmail(codes.useCode(text(code), 'email_verification'));
    return ok(c, { message: 'Email verified.' });
  });

  app.post('/auth/verify-email', async (c) => {
    const { token } = await body(c);
    verifyEmail(codes.ownerOf(text(token), 'email_verification'));
    return ok(c, { message: 'Email verified.' });
  });

  app.post('/auth/forgot-password', async (c) => {
    const { email } = await body(c);
    const account = accounts.withEmail(text(email));
    if (account) {
      const { token } = codes.issue(account.id, 'password_reset');
      world.send({
        to: account.email,
        subject: 'Reset your password',
        text: 'A token to set a new password was sent to you.',
        about: 'password_reset',
        token,
      });
    }
    // The same answer for an unknown address, so that nobody can find out who has an account.
    return ok(c, { message: 'If this address has an account, a reset token is on its way to it.' });
  });

  app.post('/auth/reset-password', async (c) => {
    const { token, newPassword } = await body(c);
    const account = accounts.get(codes.ownerOf(text(token), 'password_reset') ?? '');
    if (!account) throw new Failure(400, 'This reset token is wrong or has expired.');
    // The password goes first: if it is refused, the reset token and the sessions stay as they
    // were and the person can try again. Once it is set, ending all sessions makes each device
    // sign in with the new one.
    accounts.setPassword(account, String(newPassword ?? ''));
    codes.drop(account.id);
    sessions.end(account.id);
    return ok(c, { message: 'Password reset successfully! You can now log in.' });
  });

  app.post('/auth/refresh', (c) => {
    // The access token isn't asked for, since it has usually run out by the time a client comes
    // here. A wrong id or token ends in the 401 that `refresh` throws.
    const session = sessions.refresh(c.req.header('x-user-id') ?? '', c.req.header('x-refresh-token') ?? '');
    return ok(c, tokensOf(session));
  });

  return app;
}
