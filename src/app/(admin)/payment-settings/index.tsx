import { PaymentSettingsEditor } from '@/properties/payment/payment-settings-editor';

export default function AdminPaymentSettingsScreen() {
  return <PaymentSettingsEditor asAdmin />;
}
