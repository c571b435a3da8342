import {
  createContext,
  useCallback,
  useContext,
  useEffect,
  useMemo,
  useRef,
  useState,
  type PropsWithChildren,
} from 'react';
import { registerAuthFailureHandler } from '@/core/api/api-client';
import { clearServerData } from '@/core/api/query-client';
import { OtpPurpose, type UserRole } from '@/core/domain/enums';
import type { User } from '@/core/domain/user';
import { unregisterPush } from '@/core/push/push';
import { keptAttempts } from '@/core/write/kept-attempts';
import {
  authService,
  type Acknowledgement,
  type Credentials,
  type GuestCredentials,
  type GuestRegistration,
  type LoginResult,
  type Registration,
  type SignedInResult,
} from './auth-service';
import { sayGoodbye } from './ended-session';
import { authStorage } from './storage';

export type LoginOutcome = { requiresOtp: true; userId: string } | { requiresOtp: false; role: UserRole };

export interface AuthContextValue {
  user: User | null;
  isAuthenticated: boolean;
  /** The stored session is being restored, or a sign-in or sign-out is under way. */
  isLoading: boolean;
  pendingOtpUserId: string | null;
  /** What was typed at the sign-in that waits for its code: an e-mail address, a mobile number or a login ID. */
  pendingOtpEmail: string | null;
  role: UserRole | null;
  login: (credentials: Credentials) => Promise<LoginOutcome>;
  verifyOtp: (code: string) => Promise<User>;
  resendOtp: () => Promise<void>;
  register: (body: Registration) => Promise<Acknowledgement>;
  guestLogin: (body: GuestCredentials) => Promise<User>;
  guestRegister: (body: GuestRegistration) => Promise<unknown>;
  logout: () => Promise<void>;
  /**
   * Sends what ends all sessions of the user (a new password, a deleted account), and signs out here. False when
   * somebody else works on this device by the time the reply comes.
   */
  logoutAfter: (send: () => Promise<unknown>) => Promise<boolean>;
  /** For a sign-in screen that is left: a reply that is still to come signs nobody in. */
  giveUpSignIn: () => void;
  /** Gives the profile as it is now, or nothing when it could not be read. */
  refreshProfile: () => Promise<User | null>;
}

export const AuthContext = createContext<AuthContextValue | null>(null);

export function useAuth(): AuthContextValue {
  const session = useContext(AuthContext);
  if (!session) throw new Error('useAuth must be used within an AuthProvider');
  return session;
}

/** Gives the profile, or nothing when the session it was asked for has ended in the meantime. */
async function loadProfile(): Promise<User | null> {
  const session = authStorage.currentSession();
  const profile = await authService.getProfile();
  return session === authStorage.currentSession() ? profile : null;
}

