import type { ComponentProps, ReactNode } from 'react';
import type { OpsScreen } from '@/core/ui/screen/ops-screen';

/** What the screen of the own work gives each of its tabs. */
export interface WorkFrame extends Pick<
  ComponentProps<typeof OpsScreen>,
  'title' | 'subtitle' | 'notice' | 'onRefresh' | 'refreshing'
> {
  /** Who it is, and the tabs: both scroll away, to leave a small phone to the work. */
  head: ReactNode;
}
