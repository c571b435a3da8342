import type { ComponentProps } from 'react';
import type { OpsScreen } from '@/core/ui/screen/ops-screen';

/** What the attendance screen gives each of its tabs for their `OpsList`. */
type AttendanceFrame = Pick<
  ComponentProps<typeof OpsScreen>,
  'title' | 'subtitle' | 'top' | 'onRefresh' | 'refreshing'
>;

export interface AttendanceTabProps {
  frame: AttendanceFrame;
  /** Whose shifts the log shows; null for everybody's. */
  userId: string | null;
  /** Opens the log. */
  onChoose: (userId: string | null) => void;
}
