import { StyleSheet } from 'react-native';
import { THEME } from '../theme';

/** Keeps lines readable and buttons in reach on a wide screen. */
export const COLUMN = { width: '100%', maxWidth: 640, alignSelf: 'center' } as const;

/** For the pages that guests see; the other areas' screens stand in an `OpsScreen`. */
export const pageStyles = StyleSheet.create({
  screen: { flex: 1 },
  column: { ...COLUMN, paddingHorizontal: THEME.spacing.md },
  /** The content of a page that scrolls. */
  body: { ...COLUMN, gap: 12, padding: THEME.spacing.md, paddingBottom: THEME.spacing.xl },
  /** The small heading over a single fact. */
  factLabel: {
    fontSize: 11,
    fontWeight: '600',
    letterSpacing: 0.4,
    textTransform: 'uppercase',
    color: THEME.colors.textSecondary,
  },
});
