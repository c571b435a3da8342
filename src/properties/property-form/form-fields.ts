import type { TextInput } from 'react-native';
import type { PropertyEntries } from './property-form-rules';

type TextNames = {
  [Name in keyof PropertyEntries]: PropertyEntries[Name] extends string ? Name : never;
}[keyof PropertyEntries];

/** What each tab gets of the form. */
export interface FormFields {
  entries: PropertyEntries;
  edit: (change: Partial<PropertyEntries>) => void;
  /** What a text field takes: `<TextField label="City *" {...fields.text('city')} />`. */
  text: (name: TextNames) => {
    value: string;
    onChangeText: (text: string) => void;
    editable: boolean;
    ref: (input: TextInput | null) => void;
  };
  /** Lets the form lead to a field that `text` doesn't make. */
  refOf: (name: string) => (input: TextInput | null) => void;
  /** Nothing can be changed while the form is being saved. */
  isLocked: boolean;
}
