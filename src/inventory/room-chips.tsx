import type { RoomCategory } from '@/core/domain/hotels/hotel';
import { NameChips } from '@/core/ui/fields/name-chips';

interface RoomChipsProps {
  label: string;
  rooms: readonly RoomCategory[];
  chosenId: string;
  onChoose: (id: string) => void;
  disabled?: boolean;
}

export function RoomChips({ rooms, ...choice }: RoomChipsProps) {
  return <NameChips {...choice} of={rooms.map(({ id, roomType }) => ({ id, name: roomType }))} />;
}
