import { RoomsScreen } from '@/properties/rooms/rooms-screen';

export default function HotelierRoomsListScreen() {
  return <RoomsScreen area="hotelier" />;
}
