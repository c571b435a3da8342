import { StyleSheet, TextInput, View } from 'react-native';
import { Button } from '@/core/ui/button';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import type { OpsTask } from '../../core/records/task';
import type { TaskAction } from '../../core/service/closed-values';
import { taskTitle } from './task-rules';

/** The notes of a task that is about to be marked as done. */
export interface NotesDraft {
  isOpen: boolean;
  text: string;
}

interface TaskStepsProps {
  task: OpsTask;
  actions: readonly TaskAction[];
  isSending: boolean;
  disabled: boolean;
  draft: NotesDraft;
  onDraft: (draft: NotesDraft) => void;
  onAction: (action: TaskAction, notes?: string) => void;
}

/** The next steps of a task, or the notes asked for before the last one. */
export function TaskSteps({ task, actions, draft, onDraft, onAction, ...state }: TaskStepsProps) {
  const button = (title: string) => ({
    title,
    accessibilityLabel: `${title}, ${taskTitle(task)}`,
    disabled: state.disabled,
    textStyle: styles.buttonText,
  });
  if (draft.isOpen && actions.includes('complete')) {
    return (
      <View style={styles.form}>
        <TextInput
          aria-label={`Notes, ${taskTitle(task)}`}
          placeholder="Notes (optional)"
          placeholderTextColor={THEME.colors.textLight}
          multiline
          maxLength={2000}
          value={draft.text}
          onChangeText={(text) => onDraft({ isOpen: true, text })}
          editable={!state.isSending}
          style={[opsStyles.input, styles.notes]}
        />
        <View style={styles.buttons}>
          <Button
            {...button('Cancel')}
            variant="secondary"
            onPress={() => onDraft({ ...draft, isOpen: false })}
            style={styles.button}
          />
          <Button
            {...button('Mark done')}
            variant="accent"
            loading={state.isSending}
            onPress={() => onAction('complete', draft.text.trim() || undefined)}
            style={styles.main}
          />
        </View>
      </View>
    );
  }
  if (actions.length === 0) return null;
  return (
    <View style={styles.buttons}>
      {actions.includes('start') && (
        <Button
          {...button('Start')}
          variant="secondary"
          loading={state.isSending}
          onPress={() => onAction('start')}
          style={styles.button}
        />
      )}
      {actions.includes('complete') && (
        <Button
          {...button('Done')}
          variant="accent"
          onPress={() => onDraft({ ...draft, isOpen: true })}
          style={styles.main}
        />
      )}
      {actions.includes('verify') && (
        <Button
          {...button('Verify')}
          variant="accent"
          loading={state.isSending}
          onPress={() => onAction('verify')}
          style={styles.main}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: 12 },
  notes: { minHeight: 72, fontSize: 16, textAlignVertical: 'top' },
  // Far apart: they are pressed with a thumb, in passing.
  buttons: { flexDirection: 'row', gap: 20 },
  button: { flex: 1, minHeight: 56, paddingHorizontal: 6 },
  main: { flex: 2, minHeight: 56, paddingHorizontal: 6 },
  buttonText: { fontSize: 16 },
});
