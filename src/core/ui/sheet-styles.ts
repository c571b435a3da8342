import { StyleSheet } from 'react-native';
import { THEME } from './theme';

export const sheetStyles = StyleSheet.create({
  error: { fontSize: 13, color: THEME.colors.danger, marginTop: 6 },
});
