import { useState } from 'react';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { NameChips } from '@/core/ui/fields/name-chips';
import { Segmented } from '@/core/ui/fields/segmented';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { myPropertiesQuery } from '@/properties/property-queries';
import { useChosenHotel } from '@/properties/use-chosen-hotel';
import { HotelReport, ReportCards } from '@/reservations/reports/hotel-report';
import { PERIODS, reportDates, type Period } from '@/reservations/reports/report-rules';

export default function HotelierReportsScreen() {
  const { hotelId: asked } = useRouteTexts();
  const hotels = useCurrentQuery(myPropertiesQuery);
  const { hotelId, hotel, choose } = useChosenHotel(hotels.data, asked);
  const [period, setPeriod] = useState<Period>('30');
  const dates = reportDates(period, new Date());

  return (
    <OpsScreen
      title="Revenue & Performance"
      subtitle={hotel?.name ?? 'Financial analytics'}
      top={
        <>
          {hotels.data && hotels.data.length > 1 && (
            <NameChips of={hotels.data} chosenId={hotelId} onChoose={choose} />
          )}
          <Segmented options={PERIODS} value={period} onChange={setPeriod} />
        </>
      }
    >
      {hotelId ? (
        <HotelReport hotelId={hotelId} hotels={hotels} dates={dates} />
      ) : (
        <Loaded query={hotels} failed="Could not load your properties">
          {() => <ReportCards dates={dates} />}
        </Loaded>
      )}
    </OpsScreen>
  );
}
