import type { FieldRef } from '@/core/form/use-inputs';
import type { Form } from '@/core/form/use-write-form';
import type { PropertyEntries } from './property-form-rules';

/** What each tab gets of the form. */
export interface FormFields extends Pick<
  Form<PropertyEntries, never>,
  'entries' | 'edit' | 'text' | 'isLocked'
> {
  /** Lets the form lead to a field that `text` doesn't make. */
  refOf: FieldRef;
}
