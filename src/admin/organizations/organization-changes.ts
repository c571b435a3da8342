import type { Question } from '@/core/device/ask';
import type { Organization, OrganizationStatus } from './organization';

/** What is wrong with a new name. */
export function renameError(name: string, currentName: string): string | null {
  const wanted = name.trim();
  if (wanted.length < 2) return 'Use at least 2 characters.';
  if (wanted.length > 255) return 'Use at most 255 characters.';
  return wanted === currentName ? 'That is already the name.' : null;
}

interface StatusToggle extends Pick<Question, 'title' | 'message'> {
  next: OrganizationStatus;
  label: string;
}

/** Whatever is not active counts as suspended. */
export function statusToggle({ name, status }: Pick<Organization, 'name' | 'status'>): StatusToggle {
  return status === 'active'
    ? {
        next: 'suspended',
        label: 'Suspend',
        title: `Suspend ${name}?`,
        message:
          'Its owner and staff lose access to Operations at once, and its hotels disappear from their property list. Platform admins keep access. Bookings on the booking site are not affected. You can reactivate it any time.',
      }
    : {
        next: 'active',
        label: 'Reactivate',
        title: `Reactivate ${name}?`,
        message: 'Its owner and staff get Operations access back.',
      };
}
