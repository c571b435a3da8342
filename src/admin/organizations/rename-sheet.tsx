import { useRef } from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { useRecordForm } from '@/core/form/use-record-form';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { Sheet } from '@/core/ui/sheet';
import { TextField } from '@/core/ui/text-field';
import { WriteNotice } from '@/core/write/write-notice';
import type { Organization } from './organization';
import { renameError } from './organization-changes';
import { refreshOrganizations } from './organization-queries';
import { organizationsService } from './organizations-service';

interface RenameSheetProps {
  organizations: Reading<Organization[]>;
  organization: Organization;
  onClose: () => void;
}

export function RenameSheet({ organizations, organization, onClose }: RenameSheetProps) {
  const field = useRef<TextInput>(null);
  const nameIn = (list: Organization[]) =>
    list.find(({ id }) => id === organization.id)?.name ?? organization.name;
  const form = useRecordForm(organizations, organizations.data ?? [], (list) => ({ name: nameIn(list) }), {
    refresh: refreshOrganizations,
    isDone: isRenamed,
    onDone() {
      onClose();
      showAlert('Organization renamed');
    },
  });
  const { entries, submission } = form;

  function isRenamed(list: Organization[]): boolean {
    return nameIn(list) === entries.name.trim();
  }
  function save() {
    const error = renameError(entries.name, organization.name);
    form.refuse(error);
    if (!error) form.send(() => organizationsService.rename(organization.id, entries.name));
  }
  return (
    <Sheet
      visible
      title="Rename organization"
      subtitle="Written to the audit log with the old name."
      onClose={onClose}
      onShow={() => field.current?.focus()}
      footer={
        <View style={styles.buttons}>
          <Button
            title="Cancel"
            variant="secondary"
            disabled={submission.isBusy && !submission.isOutdated}
            onPress={onClose}
            style={styles.button}
          />
          <Button
            title="Save name"
            loading={submission.isBusy && !submission.isOutdated}
            disabled={submission.isOutdated}
            onPress={save}
            style={styles.button}
          />
        </View>
      }
    >
      <TextField
        ref={field}
        label="Organization name"
        maxLength={255}
        returnKeyType="done"
        onSubmitEditing={save}
        error={submission.failure}
        {...form.text('name')}
      />
      {submission.isOutdated && <WriteNotice write={{ ...submission, failure: null }} />}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});
