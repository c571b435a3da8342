import { useRouter } from 'expo-router';
import { canOpen } from '@/core/domain/operations/ops-screens';
import { Notice } from '@/core/ui/cards/notice';
import { useOpenProperty } from './ops-provider';

/** In place of the rooms of a hotel that has just begun: the way to them, or whom to ask. */
export function NoRoomNumbers() {
  const router = useRouter();
  const { scope } = useOpenProperty();
  const mayAdd = canOpen(scope, 'rooms');
  return (
    <Notice
      title="No room numbers yet"
      message={`${mayAdd ? 'Add them under Rooms setup' : 'Ask a manager to add them'} before using the front desk.`}
      actionLabel={mayAdd ? 'Rooms setup' : undefined}
      onAction={() => router.navigate('/(ops)/rooms')}
    />
  );
}
