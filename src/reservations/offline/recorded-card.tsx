import type { ReactNode } from 'react';
import { Text } from 'react-native';
import type { OfflineResult } from '@/core/domain/bookings/offline-booking';
import { Card } from '@/core/ui/cards/card';
import { THEME } from '@/core/ui/theme';
import { resultTitle } from './offline-form-rules';

interface RecordedCardProps {
  result: OfflineResult;
  text: string;
  /** Where to go from here. */
  children: ReactNode;
}

/** Takes the place of the form once its booking is recorded. */
export function RecordedCard({ result, text, children }: RecordedCardProps) {
  return (
    <Card title={resultTitle(result)} edge="success">
      <Text style={THEME.typography.body}>{text}</Text>
      {children}
    </Card>
  );
}
