import { StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import type { UpiPayInfo } from '@/core/domain/operations/food';
import { safeUpiLink } from '@/core/format/outside-links';
import { UpiQr, type UpiQrProps } from '@/core/ui/cards/upi-qr';
import { THEME } from '@/core/ui/theme';
import { payeeText, UpiAppButton } from '../../upi-payment';

interface HowToPayProps extends Omit<UpiQrProps, 'pay'> {
  pay: Pick<UpiPayInfo, 'payeeName' | 'upiId' | 'paymentQrUrl' | 'upiLink'>;
  /** With its currency. */
  amount: string;
  /** Where else to go, on a phone without a UPI app. */
  otherWay: string;
  lastStep: string;
}

/** What to pay, to whom and how, for a guest about to leave for their UPI app. */
export function HowToPay({ pay, amount, otherWay, lastStep, ...qr }: HowToPayProps) {
  const way = safeUpiLink(pay.upiLink) ? 'with the button above or' : 'by';
  return (
    <>
      <View accessible>
        <Text style={styles.amount}>{amount}</Text>
        <Text style={styles.payee}>{`to ${payeeText(pay)}`}</Text>
      </View>
      <UpiQr pay={pay} {...qr} />
      <UpiAppButton
        link={pay.upiLink}
        onMissing={() =>
          showAlert(
            'UPI',
            `No UPI app was found on this phone. Scan the QR from another phone or ${otherWay}.`,
          )
        }
      />
      <View style={styles.steps}>
        <Text style={styles.step}>{`1. Pay exactly ${amount} ${way} scanning the QR.`}</Text>
        <Text style={styles.step}>2. Copy the UTR / transaction ID from your UPI app.</Text>
        <Text style={styles.step}>{`3. ${lastStep}`}</Text>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  amount: {
    fontSize: 36,
    lineHeight: 46,
    fontWeight: '700',
    textAlign: 'center',
    fontVariant: ['tabular-nums'],
    color: THEME.colors.text,
  },
  payee: { fontSize: 15, lineHeight: 21, textAlign: 'center', color: THEME.colors.textSecondary },
  steps: { gap: 4 },
  step: { fontSize: 15, lineHeight: 22, color: THEME.colors.text },
});
