import { RoomsScreen } from '@/properties/rooms/rooms-screen';

export default function AdminRoomsListScreen() {
  return <RoomsScreen area="admin" />;
}
