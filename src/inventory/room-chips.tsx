import type { RoomCategory } from '@/core/domain/hotel';
import { HotelChips } from '@/properties/hotel-chips';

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
