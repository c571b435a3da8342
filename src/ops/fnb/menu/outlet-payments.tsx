import { StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import type { Question } from '@/core/device/ask';
import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import { dayAndTime } from '@/core/format/display';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { usePhotoPicker } from '@/core/photos/photo-picker';
import { QrCode } from '@/core/qr/qr-view';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Section } from '@/core/ui/cards/section';
import { UpiQr } from '@/core/ui/cards/upi-qr';
import { Hint } from '@/core/ui/fields/hint';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { Outlet } from '../../core/records/menu';
import { buildOutletUpi, outletTakesUpi } from '../money/outlet-upi-rules';
import { upiLink } from '../money/settlement-rules';
import { useRefreshFnb } from '../use-refresh-fnb';
import { photoUpload } from './dish-rules';

const tellChange = (title: string, takesUpi = true) =>
  showAlert(
    title,
    `${takesUpi ? 'Guests and the POS use the new details from now on.' : NO_UPI_LEFT} The change is in the audit log.`,
  );

const entriesOf = ({ upiId, upiPayeeName }: Outlet) => ({
  upiId: upiId ?? '',
  upiPayeeName: upiPayeeName ?? '',
});

interface OutletPaymentsProps {
  outlets: Reading<Outlet[]>;
  outlet: Outlet;
}

/** The account that guests pay an outlet's bills into: as a picture from the bank, as a UPI ID, or both. */
export function OutletPayments({ outlets, outlet }: OutletPaymentsProps) {
  const { propertyId } = useOpenProperty();
  const refresh = useRefreshFnb();
  const storedIn = (list: Outlet[]) => list.find(({ id }) => id === outlet.id) ?? outlet;

  const form = useRecordForm(
    outlets,
    outlets.data ?? [],
    (list) => entriesOf(storedIn(list)),
    ({ upiId, upiPayeeName }) => buildOutletUpi(upiId, upiPayeeName),
    {
      failed: 'Not saved',
      refresh,
      objection: accountObjection,
      onDone: () =>
        tellChange('UPI details saved', outletTakesUpi({ ...outlet, upiId: form.entries.upiId.trim() })),
    },
  );
  const { entries } = form;

  /** Another account is named together with the one that it replaces: no other may be replaced unseen. */
  function accountObjection(latest: Outlet[]): string | null {
    const { upiId } = storedIn(latest);
    if (form.edited.upiId === undefined || upiId === outlet.upiId) return null;
    return `Nothing was saved: a colleague has just changed the UPI ID to ${upiId ?? 'none'}.`;
  }

  const picture = useRecordWrites(outlets, refresh)(outlet.id);
  useStayWhile(picture.isSending);
  const { pick, picking } = usePhotoPicker(photoUpload, { title: 'QR image', quality: 1 });
  const isPictureBusy = picture.isBusy || picking;

  const save = () =>
    form.send(
      (body) => opsService.setOutletUpi(propertyId, outlet.id, body),
      ({ upiId }) => (upiId === (outlet.upiId ?? null) ? null : accountQuestion(outlet, upiId)),
    );

  async function replaceQr() {
    const photo = await pick();
    if (!photo) return;
    const file = { ...photo, name: photo.name.replace('dish', 'payment-qr') };
    picture.run(() => opsService.uploadPaymentQr(propertyId, outlet.id, file), {
      failed: 'Not saved',
      question: {
        title: 'Use this QR for payments?',
        message: `Guests at ${outlet.name} will pay to the account behind this QR. Check it is the hotel’s own account.`,
        confirmLabel: 'Use it',
      },
      onDone: () => tellChange('Payment QR updated'),
    });
  }
  const removeQr = () =>
    picture.run(() => opsService.removePaymentQr(propertyId, outlet.id), {
      failed: 'Not saved',
      question: {
        title: 'Remove the QR?',
        message: outlet.upiId ? 'Guests will pay with the UPI ID instead.' : NO_UPI_LEFT,
        confirmLabel: 'Remove',
        cancelLabel: 'Keep',
        destructive: true,
      },
      isDone: (list) => !storedIn(list).paymentQrUrl,
      onDone: () => tellChange('Payment QR removed', !!outlet.upiId),
    });

  const typedId = entries.upiId.trim();
  const changed = outlet.paymentDetailsUpdatedAt;
  return (
    <>
      <Notice
        tone="info"
        title="Money goes straight to the hotel"
        message="Guests pay this QR or UPI ID directly; the app never confirms a payment. Staff approve each guest payment after finding it in the hotel’s bank or UPI app."
      />
      <Section title="QR image">
        <View style={opsStyles.card}>
          {outlet.paymentQrUrl ? (
            <UpiQr
              pay={outlet}
              size={200}
              pictureLabel="Current payment QR"
              brokenText="If it doesn’t load for guests either, they can’t pay with it. Upload it again."
            />
          ) : (
            <Text style={styles.none}>No QR uploaded.</Text>
          )}
          <View style={opsStyles.actions}>
            <Button
              title={outlet.paymentQrUrl ? 'Replace QR' : 'Upload QR'}
              variant="secondary"
              size="sm"
              loading={isPictureBusy}
              disabled={form.isLocked}
              onPress={() => void replaceQr()}
            />
            {outlet.paymentQrUrl && (
              <Button
                title="Remove QR"
                variant="secondary"
                size="sm"
                disabled={form.isLocked || isPictureBusy}
                onPress={removeQr}
              />
            )}
          </View>
          <Text style={styles.hint}>
            Use the QR from the hotel’s bank or UPI merchant app. The old image is kept for disputes.
          </Text>
          <WriteNotice write={picture} />
        </View>
      </Section>

      <Section title="UPI ID">
        <View style={opsStyles.card}>
          <TextField
            label="UPI ID"
            placeholder="hotelname@okhdfcbank"
            autoCapitalize="none"
            autoCorrect={false}
            maxLength={320}
            {...form.text('upiId')}
          />
          <Hint>With a UPI ID the guest app can open their UPI app with the exact amount filled in.</Hint>
          <TextField
            label="Payee name"
            placeholder={outlet.name}
            autoCapitalize="words"
            maxLength={100}
            {...form.text('upiPayeeName')}
          />
          {typedId !== '' && !outlet.paymentQrUrl && (
            <View style={styles.preview}>
              <QrCode
                value={upiLink(typedId, entries.upiPayeeName.trim() || outlet.name || 'Hotel', 1, 'Test')}
                size={160}
                accessibilityLabel="Preview of the UPI QR guests will see"
              />
              <Text style={styles.caption}>Preview (₹1). Guests see their bill amount.</Text>
            </View>
          )}
          <SubmitButton form={form} title="Save UPI details" disabled={isPictureBusy} onPress={save} />
        </View>
      </Section>
      {changed && <Text style={styles.caption}>{`Last changed ${dayAndTime(changed)}`}</Text>}
    </>
  );
}

