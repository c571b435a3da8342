import { api } from '@/core/api/api-client';
import { pathSegment } from '@/core/api/path-segment';
import { listOf, recordOf } from '@/core/api/replies';
import type { OtpPurpose, UserRole } from '@/core/domain/enums';
import { userGaps, userSessionGaps, type User, type UserSession } from '@/core/domain/user';
import { sayGoodbye, type LastRequest } from './ended-session';
import { authStorage } from './storage';

export interface SignedInResult {
  requiresOtp?: false;
  user: User;
  accessToken: string;
  refreshToken: string;
  sessionId?: string | null;
}

export type LoginResult = SignedInResult | { requiresOtp: true; user: Pick<User, 'id'> };

export interface Credentials {
  /** An e-mail address, a mobile number or a staff login ID. */
  email: string;
  password: string;
}

export interface GuestCredentials {
  phoneNumber: string;
  password: string;
}

export interface GuestRegistration extends GuestCredentials {
  firstName: string;
  lastName: string;
}

export interface Registration {
  firstName: string;
  lastName: string;
  email: string;
  password: string;
  phoneNumber?: string;
  role: UserRole;
  companyName?: string;
}

/** What the server tells the user about a request that it accepted. */
export type Acknowledgement = { message?: string } | null | undefined;

/** Without a user it is no sign-in. */
const signedIn = (reply: SignedInResult): SignedInResult => ({
  ...reply,
  user: recordOf(reply?.user, userGaps),
});

const NO_SESSION_ID = 'This device has no session id; sign in again first.';

export const authService = {
  async login(credentials: Credentials): Promise<LoginResult> {
    const { data } = await api.post<LoginResult>('/auth/login', credentials);
    return data?.requiresOtp ? data : signedIn(data);
  },

  async guestRegister(body: GuestRegistration): Promise<unknown> {
    return (await api.post<unknown>('/auth/guest/register', body)).data;
  },

  async guestLogin(body: GuestCredentials): Promise<SignedInResult> {
    return signedIn((await api.post<SignedInResult>('/auth/guest/login', body)).data);
  },

  async verifyLoginOtp(body: { userId: string; code: string }): Promise<SignedInResult> {
    return signedIn((await api.post<SignedInResult>('/auth/login/verify-otp', body)).data);
  },

  async register(body: Registration): Promise<Acknowledgement> {
    return (await api.post<Acknowledgement>('/auth/register', body)).data;
  },

  async resendOtp(body: { userId: string; purpose: OtpPurpose; email?: string }): Promise<unknown> {
    return (await api.post<unknown>('/auth/resend-otp', body)).data;
  },

  async getProfile(): Promise<User> {
    return recordOf((await api.get<User>('/auth/me')).data, userGaps);
  },

  async getSessions(): Promise<UserSession[]> {
    return listOf((await api.get<UserSession[]>('/auth/sessions')).data, userSessionGaps);
  },

  async revokeSession(id: string): Promise<unknown> {
    return (await api.delete<unknown>(`/auth/sessions/${pathSegment(id)}`)).data;
  },

  /** `revoked` counts the devices signed out. */
  async revokeOtherSessions(): Promise<{ revoked?: number | null } | null> {
    const sessionId = await authStorage.getSessionId();
    if (!sessionId) throw new Error(NO_SESSION_ID);
    return (
      await api.delete<{ revoked?: number | null } | null>('/auth/sessions', {
        headers: { 'x-session-id': sessionId },
      })
    ).data;
  },

  async updateProfile(userId: string, fields: object): Promise<unknown> {
    return (await api.put<unknown>(`/users/${pathSegment(userId)}`, fields)).data;
  },

  async toggleOtp(enable: boolean): Promise<Acknowledgement> {
    return (await api.patch<Acknowledgement>('/auth/toggle-otp', { enable })).data;
  },

  /** Ends the session on this device at once, and never fails: telling the server can take minutes on a bad line. */
  async logout(lastRequest?: LastRequest): Promise<void> {
    const session = await authStorage.takeAuthData();
    if (session) sayGoodbye(session, lastRequest);
  },

  async deleteAccount(password: string, reason?: string): Promise<unknown> {
    return (await api.post<unknown>('/auth/account/delete', { password, reason: reason || undefined })).data;
  },

  async changePassword(currentPassword: string, newPassword: string): Promise<unknown> {
    return (await api.post<unknown>('/auth/change-password', { currentPassword, newPassword })).data;
  },

  async forgotPassword(body: { email: string }): Promise<Acknowledgement> {
    return (await api.post<Acknowledgement>('/auth/forgot-password', body)).data;
  },

  async resetPassword(body: { token: string; newPassword: string }): Promise<Acknowledgement> {
    return (await api.post<Acknowledgement>('/auth/reset-password', body)).data;
  },

  async verifyEmailOtp(body: { code: string }): Promise<unknown> {
    return (await api.post<unknown>('/auth/verify-email-otp', body)).data;
  },

  async verifyEmail(body: { token: string }): Promise<unknown> {
    return (await api.post<unknown>('/auth/verify-email', body)).data;
  },
};
