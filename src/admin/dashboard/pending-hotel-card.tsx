import type { Hotel } from '@/core/domain/hotels/hotel';
import { cityAndCountry } from '@/core/domain/hotels/place';
import { orDash } from '@/core/format/words';
import { Badge } from '@/core/ui/cards/badge';
import { SummaryCard, SummaryStep } from '../summary-card';

export function PendingHotelCard({ hotel, onPress }: { hotel: Hotel; onPress: () => void }) {
  return (
    <SummaryCard
      title={hotel.name}
      lines={[`📍 ${cityAndCountry(hotel)} • ⭐ ${orDash(hotel.starRating)} Stars`]}
      right={
        <>
          <Badge label="Needs Review" variant="warning" />
          <SummaryStep>Review →</SummaryStep>
        </>
      }
      onPress={onPress}
    />
  );
}
