/*
 * Creates an organization with its first hotels or, when one is passed in, adds hotels to it. The
 * entries hold the owner and the chosen hotels, and the list on offer is derived from them and the
 * candidates at each render. On submit the rules look for an error first; without one, the form
 * gets the matching request and the question to confirm. Whether it worked can be told from the
 * organizations by isLinked, after which a message appears and the screen closes.
 */
import { useRouter } from 'expo-router';
import { Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { SubmitButton } from '@/core/form/submit-button';
import { useNewRecordForm } from '@/core/form/use-record-form';
import { backOrAreaHome } from '@/core/navigation/back';
import type { Reading } from '@/core/query/reading';
import { Notice } from '@/core/ui/cards/notice';
import { Field } from '@/core/ui/fields/field';
import { INPUT } from '@/core/ui/fields/input-kinds';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { ChoiceRow } from './choice-row';
import {
  assignPayload,
  blockedPropertyCount,
  confirmMessage,
  createPayload,
  eligibleProperties,
  formForOrganization,
  hasName,
  historyNote,
  isDemoOwner,
  newOnboardForm,
  onboardError,
  onboardSuccessMessage,
  toggleProperty,
  VANISHED,
  withoutVanished,
  withOwner,
} from './onboarding-rules';
import type { CandidateProperty, OnboardingCandidates, Organization } from './organization';
import { refreshOrganizations } from './organization-queries';
import { organizationsService, type LinkResult } from './organizations-service';
import { ownerLine } from './transfer-rules';

/**
 * The order in the query's pair matters: isLinked takes the organizations from the first place.
 */
interface OnboardFormProps {
  query: Reading<[Organization[], OnboardingCandidates]>;
  candidates: OnboardingCandidates;
  /** That hotels are added to; left out for a new one. */
  organization?: Organization;
}

export function OnboardForm({ query, candidates, organization }: OnboardFormProps) {
  const router = useRouter();
  const isAdding = organization !== undefined;
  // For an existing organization the ownership and owner are filled in from it, and the name stays
  // empty because it isn't sent. The target keeps an attempt for one organization apart from those
  // for others and for a new one.
  const form = useNewRecordForm(query, organization ? formForOrganization(organization) : newOnboardForm(), {
    target: ['onboarding', organization?.id ?? 'new'],
    refresh: refreshOrganizations,
    isDone: isLinked,
    // The reply can be missing. The number of staff restored then counts as 0, and the message
    // says only that the hotels were added or the organization onboarded.
    onDone(reply?: LinkResult) {
      showAlert(onboardSuccessMessage(isAdding, reply?.staffRestored));
      backOrAreaHome(router);
    },
  });
  const { entries, edit, isLocked } = form;
  const { ownership, ownerUserId, propertyIds } = entries;
  // For a hotelier's organization this is empty until an owner is chosen, which is when the list
  // says “Choose the owner first.”
  const eligible = eligibleProperties(candidates, ownership, ownerUserId);
  // Counts across all candidates, whatever owner is chosen, so the hint stays the same when the
  // owner changes.
  const blocked = blockedPropertyCount(candidates);

  /** A colleague may have linked the same hotels to another organization. */
  function isLinked([organizations]: [Organization[], OnboardingCandidates]): boolean {
    // A new organization's id isn't known here, so it is found by name, trimmed just as
    // createPayload sends it: “ Lakeview ” is looked for as “Lakeview”.
    const home = organizations.find(({ id, name }) =>
      organization ? id === organization.id : name === entries.name.trim(),
    );
    // All chosen hotels must be there: with h1 and h2 chosen, a home with only h1 isn't enough,
    // while one with h1, h2 and h3 is. An empty choice would pass, but submit never sends one.
    return !!home && propertyIds.every((chosen) => home.properties.some(({ id }) => id === chosen));
  }

  function submit() {
    const error = onboardError(entries, candidates, isAdding);
    // The rules check the name before anything else, so a bad name is always the error reported
    // and its field can be marked. Other errors belong to no single field.
    form.refuse(error, isAdding || hasName(entries) ? undefined : 'name');
    // Vanished hotels are no longer listed and so couldn't be unticked; left in the choice, they
    // would block every further attempt. If h2 of h1 and h2 was linked elsewhere, h1 stays chosen,
    // but submit still stops below so that the new choice can be looked at.
    if (error === VANISHED) edit(withoutVanished(entries, candidates));
    if (error) return;
    // Adding sends just the hotels and the note; creating also sends the name and ownership, and
    // an owner's id only for a hotelier.
    form.send(
      () =>
        organization
          ? organizationsService.assignProperties(organization.id, assignPayload(entries))
          : organizationsService.create(createPayload(entries)),
      {
        title: isAdding ? 'Add properties?' : 'Create organization?',
        message: confirmMessage(entries, organization?.name),
        confirmLabel: isAdding ? 'Add' : 'Create',
      },
    );
  }

  // Name and owner can be set only for a new organization. Each press on an ownership or a
  // hotelier goes through withOwner and so empties the chosen hotels, even if the same hotelier is
  // pressed again.
  return (
    <>
      <Text style={[opsStyles.line, { marginBottom: 16 }]}>
        Only hotels not yet in an organization, and owned by the organization&apos;s owner, can be linked.
        Every change is written to the audit log.
      </Text>
      {organization ? (
        <Text style={[opsStyles.title, { marginBottom: 16 }]}>
          {organization.owner ? `Owner: ${ownerLine(organization)}` : ownerLine(organization)}
        </Text>
      ) : (
        <>
          <TextField
            label="Organization name"
            placeholder="e.g. Lakeview Hotels Pvt Ltd"
            maxLength={255}
            {...INPUT.company}
            {...form.text('name')}
          />
          <RadioChips
            label="Ownership"
            options={[
              { value: 'hotelier', label: 'Hotelier-owned' },
              { value: 'platform', label: 'Platform-managed' },
            ]}
            value={ownership}
            onChange={(chosen) => edit(withOwner(entries, chosen, ''))}
            disabled={isLocked}
          />
          {ownership === 'hotelier' && (
            <Field label="Owner (hotelier)">
              <View role="radiogroup" aria-label="Owner (hotelier)">
                {candidates.hoteliers.map(
                  ({ id, name, email, isDemoReviewAccount, unlinkedPropertyCount }) => (
                    <ChoiceRow
                      key={id}
                      radio
                      chosen={id === ownerUserId}
                      title={isDemoReviewAccount ? `${name} · DEMO REVIEW ACCOUNT` : name}
                      detail={[email, `${unlinkedPropertyCount ?? 0} unlinked`].filter(Boolean).join(' · ')}
                      disabled={isLocked}
                      onPress={() => edit(withOwner(entries, 'hotelier', id))}
                    />
                  ),
                )}
              </View>
              {candidates.hoteliers.length === 0 && (
                <Text style={opsStyles.line}>No active hotelier accounts.</Text>
              )}
            </Field>
          )}
        </>
      )}
      {isDemoOwner(candidates, ownerUserId) && (
        <Notice
          tone="warning"
          title="This is a store-review demo account whose password is shared with app reviewers. Only onboard its hotels if they are demo hotels."
        />
      )}
      <Field
        label={`Properties (${propertyIds.length} selected, max ${candidates.maxPropertiesPerRequest})`}
        hint={
          blocked > 0
            ? `${blocked} unlinked hotel(s) have an owner account that cannot own an organization and are not listed.`
            : null
        }
      >
        {eligible.map((property) => (
          <ChoiceRow
            key={property.id}
            chosen={propertyIds.includes(property.id)}
            title={property.name}
            detail={placeAndOwner(property)}
            warning={historyNote(property, organization?.id)}
            disabled={isLocked}
            onPress={() => edit({ propertyIds: toggleProperty(propertyIds, property.id) })}
          />
        ))}
        {eligible.length === 0 && (
          <Text style={opsStyles.line}>
            {ownership === 'platform'
              ? 'No unlinked hotels owned by a platform admin.'
              : ownerUserId
                ? 'This hotelier has no unlinked hotels.'
                : 'Choose the owner first.'}
          </Text>
        )}
      </Field>
      <TextField
        label="Note (audit log)"
        placeholder="e.g. Contract signed 27 Oct, requested by owner"
        maxLength={500}
        {...form.text('note')}
      />
      <SubmitButton
        atFoot
        form={form}
        title={isAdding ? 'Add properties' : 'Create organization'}
        onPress={submit}
      />
    </>
  );
}

/**
 * A status is mentioned only when it isn't active, with underscores turned into blanks: a hotel in
 * Udaipur owned by Asha with the status “on_hold” gives “Udaipur · owner Asha · on hold”.
 */
function placeAndOwner({ city, owner, status }: CandidateProperty): string {
  const parts = [city, owner ? `owner ${owner.name}` : 'no owner'];
  if (status !== 'active') parts.push(status.replaceAll('_', ' '));
  // Leaves out an empty city, so the line doesn't begin with a separator.
  return parts.filter(Boolean).join(' · ');
}
