import type { Gaps } from '../api/replies';
import type { UserRole, UserStatus } from './enums';

export interface User {
  id: string;
  /** Empty for guests who signed up with a mobile number. */
  email: string;
  firstName: string;
  lastName: string;
  role: UserRole;
  status: UserStatus;
  phoneNumber: string;
  /** Some replies name the mobile number so; `phoneNumber` goes first. */
  phone: string;
  companyName: string;
  isEmailVerified?: boolean | null;
  phoneVerified?: boolean | null;
  /** Some replies name it so; `phoneVerified` goes first. */
  isPhoneVerified?: boolean | null;
  otpEnabled?: boolean | null;
  createdAt?: string | null;
  /** Extras of the role, such as an agent's agency details. */
  metadata: Record<string, unknown>;
}

export const userGaps: Gaps<User> = {
  email: '',
  firstName: '',
  lastName: '',
  phoneNumber: '',
  phone: '',
  companyName: '',
  metadata: {},
};

export interface UserSession {
  id: string;
  deviceName: string;
  browser: string;
  os: string;
  deviceType: string;
  city: string;
  country: string;
  ipAddress: string;
  lastActiveAt?: string | null;
}

export const userSessionGaps: Gaps<UserSession> = {
  deviceName: '',
  browser: '',
  os: '',
  deviceType: '',
  city: '',
  country: '',
  ipAddress: '',
};
