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
import {
  authService,
  type Acknowledgement,
  type Credentials,
  type GuestCredentials,
  type GuestRegistration,
  type Registration,
  type SignedInResult,
} from './auth-service';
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
  refreshProfile: () => Promise<void>;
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

    async function restore() {
      try {
        if (!(await authStorage.getAccessToken())) return;
        const profile = await loadProfile();
        if (profile) holdUser(profile);
      } catch {
        // Without a valid session, or without a way to check it, the app starts signed out.
      } finally {
        setIsLoading(false);
      }
    }
    void restore();
  }, [holdUser, settleSession]);

  const value = useMemo<AuthContextValue>(() => {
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
          const result = await authService.login(credentials);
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
          const result = await authService.verifyLoginOtp({ userId: pendingOtpUserId, code });
          return await startSession(result);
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
        return startSession(await authService.guestLogin(body), true);
      },

      logout() {
        // One at a time: a second one could end the session of whoever signs in after the first.
        signOut.current ??= endSession().finally(() => {
          signOut.current = null;
        });
        return signOut.current;
      },

      async refreshProfile() {
        try {
          const profile = await loadProfile();
          if (profile) holdUser(profile);
        } catch {
          // The profile held so far stays.
        }
      },
    };
  }, [user, isLoading, pendingOtpUserId, pendingOtpEmail, holdUser, settleSession]);

  return <AuthContext value={value}>{children}</AuthContext>;
}
