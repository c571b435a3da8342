import { useMemo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { THEME } from '@/core/ui/theme';
import { encodeQr, qrRuns } from './qr-code';

/** The light border, in modules, that readers need on every side. */
const QUIET_ZONE = 4;

interface QrCodeProps {
  value: string;
  /** The wanted width in points. A symbol too large for it grows beyond, so that cameras can still read it. */
  size?: number;
  accessibilityLabel?: string;
  fallbackText?: string;
}

interface Drawing {
  modules: number;
  path: string;
}

function drawingOf(value: string): Drawing | null {
  try {
    const symbol = encodeQr(value);
    const rectangles = qrRuns(symbol).flatMap((runs, row) =>
      runs.map(([start, length]) => `M${start} ${row}h${length}v1h-${length}z`),
    );
    return { modules: symbol.size, path: rectangles.join('') };
  } catch {
    return null;
  }
}

export function QrCode({
  value,
  size = 220,
  accessibilityLabel = 'QR code',
  fallbackText = 'This QR code could not be drawn.',
}: QrCodeProps) {
  const drawing = useMemo(() => drawingOf(value), [value]);

  if (!drawing) {
    return (
      <View accessible role="alert" aria-live="assertive" style={styles.fallback}>
        <Text style={styles.fallbackText}>{fallbackText}</Text>
      </View>
    );
  }

  const { modules, path } = drawing;
  const module = Math.max(2, Math.floor(size / (modules + 2 * QUIET_ZONE)));
  const side = module * modules;
  return (
    <View
      accessible
      role="img"
      aria-label={accessibilityLabel}
      style={[styles.symbol, { padding: module * QUIET_ZONE, width: side + 2 * module * QUIET_ZONE }]}
    >
      <Svg width={side} height={side} viewBox={`0 0 ${modules} ${modules}`}>
        <Path d={path} fill="#000000" />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  symbol: { alignSelf: 'center', backgroundColor: '#FFFFFF' },
  fallback: {
    alignSelf: 'center',
    padding: THEME.spacing.md,
    backgroundColor: THEME.colors.dangerBg,
    borderColor: '#FECACA',
    borderWidth: 1,
    borderRadius: THEME.borderRadius.md,
  },
  fallbackText: { ...THEME.typography.body, color: '#B91C1C', fontWeight: '700', textAlign: 'center' },
});
