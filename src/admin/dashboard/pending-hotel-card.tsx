import { cityAndCountry } from '@/core/domain/hotels/place';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { Badge } from '@/core/ui/cards/badge';
import { orDash } from '@/core/format/words';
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
