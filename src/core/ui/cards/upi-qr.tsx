import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { resolveImageUrl } from '@/core/domain/hotels/image-url';
import type { UpiPayInfo } from '@/core/domain/operations/food';
import { safeUpiLink } from '@/core/format/outside-links';
import { QrCode } from '@/core/qr/qr-view';
import { THEME } from '../theme';
import { Notice } from './notice';

export interface UpiQrProps {
  pay: Pick<UpiPayInfo, 'paymentQrUrl' | 'upiLink'>;
  size?: number;
  /** What a screen reader says of the hotel's own picture, and of a code that is drawn here. */
  pictureLabel?: string;
  drawnLabel?: string;
  /** Below a code that is drawn here because the hotel's picture did not load. */
  replacedCaption?: string;
  /** Below a code that is drawn here because the hotel has no picture. */
  drawnCaption?: string;
  /** What to do when there is neither; nothing is said without it. */
  brokenText?: string;
}

/** The hotel's own QR picture or, while there is none to see, one drawn from its payment link. */
export function UpiQr(props: UpiQrProps) {
  const address = resolveImageUrl(props.pay.paymentQrUrl);
  // Another picture has not failed yet.
  return <QrOf key={address} {...props} address={address} />;
}

function QrOf({
  pay,
  address,
  size = 220,
  pictureLabel = 'Hotel UPI QR code',
  drawnLabel = 'UPI QR code with the amount',
  replacedCaption,
  drawnCaption,
  brokenText,
}: UpiQrProps & { address: string | undefined }) {
  const [hasFailed, setHasFailed] = useState(false);
  const link = safeUpiLink(pay.upiLink);

  if (address && !hasFailed) {
    return (
      <Image
        source={address}
        contentFit="contain"
        accessible
        accessibilityLabel={pictureLabel}
        onError={() => setHasFailed(true)}
        style={[styles.picture, { width: size, height: size }]}
      />
    );
  }
  if (link) {
    const caption = address ? replacedCaption : drawnCaption;
    return (
      <View style={styles.drawn}>
        <QrCode value={link} size={size} accessibilityLabel={drawnLabel} />
        {!!caption && <Text style={styles.caption}>{caption}</Text>}
      </View>
    );
  }
  if (!address || !brokenText) return null;
  return (
    <Notice
      tone="warning"
      title="The hotel’s QR didn’t load"
      message={brokenText}
      actionLabel="Try again"
      onAction={() => setHasFailed(false)}
    />
  );
}

const styles = StyleSheet.create({
  picture: { alignSelf: 'center', backgroundColor: '#FFFFFF' },
  drawn: { gap: THEME.spacing.xs },
  caption: { ...THEME.typography.caption, fontSize: 13, lineHeight: 18, textAlign: 'center' },
});
