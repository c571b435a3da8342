import { StyleSheet, View } from 'react-native';
import type { User } from '@/core/domain/user';
import { Badge } from '@/core/ui/cards/badge';
import { roleTone, userStatusTone } from './user-rules';

/** What somebody is on the platform, and whether they may use it. */
export function UserBadges({ user: { role, status } }: { user: User }) {
  return (
    <View style={styles.badges}>
      <Badge label={role} variant={roleTone(role)} />
      <Badge label={status} variant={userStatusTone(status)} />
    </View>
  );
}

const styles = StyleSheet.create({ badges: { alignItems: 'flex-end', gap: 4 } });
