import { useRouter, type Href } from 'expo-router';
import { Pressable, StyleSheet, Text } from 'react-native';
import { THEME } from '../theme';

/** At the right end of a section that shows only the first of many. */
export function MoreLink({ title, href }: { title: string; href: Href }) {
  const router = useRouter();
  return (
    <Pressable role="link" onPress={() => router.navigate(href)} style={styles.link}>
      <Text style={styles.text}>{title}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { minHeight: 48, justifyContent: 'center' },
  text: { fontSize: 13, fontWeight: '600', color: THEME.colors.accentHover },
});
