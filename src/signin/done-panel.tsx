import { Text } from 'react-native';
import { Button } from '@/core/ui/button';
import { THEME } from '@/core/ui/theme';
import { Banner } from './banner';

interface DonePanelProps {
  message: string;
  /** What the user does next, in words. */
  steps?: (string | undefined)[];
  actionLabel: string;
  onAction: () => void;
}

/** Takes the form's place once its work is done. */
export function DonePanel({ message, steps = [], actionLabel, onAction }: DonePanelProps) {
  return (
    <Banner tone="success" text={message}>
      {steps.map(
        (step) =>
          step && (
            <Text key={step} style={THEME.typography.body}>
              {step}
            </Text>
          ),
      )}
      <Button title={actionLabel} onPress={onAction} />
    </Banner>
  );
}
