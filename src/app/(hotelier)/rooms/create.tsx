import { NewRoomScreen } from '@/properties/rooms/new-room-screen';

export default function CreateRoomScreen() {
  return <NewRoomScreen area="hotelier" />;
}
