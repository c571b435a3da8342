import { AdminPromotionsScreen } from '@/properties/offers/promotions-screen';

export default AdminPromotionsScreen;
