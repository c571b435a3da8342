import type { ReactNode } from 'react';
import { View } from 'react-native';
import { opsStyles } from '../screen/ops-styles';
import type { Tone } from '../tones';

export const TONES: Tone[] = ['neutral', 'success', 'warning', 'danger', 'info', 'accent'];
export const LONG = 'Housekeeping follow-up for the Thiruvananthapuram riverside annexe, second floor';
export const nothing = () => undefined;

export function Wrap({ children }: { children: ReactNode }) {
  return <View style={[opsStyles.actions, { alignItems: 'center' }]}>{children}</View>;
}
