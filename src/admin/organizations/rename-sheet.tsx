import { useRef } from 'react';
import type { TextInput } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { refused } from '@/core/domain/build-result';
import { FormSheet } from '@/core/form/form-sheet';
import { useRecordForm } from '@/core/form/use-record-form';
import type { Reading } from '@/core/query/reading';
import { TextField } from '@/core/ui/fields/text-field';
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
  const form = useRecordForm(
    organizations,
    organizations.data ?? [],
    (list) => ({ name: nameIn(list) }),
    ({ name }) => {
      const error = renameError(name, organization.name);
      return error ? refused(error) : { ok: true, value: { name: name.trim() } };
    },
    {
      sendsOnlyChanges: true,
      refresh: refreshOrganizations,
      onDone() {
        onClose();
        showAlert('Organization renamed');
      },
    },
  );
  const save = () => form.send(({ name }) => organizationsService.rename(organization.id, name));

  return (
    <FormSheet
      title="Rename organization"
      subtitle="Written to the audit log with the old name."
      saveLabel="Save name"
      form={form}
      onShow={() => field.current?.focus()}
      onClose={onClose}
      onSave={save}
    >
      <TextField
        label="Organization name"
        maxLength={255}
        returnKeyType="done"
        onSubmitEditing={save}
        {...form.text('name')}
        ref={field}
      />
    </FormSheet>
  );
}
