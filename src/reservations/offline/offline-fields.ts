import type { OfflineForm } from '@/core/domain/bookings/offline-booking';
import type { Form } from '@/core/form/use-write-form';

/** What each card of the form needs of it. */
export interface OfflineFields {
  form: Form<OfflineForm, never>;
}
