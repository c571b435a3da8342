import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '@/core/ui/button';
import { THEME } from '@/core/ui/theme';

/** Closes the form of a sign-in screen. */
export function SubmitButton(props: ComponentProps<typeof Button>) {
  return <Button {...props} style={styles.button} textStyle={styles.title} />;
}

const styles = StyleSheet.create({
  button: { minHeight: 52, marginTop: THEME.spacing.sm },
  title: THEME.typography.button,
});
