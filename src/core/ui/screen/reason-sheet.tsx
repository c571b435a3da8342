import { useRef, useState } from 'react';
import { StyleSheet, type TextInput } from 'react-native';
import { closeIfFree } from '@/core/navigation/use-stay-while';
import { Button } from '../button';
import { Row } from '../cards/row';
import { TextField } from '../fields/text-field';
import { Sheet } from './sheet';

interface ReasonSheetProps {
  visible: boolean;
  title: string;
  message?: string | null;
  confirmLabel: string;
  initial?: string;
  busy?: boolean;
  /** Why the last attempt failed. */
  failure?: string | null;
  /** The message for a text that won't do, or nothing. */
  validate: (text: string) => string | null | undefined;
  /** The caller closes the sheet once its action has succeeded. */
  onConfirm: (reason: string) => void;
  onClose: () => void;
}

export function ReasonSheet({
  visible,
  title,
  message,
  confirmLabel,
  initial = '',
  busy = false,
  failure,
  validate,
  onConfirm,
  onClose,
}: ReasonSheetProps) {
  const input = useRef<TextInput>(null);
  const [text, setText] = useState(initial);
  const [error, setError] = useState<string | null>(null);
  const [shown, setShown] = useState({ visible, initial });

  if (shown.visible !== visible || shown.initial !== initial) {
    setShown({ visible, initial });
    if (visible) {
      setText(initial);
      setError(null);
    }
  }

  const confirm = () => {
    const issue = validate(text) || null;
    setError(issue);
    if (issue) input.current?.focus();
    else onConfirm(text.trim());
  };

  return (
    <Sheet
      visible={visible}
      title={title}
      subtitle={message}
      onClose={onClose}
      onShow={() => input.current?.focus()}
      footer={
        <Row>
          <Button
            title="Back"
            variant="secondary"
            disabled={busy}
            onPress={() => closeIfFree(onClose)}
            style={styles.button}
          />
          <Button
            title={confirmLabel}
            variant="danger"
            loading={busy}
            onPress={confirm}
            style={styles.button}
          />
        </Row>
      }
    >
      <TextField
        ref={input}
        label="Reason"
        multiline
        maxLength={500}
        editable={!busy}
        value={text}
        onChangeText={setText}
        error={error ?? failure}
        style={styles.text}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  text: { minHeight: 70, textAlignVertical: 'top' },
  button: { flex: 1 },
});
