/*
 * Loads the stay area on demand, with a spinner meanwhile.
 */
import { lazyPart } from '@/core/navigation/lazy-part';
import { ScreenSpinner } from '@/core/ui/screen/screen-spinner';

export default lazyPart(async () => (await import('@/links/stay/stay-area')).StayArea, <ScreenSpinner />);
