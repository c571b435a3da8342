import { StyleSheet, View } from 'react-native';
import { Card } from '@/core/ui/cards/card';
import { Loading } from '@/core/ui/screen/loading';
import { Skeleton } from '@/core/ui/screen/skeleton';

/** The outline of a booking that is on its way. */
export function LoadingBooking({ label = '' }: { label?: string }) {
  return (
    <View style={styles.cards}>
      <Card>
        <Skeleton width="60%" height={20} />
        <Skeleton width="35%" />
        <Loading label={label} />
      </Card>
      <Card>
        <Skeleton width="45%" height={20} />
        <Skeleton width="80%" />
        <Skeleton width="65%" />
        <Skeleton width="30%" height={22} />
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { gap: 12 },
});
