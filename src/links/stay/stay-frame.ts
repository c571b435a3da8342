import type { OpsFrameProps } from '@/core/ui/screen/ops-frame';

/** What every tab of the portal shows around its content: the hotel and the stay above, the tabs below. */
export type StayFrame = Pick<OpsFrameProps, 'title' | 'subtitle' | 'footer'>;
