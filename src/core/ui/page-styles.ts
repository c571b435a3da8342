import { StyleSheet } from 'react-native';
import { THEME } from './theme';

const column = { width: '100%', maxWidth: 640, alignSelf: 'center' } as const;

/** For the pages that guests see; the other areas' screens stand in an `OpsScreen`. */
export const pageStyles = StyleSheet.create({
  screen: { flex: 1 },
  /** Keeps lines readable on a wide screen. */
  column: { ...column, paddingHorizontal: THEME.spacing.md },
  /** The content of a page that scrolls. */
  body: { ...column, gap: 12, padding: THEME.spacing.md, paddingBottom: THEME.spacing.xl },
  /** The small heading over a single fact. */
  factLabel: {
    fontSize: 11,
    fontWeight: '600',
    letterSpacing: 0.4,
    textTransform: 'uppercase',
    color: THEME.colors.textSecondary,
  },
});
