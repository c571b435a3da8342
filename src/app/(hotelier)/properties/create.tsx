import { CreateProperty } from '@/properties/property-form/property-screens';

export default function HotelierCreatePropertyScreen() {
  return <CreateProperty />;
}
