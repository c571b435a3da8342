import type { RoomCategory } from '@/core/domain/hotels/hotel';
import { HotelChips } from '@/core/ui/fields/hotel-chips';

interface RoomChipsProps {
  label: string;
  rooms: readonly RoomCategory[];
  chosenId: string;
  onChoose: (id: string) => void;
  disabled?: boolean;
}

export function RoomChips({ rooms, ...choice }: RoomChipsProps) {
  return <HotelChips {...choice} hotels={rooms.map(({ id, roomType }) => ({ id, name: roomType }))} />;
}
