/*
 * Moves a hotel to another organization or unlinks it, depending on whether targets are given.
 * Choosing a hotel starts a check for open work, whose outcome is shown and also goes into the
 * rules that submit applies. Only when these find no error is the request handed to the form,
 * together with the question to confirm. The form judges by hasLeft, from the list of
 * organizations, whether the hotel has left; then the screen closes.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { apiError } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import { SubmitButton } from '@/core/form/submit-button';
import { useNewRecordForm } from '@/core/form/use-record-form';
import { backOrAreaHome } from '@/core/navigation/back';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Field } from '@/core/ui/fields/field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { ChoiceRow } from './choice-row';
import { ConfirmationFields } from './confirmation-fields';
import { ConsequenceCard } from './consequence-card';
import type { OpenWork, Organization } from './organization';
import { moveCheckQuery, refreshOrganizations } from './organization-queries';
import { organizationsService } from './organizations-service';
import {
  emptyMoveForm,
  fieldOf,
  moveError,
  movePayload,
  moveWarning,
  openWorkLines,
  unlinkError,
  unlinkPayload,
  unlinkWarning,
} from './property-move-rules';

/**
 * An empty list of targets still means moving: the form then says that no other organization has
 * the same owner. Only leaving the list out means unlinking.
 */
interface LeavingFormProps {
  query: Reading<[Organization[]]>;
  organization: Organization;
  /** Where the hotel can move to; left out to unlink it. */
  targets?: Organization[];
}

/** Takes a hotel out of its organization. */
export function LeavingForm({ query, organization, targets }: LeavingFormProps) {
  const router = useRouter();
  // Kept outside the form's entries because the form's own target below needs the chosen hotel
  // before the form exists.
  const [propertyId, setPropertyId] = useState('');
  const form = useNewRecordForm(query, emptyMoveForm(), {
    // An attempt without an answer concerns its own hotel only.
    target: [targets ? 'move' : 'unlink', organization.id, propertyId],
    refresh: refreshOrganizations,
    isDone: hasLeft,
    onDone() {
      showAlert(targets ? 'Property moved' : 'Property unlinked');
      backOrAreaHome(router);
    },
  });
  const { edit, isLocked } = form;
  // The rules and payloads need these entries, as form.entries alone doesn't follow the choice of
  // hotel.
  const entries = { ...form.entries, propertyId };
  // Undefined before a choice, and also when a reloaded organization no longer has the hotel. Then
  // the check stays off, the confirmation can't be typed and submit sends nothing.
  const property = organization.properties.find(({ id }) => id === propertyId);
  const check = useCurrentQuery({
    ...moveCheckQuery(organization.id, propertyId),
    enabled: property !== undefined,
  });

  // When moving from A to B, a hotel still in A gives A, which isn't B, so it hasn't left; once it
  // is in B the ids match. When unlinking, it must be found in no organization, so that undefined
  // equals undefined.
  function hasLeft([organizations]: [Organization[]]): boolean {
    const home = organizations.find(({ properties }) => properties.some(({ id }) => id === propertyId));
    return home?.id === (targets ? entries.targetOrganizationId : undefined);
  }

  function submit() {
    // An error outweighs data, so a result left from an earlier check can't vouch for the hotel
    // once a later check has failed.
    const result = check.isError ? null : (check.data ?? null);
    // While a failed check is being repeated, its old error isn't passed on; the rules then get
    // neither a result nor a failure.
    const failure = check.isError && !check.isFetching ? apiError(check.error) : undefined;
    const error = targets
      ? moveError(entries, organization, targets, result, failure)
      : unlinkError(entries, organization, result, failure);
    // Called without an error too, passing on that there is none. The hotel's name helps to find
    // the field that the message belongs to.
    form.refuse(error, fieldOf(error, property?.name));
    if (error || !property) return;
    if (targets) {
      // Looked up only for its name in the question; the payload is built from the entries.
      const target = targets.find(({ id }) => id === entries.targetOrganizationId);
      form.send(() => organizationsService.moveProperty(organization.id, property.id, movePayload(entries)), {
        title: 'Move property?',
        message: `Move ${property.name} and its whole history from ${organization.name} to ${target?.name}?`,
        confirmLabel: 'Move',
        destructive: true,
      });
    } else {
      form.send(
        () => organizationsService.unlinkProperty(organization.id, property.id, unlinkPayload(entries)),
        {
          title: 'Unlink property?',
          message: `Unlink ${property.name} from ${organization.name}? Its Operations stop until it is onboarded again.`,
          confirmLabel: 'Unlink',
          destructive: true,
        },
      );
    }
  }

  return (
    <>
      {targets ? (
        <ConsequenceCard
          tone="warning"
          title="The hotel's whole Operations history moves with it."
          text={moveWarning(organization)}
        />
      ) : (
        <ConsequenceCard
          tone="danger"
          title="Operations stops for this hotel until it is onboarded again."
          text={unlinkWarning(organization)}
        />
      )}
      <Field label="Property">
        <View role="radiogroup" aria-label="Property">
          {organization.properties.map(({ id, name, city }) => (
            <ChoiceRow
              key={id}
              radio
              chosen={id === propertyId}
              title={name}
              detail={city}
              disabled={isLocked}
              onPress={() => {
                // The typed name confirmed the hotel chosen before, so it is emptied with each
                // press, even on the same hotel.
                setPropertyId(id);
                edit({ confirmName: '' });
              }}
            />
          ))}
        </View>
      </Field>
      {property && (
        <CheckResult
          check={check}
          free={
            targets ? 'No open work: this property can move.' : 'No open work: this property can be unlinked.'
          }
        />
      )}
      {targets && (
        <Field label="Move to">
          <View role="radiogroup" aria-label="Move to">
            {targets.map(({ id, name, status, properties }) => (
              <ChoiceRow
                key={id}
                radio
                chosen={id === entries.targetOrganizationId}
                title={name}
                {...(status === 'active'
                  ? { detail: `${properties.length} hotel(s)` }
                  : { warning: 'Suspended: its owner and staff can’t open the hotel until reactivated' })}
                disabled={isLocked}
                onPress={() => edit({ targetOrganizationId: id })}
              />
            ))}
          </View>
          {targets.length === 0 && (
            <Text style={opsStyles.line}>
              No other organization has the same owner. To give hotels to a different owner, use Change owner
              on the whole organization.
            </Text>
          )}
        </Field>
      )}
      <ConfirmationFields
        form={form}
        reason={
          targets
            ? "e.g. Hotel transferred to the owner's second company"
            : 'e.g. Owner paused Operations for renovation'
        }
        name={property?.name}
      />
      <SubmitButton
        atFoot
        form={form}
        title={targets ? 'Move property' : 'Unlink property'}
        variant="danger"
        disabled={check.isLoading}
        onPress={submit}
      />
    </>
  );
}

