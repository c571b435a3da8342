import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import { usePhotoPicker } from '@/core/photos/photo-picker';
import type { PickedImage } from '@/core/photos/photo-rules';
import { Button } from '@/core/ui/button';
import { THEME } from '@/core/ui/theme';
import { proofFile } from '../../upi-claim-rules';

/** A screenshot of the payment, which helps staff to find it. */
export function useProof(onPick: (proof: PickedImage) => void) {
  const { pick, picking } = usePhotoPicker(proofFile, { title: 'Screenshot', quality: 0.7 });
  return {
    isPicking: picking,
    async pick() {
      const proof = await pick();
      if (proof) onPick(proof);
    },
  };
}

interface ProofPickerProps {
  proof: PickedImage | null;
  picker: ReturnType<typeof useProof>;
  disabled: boolean;
  onRemove: () => void;
}

export function ProofPicker({ proof, picker, disabled, onRemove }: ProofPickerProps) {
  return (
    <View style={styles.row}>
      {proof && (
        <Image
          source={proof.uri}
          contentFit="cover"
          accessible
          accessibilityLabel="Payment screenshot"
          style={styles.preview}
        />
      )}
      <Button
        title={proof ? 'Change screenshot' : 'Add screenshot (optional)'}
        variant="secondary"
        size="sm"
        loading={picker.isPicking}
        disabled={disabled}
        onPress={() => void picker.pick()}
      />
      {proof && (
        <Button title="Remove" variant="secondary" size="sm" disabled={disabled} onPress={onRemove} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  preview: {
    width: 48,
    height: 72,
    borderRadius: THEME.borderRadius.sm,
    borderWidth: 1,
    borderColor: THEME.colors.border,
  },
});
