/*
 * Lays out the start screen that areas share, with the differences passed in as texts, links and a
 * function that describes the user. The user and the logout come from the session, and each link
 * pushes its route onto the stack. The back button is hidden and signing out takes the place of a
 * header action.
 */
import { useRouter, type Href } from 'expo-router';
import { StyleSheet, Text } from 'react-native';
import type { User } from '@/core/domain/user';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/card';
import { ModuleLink } from '@/core/ui/module-link';
import { OpsScreen } from '@/core/ui/ops-screen';
import { opsStyles } from '@/core/ui/ops-styles';
import { THEME } from '@/core/ui/theme';
import { AccountLinks } from './account-links';

export interface AreaLink {
  title: string;
  hint: string;
  href: Href;
}

interface AreaHomeProps {
  title: string;
  subtitle: string;
  /** What the user is to the platform, under their name. */
  standing: (user: User) => string;
  /**
   * Shown in the given order. The title doubles as the React key, so no two links in a list may
   * share one.
   */
  links: AreaLink[];
}

/** The first screen of an area: who is signed in, where they can go, and the way out. */
export function AreaHome({ title, subtitle, standing, links }: AreaHomeProps) {
  const { user, logout } = useAuth();
  const router = useRouter();
  // Without a user there is no name to show and nothing to pass to standing. The return stands
  // below the hooks, which must run in the same order on every render.
  if (!user) return null;

  return (
    <OpsScreen
      title={title}
      subtitle={subtitle}
      showBack={false}
      rightAction={<Button title="Sign Out" variant="outline" size="sm" onPress={logout} />}
    >
      <Card style={styles.user}>
        <Text style={opsStyles.title}>{`${user.firstName} ${user.lastName}`}</Text>
        <Text style={opsStyles.caption}>{standing(user)}</Text>
        {!!user.email && <Text style={opsStyles.caption}>{user.email}</Text>}
      </Card>
      {links.map(({ title, hint, href }) => (
        <ModuleLink key={title} title={title} hint={hint} onPress={() => router.push(href)} />
      ))}
      <AccountLinks />
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  user: { gap: THEME.spacing.xs, marginBottom: THEME.spacing.md },
});
