import { StyleSheet } from 'react-native';
import { money } from '@/core/format/display';
import { Notice } from '@/core/ui/cards/notice';
import { ProtectedImage } from '@/core/ui/cards/protected-image';
import { Sheet } from '@/core/ui/screen/sheet';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { UpiClaim } from '../../core/records/till';

export function ProofSheet({ claim, onClose }: { claim: UpiClaim; onClose: () => void }) {
  const { propertyId } = useOpenProperty();
  return (
    <Sheet
      visible
      hasCross
      title="Guest’s screenshot"
      subtitle={`UTR ${claim.utr} · ${money(claim.amount)}`}
      onClose={onClose}
    >
      <Notice
        tone="warning"
        title="Not proof of payment"
        message="Screenshots can be edited. Approve only after you find the credit in the hotel’s account."
      />
      <ProtectedImage
        address={opsService.upiProofUrl(propertyId, claim.id)}
        label="Payment screenshot sent by the guest"
        contentFit="contain"
        style={styles.picture}
        fallback={(retry) => (
          <Notice
            tone="danger"
            title="Could not load the screenshot"
            message="Your session may have expired or the connection dropped."
            actionLabel="Try again"
            onAction={retry}
          />
        )}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({ picture: { width: '100%', height: 420 } });
