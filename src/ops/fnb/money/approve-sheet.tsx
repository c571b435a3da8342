import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { money } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Row } from '@/core/ui/cards/row';
import { Toggle } from '@/core/ui/fields/toggle';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Sheet } from '@/core/ui/screen/sheet';
import type { UpiClaim } from '../../core/records/till';

interface ApproveSheetProps {
  claim: UpiClaim;
  /** Why it must not be approved, should that have come up while the sheet was open. */
  problem: string | null;
  isSending: boolean;
  onApprove: () => void;
  onClose: () => void;
}

export function ApproveSheet({ claim, problem, isSending, onApprove, onClose }: ApproveSheetProps) {
  const [isFound, setIsFound] = useState(false);
  const { utr, order } = claim;
  const amount = money(claim.amount);
  return (
    <Sheet
      visible
      title={`Approve ${amount}`}
      subtitle={`UTR ${utr}`}
      onClose={onClose}
      footer={
        <Row>
          <Button
            title="Back"
            variant="secondary"
            disabled={isSending}
            onPress={onClose}
            style={styles.button}
          />
          <Button
            title="Approve"
            variant="accent"
            loading={isSending}
            disabled={!isFound || !!problem}
            onPress={onApprove}
            style={styles.button}
          />
        </Row>
      }
    >
      {problem && <Notice tone="danger" title="Don’t approve" message={problem} />}
      <Text style={[opsStyles.line, styles.text]}>
        {`Approving marks order ${order ? `${order.orderNumber} ` : ''}as paid by UPI and books the payment on the guest’s bill. It can’t be undone here; a mistake needs a refund on the folio.`}
      </Text>
      <Toggle
        label={`I found a credit of ${amount} with UTR ${utr} in the hotel’s bank or UPI app.`}
        spokenLabel="I found this credit"
        value={isFound}
        onChange={setIsFound}
        disabled={isSending}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  button: { flex: 1 },
  text: { marginTop: 0, marginBottom: 12 },
});
