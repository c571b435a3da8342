import { EditProperty } from '@/properties/property-form/property-screens';

export default function AdminEditHotelScreen() {
  return <EditProperty isAdmin />;
}
