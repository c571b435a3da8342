import type { UserRole, UserStatus } from './enums';

export interface User {
  id: string;
  /** Guests who signed up with a mobile number may have none. */
  email?: string | null;
  firstName: string;
  lastName: string;
  role: UserRole;
  status: UserStatus;
  phoneNumber?: string | null;
  /** Some replies name the mobile number so; `phoneNumber` goes first. */
  phone?: string | null;
  companyName?: string | null;
  isEmailVerified?: boolean;
  phoneVerified?: boolean;
  /** Some replies name it so; `phoneVerified` goes first. */
  isPhoneVerified?: boolean;
  otpEnabled?: boolean;
  createdAt?: string;
  /** Extras of the role, such as an agent's agency details. */
  metadata?: Record<string, unknown> | null;
}

export interface UserSession {
  id: string;
  deviceName?: string | null;
  browser?: string | null;
  os?: string | null;
  deviceType?: string | null;
  city?: string | null;
  country?: string | null;
  ipAddress?: string | null;
  lastActiveAt?: string | null;
}