const NO_UPI_LEFT = 'Guests won’t be able to pay this outlet by UPI in the app until you add a QR or UPI ID.';

/** Money that has gone to a wrong account doesn't come back. */
function accountQuestion({ name, upiId: old, paymentQrUrl }: Outlet, upiId: string | null): Question {
  if (upiId) {
    const picture = paymentQrUrl
      ? ' The QR image stays as it is: whoever scans it pays to its own account, so replace it too if that has changed.'
      : '';
    return {
      title: 'Use this UPI ID for payments?',
      message: `Guests at ${name} will pay to ${upiId}${old ? ` instead of ${old}` : ''}. Check it is the hotel’s own account.${picture}`,
      confirmLabel: 'Use it',
    };
  }
  return {
    title: 'Remove the UPI ID?',
    message: paymentQrUrl ? 'Guests will pay with the QR image instead.' : NO_UPI_LEFT,
    confirmLabel: 'Remove',
    cancelLabel: 'Keep',
    destructive: true,
  };
}

const styles = StyleSheet.create({
  none: { ...opsStyles.line, marginTop: 0 },
  hint: { ...opsStyles.caption, marginTop: 10 },
  preview: { gap: 6, marginBottom: THEME.spacing.md },
  caption: { ...opsStyles.caption, textAlign: 'center' },
});
