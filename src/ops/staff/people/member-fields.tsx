import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { roleLabel } from '@/core/domain/operations/ops-permissions';
import type { Form } from '@/core/form/use-write-form';
import { counted } from '@/core/format/words';
import { Button } from '@/core/ui/button';
import { Section } from '@/core/ui/cards/section';
import { Chip } from '@/core/ui/fields/chip';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { heading } from '@/core/ui/screen/heading';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useOpenProperty } from '../../core/ops-provider';
import {
  assignableRoles,
  effectivePermissions,
  permChoices,
  PERMISSION_GROUPS,
  permLabel,
  permState,
  tidyOverrides,
  type PermState,
} from '../access-rules';
import type { StaffForm } from '../member-form-rules';
import type { MemberEntries } from './member-entries-rules';

/** For the details of somebody else, where the phone's autofill would offer the manager's own. */
export const OTHERS = { autoComplete: 'off' } as const;

interface FieldsProps {
  form: Pick<Form<MemberEntries, never>, 'edit' | 'text' | 'isLocked'>;
  shown: StaffForm;
  isEditable: boolean;
}

export function AadhaarField({
  form,
  isEditable,
  label = 'Aadhaar number *',
  placeholder = 'XXXX XXXX XXXX',
  hint,
}: Omit<FieldsProps, 'shown'> & { label?: string; placeholder?: string; hint?: string }) {
  return (
    <TextField
      label={label}
      placeholder={placeholder}
      hint={hint}
      keyboardType="number-pad"
      maxLength={14}
      {...OTHERS}
      {...form.text('aadhaarNumber')}
      editable={isEditable && !form.isLocked}
      onChangeText={(typed) => form.edit({ aadhaarNumber: typed.replace(/[^\d\s-]/g, '') })}
    />
  );
}

/** What the member does, and where. */
export function RoleSection({
  form,
  shown,
  isEditable,
  storedRole,
}: FieldsProps & { storedRole?: StaffForm['role'] }) {
  const { scope, property, properties } = useOpenProperty();
  const isLocked = !isEditable || form.isLocked;
  const mine = assignableRoles(scope.role);
  const roles = !storedRole || mine.includes(storedRole) ? mine : [storedRole, ...mine];
  const siblings = properties.filter(({ organizationId }) => organizationId === property.organizationId);
  const isActive = shown.status === 'active';
  return (
    <Section title="Role">
      <View style={opsStyles.fields}>
        <RadioChips
          label="Role"
          isTitled
          options={roles.map((role) => ({
            value: role,
            label: roleLabel(role),
            disabled: !mine.includes(role),
          }))}
          value={shown.role}
          onChange={(role) => form.edit({ role })}
          disabled={isLocked}
        />
        <TextField
          label="Job title (optional)"
          placeholder="e.g. Night manager"
          maxLength={100}
          {...OTHERS}
          {...form.text('jobTitle')}
          editable={!isLocked}
        />
        {storedRole && (
          <Toggle
            label="Active"
            hint={isActive ? 'Can sign in and work at this property' : 'Suspended: no access anywhere'}
            value={isActive}
            onChange={(active) => form.edit({ status: active ? 'active' : 'suspended' })}
            disabled={isLocked}
          />
        )}
        {scope.role === 'owner' && siblings.length > 1 && (
          <Toggle
            label="All properties"
            hint="Access to every property of your organization, including ones added later"
            value={shown.allProperties}
            onChange={(allProperties) => form.edit({ allProperties })}
            disabled={isLocked}
          />
        )}
      </View>
    </Section>
  );
}

const CHOICES: Readonly<Record<PermState, string>> = {
  default: 'Role default',
  add: 'Add',
  remove: 'Remove',
};

/** Each permission in words, and how it differs from the role's own. */
export function AccessSection({ form, shown, isEditable }: FieldsProps) {
  const { scope } = useOpenProperty();
  const [isOpen, setIsOpen] = useState(false);
  const overrides = tidyOverrides(shown.role, shown.grants, shown.revokes);
  const held: string[] = effectivePermissions(shown.role, overrides.grants, overrides.revokes);
  return (
    <Section
      title={`Access · ${counted(held.length, 'permission')}`}
      right={
        <Button
          title={isOpen ? 'Hide' : isEditable ? 'Fine-tune' : 'Show'}
          variant="outline"
          size="sm"
          onPress={() => setIsOpen(!isOpen)}
        />
      }
    >
      <Text style={[opsStyles.caption, styles.explanation]}>
        The role sets the defaults.
        {isEditable && ' You can add a permission you hold yourself, or take one away.'}
      </Text>
      {isOpen &&
        PERMISSION_GROUPS.map((group) => (
          <View key={group.title} style={opsStyles.card}>
            <Text {...heading(3)} style={opsStyles.label}>
              {group.title}
            </Text>
            {group.perms.map((code) => {
              const isHeld = held.includes(code);
              const choices = permChoices(shown.role, code, scope.permissions);
              return (
                <View key={code} style={styles.permission}>
                  <View accessible style={styles.line}>
                    <Text style={[styles.name, isHeld && styles.held]}>{permLabel(code)}</Text>
                    <Text style={[styles.answer, isHeld && styles.yes]}>{isHeld ? 'Yes' : 'No'}</Text>
                  </View>
                  {isEditable && choices.length > 1 && (
                    <View role="radiogroup" aria-label={permLabel(code)} style={opsStyles.wrap}>
                      {choices.map((choice) => (
                        <Chip
                          key={choice}
                          radio
                          label={CHOICES[choice]}
                          active={permState(overrides, code) === choice}
                          disabled={form.isLocked}
                          onPress={() => form.edit({ [code]: choice })}
                        />
                      ))}
                    </View>
                  )}
                </View>
              );
            })}
          </View>
        ))}
    </Section>
  );
}

const { colors } = THEME;

const styles = StyleSheet.create({
  explanation: { marginBottom: 12 },
  permission: { paddingVertical: 10, borderTopWidth: 1, borderTopColor: colors.border },
  line: { flexDirection: 'row', gap: 12 },
  name: { flex: 1, fontSize: 15, lineHeight: 21, color: colors.textMuted },
  held: { fontWeight: '700', color: colors.text },
  answer: { fontSize: 15, lineHeight: 21, fontWeight: '700', color: colors.textMuted },
  yes: { color: TONE_COLORS.success.text },
});