export function AuthProvider({ children }: PropsWithChildren) {
  const [user, setUser] = useState<User | null>(null);
  const [isLoading, setIsLoading] = useState(true);
  const [pendingOtpUserId, setPendingOtpUserId] = useState<string | null>(null);
  const [pendingOtpEmail, setPendingOtpEmail] = useState<string | null>(null);
  const isSignedIn = useRef(false);
  /** Counts the sign-ins: only the last one may change who works on this device. */
  const attempts = useRef(0);
  /** Counts the readings of the profile. */
  const readings = useRef(0);
  const signOut = useRef<Promise<void>>(null);

  const holdUser = useCallback((next: User | null) => {
    isSignedIn.current = next !== null;
    setUser(next);
  }, []);

  const settleSession = useCallback(
    (next: User | null) => {
      holdUser(next);
      setPendingOtpUserId(null);
      setPendingOtpEmail(null);
    },
    [holdUser],
  );

  useEffect(() => {
    registerAuthFailureHandler(() => {
      // With nobody signed in there is nothing to forget. Going on would interrupt a sign-in that waits for its
      // code, and a screen that needs a user would fetch, fail and end up here again without end.
      if (!isSignedIn.current) return;
      settleSession(null);
      clearServerData();
    });

    const stopWatching = authStorage.restartWhenReplacedElsewhere();

    async function restore() {
      const unfinished = keptAttempts.restore();
      try {
        if (!(await authStorage.getAccessToken())) return;
        const profile = await loadProfile();
        await unfinished;
        if (profile) holdUser(profile);
      } catch {
        // Without a valid session, or without a way to check it, the app starts signed out.
      } finally {
        setIsLoading(false);
      }
    }
    void restore();
    return stopWatching;
  }, [holdUser, settleSession]);

  const value = useMemo<AuthContextValue>(() => {
    /** Only the last sign-in counts. A reply to one that was given up ends the session that it brings. */
    async function signIn<Result extends LoginResult>(ask: () => Promise<Result>): Promise<Result> {
      const attempt = (attempts.current += 1);
      const result = await ask();
      if (attempt === attempts.current) return result;
      if (!result.requiresOtp) sayGoodbye({ ...result, userId: result.user.id });
      throw new Error('This sign-in was given up.');
    }

    async function startSession(
      { user: signedIn, ...tokens }: SignedInResult,
      alwaysClears = false,
    ): Promise<User> {
      const previousUserId = await authStorage.getUserId();
      const replacesUser = previousUserId !== null && previousUserId !== signedIn.id;
      await authStorage.saveAuthData({ ...tokens, userId: signedIn.id });
      // Only now: what is on screen is fetched again at once, and must be fetched for the new user.
      if (replacesUser || alwaysClears) clearServerData();
      settleSession(signedIn);
      return signedIn;
    }

    async function endSession(): Promise<void> {
      setIsLoading(true);
      await authService.logout(unregisterPush);
      settleSession(null);
      clearServerData();
      setIsLoading(false);
    }

    function logout(): Promise<void> {
      // One at a time: a second one could end the session of whoever signs in after the first.
      signOut.current ??= endSession().finally(() => {
        signOut.current = null;
      });
      return signOut.current;
    }

    return {
      user,
      isAuthenticated: user !== null,
      isLoading,
      pendingOtpUserId,
      pendingOtpEmail,
      role: user?.role ?? null,

      async login(credentials) {
        setIsLoading(true);
        try {
          const result = await signIn(() => authService.login(credentials));
          if (result.requiresOtp) {
            setPendingOtpUserId(result.user.id);
            setPendingOtpEmail(credentials.email);
            return { requiresOtp: true, userId: result.user.id };
          }
          const signedIn = await startSession(result);
          return { requiresOtp: false, role: signedIn.role };
        } finally {
          setIsLoading(false);
        }
      },

      async verifyOtp(code) {
        if (!pendingOtpUserId) throw new Error('No pending OTP verification session found.');
        setIsLoading(true);
        try {
          const body = { userId: pendingOtpUserId, code };
          return await startSession(await signIn(() => authService.verifyLoginOtp(body)));
        } finally {
          setIsLoading(false);
        }
      },

      async resendOtp() {
        if (!pendingOtpUserId) throw new Error('No pending user session to resend OTP.');
        await authService.resendOtp({
          userId: pendingOtpUserId,
          purpose: OtpPurpose.LOGIN_2FA,
          email: pendingOtpEmail || undefined,
        });
      },

      register: authService.register,
      guestRegister: authService.guestRegister,

      async guestLogin(body) {
        return startSession(await signIn(() => authService.guestLogin(body)), true);
      },

      logout,

      async logoutAfter(send) {
        const attempt = attempts.current;
        try {
          await send();
        } catch (failure) {
          if (attempt === attempts.current) throw failure;
        }
        if (attempt !== attempts.current) return false;
        await logout();
        return true;
      },

      giveUpSignIn() {
        attempts.current += 1;
        setIsLoading(false);
      },

      async refreshProfile() {
        const reading = (readings.current += 1);
        try {
          const profile = await loadProfile();
          // An older answer can come after a newer one.
          if (profile && reading === readings.current) holdUser(profile);
          return profile;
        } catch {
          // The profile held so far stays.
          return null;
        }
      },
    };
  }, [user, isLoading, pendingOtpUserId, pendingOtpEmail, holdUser, settleSession]);

  return <AuthContext value={value}>{children}</AuthContext>;
}