/** Whether anything is left open at the chosen hotel. */
function CheckResult({ check, free }: { check: Reading<OpenWork>; free: string }) {
  const { data, isError, error, isFetching, refetch } = check;
  // The spinner shows only while there is neither a result nor an error. Later checks leave the
  // card in place and show their progress on its button.
  if (!isError && !data) {
    return <ActivityIndicator accessibilityLabel="Checking the property…" style={styles.result} />;
  }
  const lines = openWorkLines(data ?? null);
  // The error has to be ruled out as well: without a result, an empty list of lines would not mean
  // that the hotel is free.
  if (!isError && lines.length === 0) return <Text style={[styles.result, styles.free]}>{free}</Text>;
  // One card serves both cases. After a failed check it has no title, as nothing is known of open
  // work; otherwise each line gets its own bullet.
  return (
    <ConsequenceCard
      tone="danger"
      title={isError ? undefined : "Close this property's open work first:"}
      text={isError ? apiError(error) : lines.map((line) => `• ${line}`).join('\n')}
    >
      <Button
        title="Check again"
        variant="outline"
        size="sm"
        loading={isFetching}
        onPress={() => void refetch()}
        style={styles.again}
      />
    </ConsequenceCard>
  );
}

const styles = StyleSheet.create({
  result: { alignSelf: 'flex-start', marginBottom: THEME.spacing.md },
  free: { fontSize: 15, lineHeight: 21, fontWeight: '600', color: TONE_COLORS.success.text },
  again: { alignSelf: 'flex-start' },
});
