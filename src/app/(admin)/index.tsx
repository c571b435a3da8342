import { AreaHome, type AreaLink } from '@/signin/area-home';

const LINKS: AreaLink[] = [
  { title: 'Inventory', hint: 'Calendars & policies', href: '/(admin)/inventory' },
  { title: 'Rooms', hint: 'Categories & inventory', href: '/(admin)/rooms' },
  { title: 'Rate Plans', hint: 'Any hotel’s rates & occupancy', href: '/(admin)/rate-plans' },
  { title: 'Promotions', hint: 'Coupons & discounts', href: '/(admin)/promotions' },
  { title: 'Payment Settings', hint: 'Platform default & hotel locks', href: '/(admin)/payment-settings' },
];

export default function AdminDashboardScreen() {
  return (
    <AreaHome
      title="Super Admin"
      subtitle="Platform Operations & Authority"
      standing={() => 'Role: Super Admin'}
      links={LINKS}
    />
  );
}
