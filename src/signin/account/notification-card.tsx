/*
 * Draws one notification as a card with its title, category, text, age and channel. The parent
 * decides through expanded whether the card is open, and both the head and the body report a press
 * through the same onPress. The category, the read state and the text come from the account rules,
 * so the card itself only chooses how much of them to show.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { InboxNotification } from '@/core/domain/notifications-service';
import { Pill } from '@/core/ui/cards/pill';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { hidesBody, isRead, notificationCategory, plainText, timeAgo } from './account-rules';

const CHANNELS = { email: ' · email', sms: ' · SMS' };

interface NotificationCardProps {
  notification: InboxNotification;
  expanded: boolean;
  onPress: () => void;
}

export function NotificationCard({ notification, expanded, onPress }: NotificationCardProps) {
  const { label, tone } = notificationCategory(notification);
  const unread = !isRead(notification);
  // Without a subject the category label stands in, so the button still has a name to be read out.
  const title = notification.subject || label;
  // This check comes before the text is made, so the body of an otp or password_reset message
  // stays hidden even in an open card. Other bodies are cut at 140 characters, or at 2000 when
  // open.
  const text = hidesBody(notification)
    ? 'Security message. The code is only shown in the email or SMS.'
    : plainText(notification.body, expanded ? 2000 : 140);
  // A missing type, or one without an entry in CHANNELS, adds nothing after the age.
  const channel = notification.type ? (CHANNELS[notification.type] ?? '') : '';

  return (
    <View style={[opsStyles.card, styles.card]}>
      {unread && <View style={styles.bar} />}
      <Pressable
        role="button"
        aria-label={unread ? `Unread. ${title}` : title}
        aria-expanded={expanded}
        onPress={onPress}
        style={styles.head}
      >
        <Text numberOfLines={expanded ? undefined : 2} style={[styles.title, unread && styles.unreadTitle]}>
          {title}
        </Text>
        <Pill text={label} tone={tone} />
      </Pressable>
      {/* A part of its own: the name of the button above would keep a screen reader from the message. */}
      <Pressable accessible={false} tabIndex={-1} onPress={onPress} style={styles.body}>
        {!!text && <Text style={styles.text}>{text}</Text>}
        <Text style={styles.caption}>
          {timeAgo(notification.createdAt)}
          {channel}
        </Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { padding: 0, overflow: 'hidden' },
  bar: {
    position: 'absolute',
    left: 0,
    top: 0,
    bottom: 0,
    width: 4,
    backgroundColor: THEME.colors.primary,
  },
  head: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: THEME.spacing.sm,
    minHeight: 44,
    paddingTop: THEME.spacing.md,
    paddingBottom: THEME.spacing.sm,
    paddingHorizontal: THEME.spacing.md,
  },
  title: { flex: 1, fontSize: 15, lineHeight: 21, fontWeight: '500', color: THEME.colors.text },
  unreadTitle: { fontWeight: '700' },
  body: { paddingBottom: THEME.spacing.md, paddingHorizontal: THEME.spacing.md },
  text: { ...THEME.typography.body, marginBottom: THEME.spacing.sm },
  caption: THEME.typography.caption,
});
