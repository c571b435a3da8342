import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, Text, View, type TextInput } from 'react-native';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import { isForeignNational } from '@/core/format/display';
import { useCurrentQuery, useLiveQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { FieldRow } from '@/core/ui/fields/field-row';
import { INPUT, NEXT } from '@/core/ui/fields/input-kinds';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { Stay } from '../../core/records/stay';
import { useRefreshProperty } from '../../core/use-refresh-property';
import {
  buildCheckIn,
  ID_TYPES,
  initialCheckInForm,
  isCheckedIn,
  otherRoom,
  withRoomState,
  type CheckInForm,
} from './check-in-rules';
import { freeRoomsQuery, stayQuery } from './desk-queries';
import { Panel, type PanelProps } from './panel';
import { RoomPicker } from './room-picker';
import { FORM_C_PORTAL, roomText } from './stay-rules';

type CheckInText = 'firstName' | 'lastName' | 'phone' | 'email' | 'idNumber' | 'visaNumber' | 'notes';
type Field = CheckInText | 'adults' | 'children' | 'nationality';

const DOCUMENT = { autoCapitalize: 'characters', autoCorrect: false, maxLength: 50 } as const;

export function CheckInPanel({ query, stay, onDone }: PanelProps) {
  const open = useOpenProperty();
  const refresh = useRefreshProperty();
  const mayOverride = open.can(PERMS.FRONTDESK_OVERRIDE);
  // The room picker reads them.
  const freeRooms = useCurrentQuery({ ...freeRoomsQuery(open, stay.id), enabled: false }).data;
  const bodyOf = (typed: CheckInForm, latest: Stay) =>
    buildCheckIn(latest, withRoomState(typed, latest, freeRooms), mayOverride);
  const form = useRecordForm(query, stay, initialCheckInForm, bodyOf, {
    failed: 'Check-in failed',
    objection: otherRoom,
    sinceOpened: true,
    isDone: (now): boolean | undefined => isCheckedIn(now, entries),
    refresh,
    onDone,
  });
  const { edit, isLocked } = form;

  const isOwnRoom = !!stay.room && form.entries.roomUnitId === stay.roomUnitId;
  const entries = withRoomState(form.entries, stay, freeRooms);
  const { roomIsDirty } = entries;
  // The guest waits for housekeeping: the room is free to go as soon as they have marked it.
  useLiveQuery({ ...stayQuery(open, stay.id), enabled: roomIsDirty && isOwnRoom }, 15);
  useLiveQuery({ ...freeRoomsQuery(open, stay.id), enabled: roomIsDirty && !isOwnRoom }, 15);
  const cleaned = useEffectEvent(() => form.refuse(null));
  useEffect(() => {
    if (!roomIsDirty) cleaned();
  }, [roomIsDirty]);

  const [inputs] = useState(() => new Map<Field, TextInput | null>());
  /** What a field takes; the keyboard's "next" leads to `next`. */
  const field = (name: Field, next?: Field) => {
    const text = form.text(name);
    return {
      ...text,
      // The phone would offer the details of the staff member who holds it.
      autoComplete: 'off' as const,
      ref: (input: TextInput | null) => {
        text.ref(input);
        inputs.set(name, input);
      },
      ...(next && { ...NEXT, onSubmitEditing: () => inputs.get(next)?.focus() }),
    };
  };

  const isForeign = isForeignNational(entries.nationality);
  return (
    <Panel title="Check in">
      <Text style={opsStyles.label}>Room</Text>
      {isOwnRoom && stay.room ? (
        <View style={styles.room}>
          <Text style={styles.roomText}>{roomText(stay.room)}</Text>
          <Button
            title="Change"
            variant="secondary"
            size="sm"
            disabled={isLocked}
            onPress={() => edit({ roomUnitId: '', roomIsDirty: false })}
          />
        </View>
      ) : (
        <RoomPicker
          stayId={stay.id}
          chosenId={entries.roomUnitId}
          onChoose={({ id, housekeepingStatus }) =>
            !isLocked &&
            edit({ roomUnitId: id, roomIsDirty: housekeepingStatus === 'dirty', overrideDirtyRoom: false })
          }
        />
      )}
      {roomIsDirty && (
        <Notice
          tone="warning"
          title="This room is marked dirty"
          message={mayOverride ? null : 'Pick a clean room, or ask a supervisor.'}
        />
      )}
      {roomIsDirty && mayOverride && (
        <Toggle
          warns
          label="Check in anyway (supervisor override)"
          spokenLabel="Supervisor override: check in to a dirty room"
          {...form.choice('overrideDirtyRoom')}
        />
      )}

      <FieldRow>
        {(['adults', 'children'] as const).map((name) => (
          <TextField
            key={name}
            flex
            label={name === 'adults' ? 'Adults' : 'Children'}
            keyboardType="number-pad"
            maxLength={2}
            selectTextOnFocus
            {...field(name, name === 'adults' ? 'children' : 'firstName')}
            onChangeText={(typed) => edit({ [name]: typed.replace(/\D/g, '') })}
          />
        ))}
      </FieldRow>
      <FieldRow>
        <TextField
          flex
          label="First name"
          autoCapitalize="words"
          maxLength={100}
          {...field('firstName', 'lastName')}
        />
        <TextField
          flex
          label="Last name"
          autoCapitalize="words"
          maxLength={100}
          {...field('lastName', 'phone')}
        />
      </FieldRow>
      <TextField label="Mobile" maxLength={20} {...INPUT.phone} {...field('phone', 'email')} />
      <TextField label="Email" maxLength={255} {...INPUT.email} {...field('email', 'nationality')} />
      <TextField
        label="Nationality (2 letters, IN for India)"
        autoCapitalize="characters"
        autoCorrect={false}
        maxLength={2}
        selectTextOnFocus
        {...field('nationality', 'idNumber')}
        onChangeText={(typed) => edit({ nationality: typed.toUpperCase().replace(/[^A-Z]/g, '') })}
      />
      {!isForeign && <RadioChips label="ID type" options={ID_TYPES} {...form.choice('idType')} />}
      <TextField
        label={isForeign ? 'Passport number (required)' : 'ID number'}
        {...DOCUMENT}
        {...field('idNumber', isForeign ? 'visaNumber' : 'notes')}
      />
      {isForeign && (
        <TextField
          label="Visa number"
          hint={`Foreign national: submit Form C on ${FORM_C_PORTAL} within 24 hours of arrival.`}
          {...DOCUMENT}
          {...field('visaNumber', 'notes')}
        />
      )}
      <TextField label="Desk notes" multiline maxLength={2000} style={styles.notes} {...field('notes')} />
      <SubmitButton
        form={form}
        atFoot
        title="Check in"
        variant="accent"
        onPress={() => form.send((body) => opsService.checkIn(open.propertyId, stay.id, body))}
      />
    </Panel>
  );
}

const styles = StyleSheet.create({
  room: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 12 },
  roomText: { ...opsStyles.title, flex: 1, fontSize: 18, lineHeight: 24 },
  notes: { minHeight: 64, textAlignVertical: 'top' },
});
