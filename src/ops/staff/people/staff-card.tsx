/*
 * Draws one staff member as a pressable card, and the status pill that is also used without the
 * card. Name, contact line and pills come from the member passed in, while the open property tells
 * who is looking. That decides the "(you)" after the name and whether the spoken hint promises
 * editing; what a press does is left to the caller.
 */
import { StyleSheet, Text, View } from 'react-native';
import { roleLabel } from '@/core/domain/operations/ops-permissions';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useOpenProperty } from '../../core/ops-provider';
import type { StaffMember } from '../../core/records/staff';
import { canManageStaff, editBlock } from '../access-rules';
import { fullName, hasOverrides } from '../staff-list-rules';

export function StatusPill({ status }: Pick<StaffMember, 'status'>) {
  return status === 'active' ? <Pill text="Active" tone="success" /> : <Pill text="Suspended" />;
}

export function StaffCard({ member, onPress }: { member: StaffMember; onPress: () => void }) {
  const { userId, scope } = useOpenProperty();
  const { role, status, staffCode, loginId, email, phoneNumber, jobTitle } = member;
  const name = fullName(member);
  // Only chooses the spoken hint: the card can be pressed either way. A missing user id becomes ''
  // because the viewer is compared as a string.
  const isEditable = canManageStaff(scope) && !editBlock(member, { userId: userId ?? '', role: scope.role });
  // Empty parts are dropped before joining, so a member with only the code S7 gives "S7" without
  // stray dots. If no part is left the string is empty and the line isn't drawn.
  const contact = [staffCode, loginId && `Login ${loginId}`, email, phoneNumber].filter(Boolean).join(' · ');
  // An active member gets `false` as style, which React Native ignores. A null `propertyIds` means
  // all properties; an empty list is truthy and gets no such pill.
  return (
    <View style={status !== 'active' && styles.suspended}>
      <RecordCard
        title={member.userId === userId ? `${name} (you)` : name}
        right={<StatusPill status={status} />}
        spokenLabel={[name, roleLabel(role), status].join(', ')}
        spokenHint={isEditable ? 'Opens the member to edit' : 'Opens the member'}
        onPress={onPress}
      >
        {!!contact && (
          <Text numberOfLines={1} style={styles.contact}>
            {contact}
          </Text>
        )}
        <View style={opsStyles.wrap}>
          <Pill text={roleLabel(role)} tone="info" />
          {!!jobTitle && <Pill text={jobTitle} />}
          {!member.propertyIds && <Pill text="All properties" />}
          {hasOverrides(member) && <Pill text="Custom permissions" tone="accent" />}
          {member.aadhaarOnFile && <Pill text="Aadhaar on file" />}
        </View>
      </RecordCard>
    </View>
  );
}

const styles = StyleSheet.create({
  suspended: { opacity: 0.7 },
  contact: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary, marginTop: 2 },
});
