import { useRouter } from 'expo-router';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { canOpen } from '@/core/domain/operations/ops-screens';
import { Notice } from '@/core/ui/cards/notice';
import { useOpenProperty } from './ops-provider';

// What a hotel lacks that has just begun: the way to it, or whom to ask.

export function NoRoomNumbers() {
  const router = useRouter();
  const mayAdd = canOpen(useOpenProperty().scope, 'rooms');
  return (
    <Notice
      title="No room numbers yet"
      message={
        mayAdd ? 'Add them under Rooms setup before using the front desk.' : 'Ask a manager to add them.'
      }
      actionLabel={mayAdd ? 'Rooms setup' : undefined}
      onAction={() => router.navigate('/(ops)/rooms')}
    />
  );
}

export function NoOutlet() {
  const router = useRouter();
  const mayAdd = useOpenProperty().can(PERMS.FNB_MENU_MANAGE);
  return (
    <Notice
      title="No active outlet"
      message={
        mayAdd
          ? 'Create an outlet and its menu under Menu first.'
          : 'Ask a manager to set up an outlet and its menu.'
      }
      actionLabel={mayAdd ? 'Menu' : undefined}
      onAction={() => router.navigate('/(ops)/menu')}
    />
  );
}
