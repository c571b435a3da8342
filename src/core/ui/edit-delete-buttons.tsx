import { StyleSheet } from 'react-native';
import { Button } from './button';

interface EditDeleteButtonsProps {
  /** Of the record, for a screen reader. */
  name: string;
  editTitle?: string;
  deleteTitle?: string;
  /** The record is read again before its form opens. */
  isOpening?: boolean;
  disabled: boolean;
  onEdit: () => void;
  onDelete: () => void;
}

/** The actions of a `RecordCard` whose record is edited in a form. */
export function EditDeleteButtons({
  name,
  editTitle = 'Edit',
  deleteTitle = 'Delete',
  isOpening = false,
  disabled,
  onEdit,
  onDelete,
}: EditDeleteButtonsProps) {
  return (
    <>
      <Button
        title={editTitle}
        variant="outline"
        size="sm"
        loading={isOpening}
        disabled={disabled}
        onPress={onEdit}
        accessibilityLabel={`Edit ${name}`}
        style={styles.button}
      />
      <Button
        title={deleteTitle}
        variant="dangerOutline"
        size="sm"
        disabled={disabled}
        onPress={onDelete}
        accessibilityLabel={`Delete ${name}`}
        style={styles.button}
      />
    </>
  );
}

const styles = StyleSheet.create({ button: { flex: 1 } });
