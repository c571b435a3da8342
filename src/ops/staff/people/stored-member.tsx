/*
 * Shows one stored staff member and, to a viewer who may change them, a form to edit and save. The
 * typed entries are laid over the member to give what the sections show, and over the latest
 * record in the list to work out the changes to send. After an attempt `isSaved` compares the list
 * with what was typed, and success leads back to the staff list. Photo, card and password go
 * through `StaffIdentity`, whose writes are separate from this form.
 */
import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { NOTHING_CHANGED, refused } from '@/core/domain/build-result';
import { roleLabel } from '@/core/domain/operations/ops-permissions';
import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import { counted } from '@/core/format/words';
import type { Reading } from '@/core/query/reading';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { Section } from '@/core/ui/cards/section';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { StaffMember } from '../../core/records/staff';
import { canManageStaff, editBlock } from '../access-rules';
import { aadhaarLast4, normalizeAadhaar } from '../identity-rules';
import { buildUpdateStaff } from '../member-form-rules';
import { fullName } from '../staff-list-rules';
import { editedForm, memberEntries } from './member-entries-rules';
import { AadhaarField, AccessSection, OTHERS, RoleSection } from './member-fields';
import { StatusPill } from './staff-card';
import { StaffIdentity } from './staff-identity';
import { useRefreshStaff, useStaffActor } from './staff-queries';

interface StoredMemberProps {
  query: Reading<StaffMember[]>;
  member: StaffMember;
}

