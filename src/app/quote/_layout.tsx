/*
 * Gives the quotation screens one ScreenStack to open in.
 */
import { ScreenStack } from '@/core/navigation/screen-stack';

export default function QuoteLayout() {
  return <ScreenStack />;
}
