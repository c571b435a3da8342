import { UserRole, UserStatus } from '@/core/domain/enums';
import type { User } from '@/core/domain/user';
import type { Decision } from '../decisions';

export type RoleTab = UserRole | 'all';

export const ROLE_TABS: { value: RoleTab; label: string }[] = [
  { value: 'all', label: 'ALL' },
  { value: UserRole.TRAVEL_AGENT, label: 'AGENTS' },
  { value: UserRole.HOTELIER, label: 'HOTELIERS' },
  { value: UserRole.GUEST, label: 'GUESTS' },
  { value: UserRole.SUPER_ADMIN, label: 'ADMINS' },
];

const ROLE_TONES = new Map<UserRole, string>([
  [UserRole.SUPER_ADMIN, 'danger'],
  [UserRole.HOTELIER, 'gold'],
  [UserRole.TRAVEL_AGENT, 'info'],
]);
export const roleTone = (role: UserRole) => ROLE_TONES.get(role) ?? 'neutral';

const STATUS_TONES = new Map<UserStatus, string>([
  [UserStatus.ACTIVE, 'success'],
  [UserStatus.SUSPENDED, 'danger'],
  [UserStatus.PENDING_VERIFICATION, 'warning'],
]);
export const userStatusTone = (status: UserStatus) => STATUS_TONES.get(status) ?? 'neutral';

/** `isPhoneVerified` counts only where `phoneVerified` says nothing. */
export const hasVerifiedPhone = ({ phoneVerified, isPhoneVerified }: User) =>
  phoneVerified ?? isPhoneVerified ?? false;

interface StatusChange extends Decision {
  status: UserStatus;
}

const STATUS_CHANGES: StatusChange[] = [
  { status: UserStatus.ACTIVE, title: 'Activate Account', look: 'approve' },
  { status: UserStatus.SUSPENDED, title: 'Suspend User Access', look: 'danger' },
  { status: UserStatus.PENDING_VERIFICATION, title: 'Set to Pending Verification', look: 'quiet' },
];

export const statusChanges = (user: User) => STATUS_CHANGES.filter(({ status }) => status !== user.status);