/** Who somebody is and what they may do, to be read by all who see staff and changed by those above them. */
export function StoredMember({ query, member }: StoredMemberProps) {
  const { propertyId, scope } = useOpenProperty();
  const actor = useStaffActor();
  const router = useRouter();
  const mayManage = canManageStaff(scope);
  // The permission alone isn't enough: the block concerns this very member and holds the reason as
  // text, or null. A general manager with the permission still gets "You can’t change a General
  // Manager." for another one.
  const block = editBlock(member, { userId: actor.userId, role: scope.role });
  const isEditable = mayManage && !block;

  // Undefined once the member has left the list, so the entries, the changes and `isSaved` each
  // have to cope with that.
  const storedIn = (members: StaffMember[]) => members.find(({ memberId }) => memberId === member.memberId);
  const form = useRecordForm(
    query,
    [member],
    (members) => memberEntries(storedIn(members)),
    (entries, members) => {
      // Looked up again instead of using the `member` prop, so that the changes are measured
      // against the newest stored values.
      const latest = storedIn(members);
      if (!latest) return refused('This person no longer has access to this property.');
      // Gives only the fields that differ from `latest`. If none does, it refuses with
      // `NOTHING_CHANGED`, which `isSaved` relies on.
      return buildUpdateStaff(latest, editedForm(latest, entries), actor);
    },
    {
      failed: 'Not saved',
      refresh: useRefreshStaff(),
      isDone: isSaved,
      // `dismissTo` goes back to the list that is already open below, where a plain push would
      // stack a second one on top.
      onDone() {
        showAlert('Saved');
        router.dismissTo('/(ops)/staff');
      },
    },
  );
  // The member with the unsaved entries laid over, so that a role just picked shows in the
  // sections before it is saved.
  const shown = editedForm(member, form.entries);

  /** Of an Aadhaar number only the end comes back. */
  function isSaved(members: StaffMember[]): boolean {
    const latest = storedIn(members);
    // Somebody who is no longer in the list can't be shown to have been saved.
    if (!latest) return false;
    // The Aadhaar number is taken out because the full number is never in the list: left in, it
    // would always look like a change still to be made.
    const { aadhaarNumber, ...entries } = form.typedInto(memberEntries(latest));
    // Builds the update once more, now against the latest record. If the job title was changed
    // from Chef to Cook and the record already says Cook, no difference is left.
    const others = buildUpdateStaff(latest, editedForm(latest, entries), actor);
    // A build that succeeds still has something to send, and one refused for another reason proves
    // nothing. Only `NOTHING_CHANGED` shows that the other fields are stored.
    if (others.ok || others.error !== NOTHING_CHANGED) return false;
    const typed = normalizeAadhaar(aadhaarNumber);
    // With no number typed there is nothing more to compare. Otherwise the last four digits
    // decide: 2345 6789 0124 counts as stored if the mask ends in 0124.
    return !typed || aadhaarLast4(typed) === aadhaarLast4(latest.aadhaarMasked);
  }

  // The question depends on the changes and not on the member. `status` is among them only if it
  // was altered, so editing the job title of somebody already suspended asks nothing, and null
  // sends at once.
  const save = () =>
    form.send(
      (changes) => opsService.updateStaff(propertyId, member.memberId, changes),
      ({ status }) =>
        status === 'suspended'
          ? {
              title: `Suspend ${fullName(member)}?`,
              message: 'They lose access to every screen at once, on every device.',
              confirmLabel: 'Suspend',
              destructive: true,
            }
          : null,
    );

  // Without the permission the whole sign-in section is left out. With it but with a block, the
  // section is there with its fields locked, and `StaffIdentity` and the save button are missing.
  // Role and access are shown in both cases, read-only. The password link depends only on this
  // being the viewer's own record, which `editBlock` otherwise keeps them from changing.
  return (
    <>
      {!mayManage && (
        <Notice
          tone="info"
          title="View only"
          message="Changing staff needs the staff management permission."
        />
      )}
      {mayManage && block && <Notice tone="info" title="View only" message={block} />}
      <Summary member={member} />
      {mayManage && (
        <Section title="Sign-in & identity">
          <View style={opsStyles.card}>
            <TextField
              label="Mobile number *"
              hint="Mobile number automatically becomes the login ID. Changing it signs out the staff member on all devices; the old number will stop working."
              keyboardType="phone-pad"
              maxLength={20}
              {...OTHERS}
              {...form.text('phoneNumber')}
              editable={isEditable && !form.isLocked}
            />
            <AadhaarField
              form={form}
              isEditable={isEditable}
              {...(member.aadhaarOnFile && {
                label: `Aadhaar (on file: ${member.aadhaarMasked || 'hidden'})`,
                placeholder: 'Type a new number to replace it',
              })}
            />
            {isEditable && <StaffIdentity query={query} member={member} />}
          </View>
        </Section>
      )}
      <RoleSection form={form} shown={shown} isEditable={isEditable} storedRole={member.role} />
      <AccessSection form={form} shown={shown} isEditable={isEditable} />
      {isEditable && (
        <SubmitButton atFoot form={form} title="Save changes" variant="accent" size="lg" onPress={save} />
      )}
      {member.userId === actor.userId && (
        <Text role="link" onPress={() => router.navigate('/(ops)/change-password')} style={styles.link}>
          Change my password
        </Text>
      )}
    </>
  );
}

/**
 * Reads the stored member and not the form, so it doesn't follow unsaved typing.
 */
function Summary({ member }: { member: StaffMember }) {
  const { staffCode, loginId, email, phoneNumber, role, status, propertyIds } = member;
  // Code S7 without a login gives "S7"; with neither, the name is used as the title.
  const codes = [staffCode, loginId && `Login ${loginId}`].filter(Boolean).join(' · ');
  // Null means all properties. An empty list is still a list and is counted as 0.
  const access = propertyIds ? counted(propertyIds.length, 'property', 'properties') : 'All properties';
  return (
    <View style={[opsStyles.card, styles.summary]}>
      <Text style={opsStyles.title}>{codes || fullName(member)}</Text>
      {!!email && <Text style={styles.contact}>{email}</Text>}
      {!!phoneNumber && <Text style={styles.contact}>{phoneNumber}</Text>}
      <View style={opsStyles.wrap}>
        <Pill text={roleLabel(role)} tone="info" />
        <StatusPill status={status} />
        <Pill text={access} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  summary: { marginBottom: THEME.spacing.lg },
  contact: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary, marginTop: 2 },
  link: {
    ...THEME.typography.body,
    minHeight: 44,
    paddingVertical: 12,
    fontWeight: '700',
    textAlign: 'center',
    color: THEME.colors.accentHover,
  },
});
