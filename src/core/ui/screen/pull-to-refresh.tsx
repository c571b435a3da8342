import { RefreshControl, type RefreshControlProps } from 'react-native';
import { THEME } from '../theme';

/** Goes into the `refreshControl` of a scroll view, which hands it more than the two. */
export function PullToRefresh(props: RefreshControlProps) {
  return <RefreshControl colors={[THEME.colors.primary]} tintColor={THEME.colors.primary} {...props} />;
}
