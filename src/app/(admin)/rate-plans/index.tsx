import { HotelierRatePlansScreen } from '@/inventory/rate-plans/rate-plans-screen';

export default HotelierRatePlansScreen;
