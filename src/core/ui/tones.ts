import { THEME } from './theme';

const { colors } = THEME;

export type Tone = 'neutral' | 'success' | 'warning' | 'danger' | 'info' | 'accent';

export const TONE_COLORS: Record<Tone, { background: string; border: string; text: string }> = {
  neutral: { background: colors.surfaceSubtle, border: colors.border, text: colors.textSecondary },
  success: { background: colors.successBg, border: '#A7F3D0', text: '#047857' },
  warning: { background: colors.warningBg, border: '#FDE68A', text: '#B45309' },
  danger: { background: colors.dangerBg, border: '#FECACA', text: '#B91C1C' },
  info: { background: colors.infoBg, border: '#BFDBFE', text: '#1D4ED8' },
  accent: { background: '#F0FDFA', border: '#99F6E4', text: colors.accentHover },
};
