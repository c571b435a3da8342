import { useRouter } from 'expo-router';
import { Text, View } from 'react-native';
import { ChoiceRow } from '@/admin/organizations/choice-row';
import { ConfirmationFields } from '@/admin/organizations/confirmation-fields';
import { ConsequenceCard } from '@/admin/organizations/consequence-card';
import type { HotelierAccount, Organization } from '@/admin/organizations/organization';
import { OrganizationPage } from '@/admin/organizations/organization-page';
import {
  hoteliersQuery,
  organizationsQuery,
  refreshOwners,
} from '@/admin/organizations/organization-queries';
import { organizationsService } from '@/admin/organizations/organizations-service';
import {
  canChooseOwnership,
  canSubmitTransfer,
  emptyTransferForm,
  missingForTransfer,
  ownerLine,
  transferPayload,
  transferTargets,
  transferWarning,
} from '@/admin/organizations/transfer-rules';
import { showAlert } from '@/core/device/alert';
import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import { backOrAreaHome } from '@/core/navigation/back';
import { together, type Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Field } from '@/core/ui/fields/field';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { AtFoot } from '@/core/ui/screen/at-foot';
import { opsStyles } from '@/core/ui/screen/ops-styles';

type Data = [Organization[], HotelierAccount[]];

export default function TransferOwnershipScreen() {
  const query = together(useCurrentQuery(organizationsQuery), useCurrentQuery(hoteliersQuery));
  return (
    <OrganizationPage title="Change owner" subtitle={({ name }) => name} query={query}>
      {(organization, data) => <TransferForm query={query} data={data} organization={organization} />}
    </OrganizationPage>
  );
}

interface TransferFormProps {
  query: Reading<Data>;
  data: Data;
  organization: Organization;
}

function TransferForm({ query, data, organization }: TransferFormProps) {
  const router = useRouter();
  const form = useRecordForm(
    query,
    data,
    emptyTransferForm,
    (entries) => ({ ok: true, value: transferPayload(entries) }),
    {
      refresh: refreshOwners,
      objection: (latest, shown) =>
        consequences(latest) === consequences(shown)
          ? null
          : 'The organization has changed meanwhile. Read again who gives and gets which hotels.',
      isDone: isTransferred,
      onDone() {
        showAlert(
          'Ownership transferred',
          `${organization.name} and its hotels now belong to the new owner.`,
        );
        backOrAreaHome(router);
      },
      onFailed: (failure) => showAlert('Transfer failed', failure),
    },
  );
  const { entries, edit, isLocked } = form;
  const targets = transferTargets(data[1], organization);
  const missing = missingForTransfer(organization, entries, targets);

  const organizationIn = ([organizations]: Data) => organizations.find(({ id }) => id === organization.id);
  /** What the administrator has read, and agrees to. */
  function consequences(now: Data): string | undefined {
    const changed = organizationIn(now);
    return (
      changed &&
      `${ownerLine(changed)} ${transferWarning(changed, entries, transferTargets(now[1], changed))}`
    );
  }
  function isTransferred(now: Data): true | undefined {
    const changed = organizationIn(now);
    return (changed && (changed.owner?.id ?? '') === entries.ownerUserId) || undefined;
  }

  return (
    <>
      <Field label="Current owner">
        <Text style={opsStyles.title}>{ownerLine(organization)}</Text>
      </Field>
      <ConsequenceCard
        tone="danger"
        title="This moves the hotels too, not only Operations."
        text={transferWarning(organization, entries, targets)}
      />
      <RadioChips
        label="New ownership"
        options={[
          { value: 'hotelier', label: 'Hotelier' },
          {
            value: 'platform',
            label: 'Platform-managed',
            disabled: !canChooseOwnership(organization, 'platform'),
          },
        ]}
        value={entries.ownership}
        onChange={(ownership) => edit({ ownership, ownerUserId: '' })}
        disabled={isLocked}
      />
      {entries.ownership === 'hotelier' && (
        <Field label="New owner">
          <View role="radiogroup" aria-label="New owner">
            {targets.map(({ id, name, email }) => (
              <ChoiceRow
                key={id}
                radio
                chosen={id === entries.ownerUserId}
                title={name}
                detail={email}
                disabled={isLocked}
                onPress={() => edit({ ownerUserId: id })}
              />
            ))}
          </View>
          {targets.length === 0 && (
            <Text style={opsStyles.line}>
              No other active hotelier accounts. Demo review accounts can&apos;t own hotels.
            </Text>
          )}
        </Field>
      )}
      <ConfirmationFields form={form} reason="e.g. Razedo sold to new owner" name={organization.name} />
      <AtFoot>
        {missing.length > 0 && !isLocked && (
          <Text style={[opsStyles.line, { marginBottom: 8 }]}>Still missing: {missing.join(', ')}.</Text>
        )}
        <SubmitButton
          form={form}
          title="Transfer ownership"
          variant="danger"
          disabled={!canSubmitTransfer(organization, entries, targets)}
          onPress={() => form.send((body) => organizationsService.transferOwnership(organization.id, body))}
        />
      </AtFoot>
    </>
  );
}
