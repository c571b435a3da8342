import type { Tone } from '@/core/ui/tones';
import type { HousekeepingStatus } from '../../core/records/room';

export const HK_TONES: Partial<Record<HousekeepingStatus, Tone>> = {
  clean: 'info',
  inspected: 'success',
  dirty: 'warning',
};
