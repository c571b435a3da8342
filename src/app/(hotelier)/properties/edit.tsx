import { EditProperty } from '@/properties/property-form/property-screens';

export default function HotelierEditPropertyScreen() {
  return <EditProperty />;
}
