import { CreateProperty } from '@/properties/property-form/property-screens';

export default function AdminCreateHotelScreen() {
  return <CreateProperty isAdmin />;
}
