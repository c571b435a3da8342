import { useRouter } from 'expo-router';
import { View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { SubmitButton } from '@/core/form/submit-button';
import { useNewRecordForm } from '@/core/form/use-record-form';
import type { Reading } from '@/core/query/reading';
import { Section } from '@/core/ui/cards/section';
import { FieldRow } from '@/core/ui/fields/field-row';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { StaffMember } from '../../core/records/staff';
import { buildCreateStaff } from '../member-form-rules';
import { addedMember, editedForm, memberEntries } from './member-entries-rules';
import { AadhaarField, AccessSection, OTHERS, RoleSection } from './member-fields';
import { useRefreshStaff, useStaffActor } from './staff-queries';

export function NewMember({ query }: { query: Reading<StaffMember[]> }) {
  const { propertyId } = useOpenProperty();
  const actor = useStaffActor();
  const router = useRouter();
  const form = useNewRecordForm(query, memberEntries(), {
    target: ['staff', propertyId, 'new member'],
    failed: 'Not saved',
    refresh: useRefreshStaff(),
    isDone: (now, before, entries) => !!addedMember(before, now, entries),
    onDone(reply?: Pick<StaffMember, 'staffCode' | 'loginId'> | null, now?: StaffMember[]) {
      const member = reply ?? addedMember([], now ?? [], shown);
      showAlert(
        `Added: staff ID ${member?.staffCode || '—'}, login ID “${member?.loginId || '—'}”`,
        'Their mobile number is their login ID. Share the mobile number and initial password with them privately. They must change the password the first time they sign in.',
      );
      router.dismissTo('/(ops)/staff');
    },
  });
  const shown = editedForm(null, form.entries);

  function add() {
    const member = buildCreateStaff(shown, actor);
    if (!member.ok) return form.refuse(member.error, member.field);
    form.send(() => opsService.createStaff(propertyId, member.value));
  }

  return (
    <>
      <Section title="Sign-in">
        <View style={opsStyles.fields}>
          <FieldRow>
            <TextField
              label="First name"
              flex
              maxLength={100}
              autoCapitalize="words"
              {...OTHERS}
              {...form.text('firstName')}
            />
            <TextField
              label="Last name"
              flex
              maxLength={100}
              autoCapitalize="words"
              {...OTHERS}
              {...form.text('lastName')}
            />
          </FieldRow>
          <TextField
            label="Mobile number *"
            placeholder="10-digit mobile number"
            keyboardType="phone-pad"
            maxLength={20}
            {...OTHERS}
            {...form.text('phoneNumber')}
          />
          <TextField
            label="Initial password *"
            hint="Required. Use 10+ characters with letters and digits. Staff must change this password at first sign-in."
            password
            autoComplete="new-password"
            maxLength={72}
            {...form.text('password')}
          />
          <AadhaarField
            form={form}
            isEditable
            hint="Stored encrypted; only the last 4 digits are shown. Add the photo and Aadhaar card image after saving."
          />
        </View>
      </Section>
      <RoleSection form={form} shown={shown} isEditable />
      <AccessSection form={form} shown={shown} isEditable />
      <SubmitButton atFoot form={form} title="Add staff member" variant="accent" size="lg" onPress={add} />
    </>
  );
}
