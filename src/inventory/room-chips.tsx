import type { RoomCategory } from '@/core/domain/hotel';
import { HotelChips } from '@/properties/hotel-chips';

interface RoomChipsProps {
  label: string;
  rooms: readonly RoomCategory[];
  chosenId: string;
  onChoose: (id: string) => void;
}

export function RoomChips({ label, rooms, chosenId, onChoose }: RoomChipsProps) {
  const choices = rooms.map(({ id, roomType }) => ({ id, name: roomType }));
  return <HotelChips label={label} hotels={choices} chosenId={chosenId} onChoose={onChoose} />;
}
