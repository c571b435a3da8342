import { PaymentSettingsEditor } from '@/properties/payment/payment-settings-editor';

export default function HotelierPaymentSettingsScreen() {
  return <PaymentSettingsEditor />;
}
