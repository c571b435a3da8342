import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { Organization } from '@/admin/organizations/organization';
import { statusToggle } from '@/admin/organizations/organization-changes';
import { organizationsQuery, refreshOrganizations } from '@/admin/organizations/organization-queries';
import { organizationsService } from '@/admin/organizations/organizations-service';
import { RenameSheet } from '@/admin/organizations/rename-sheet';
import { ownerLine } from '@/admin/organizations/transfer-rules';
import { showAlert } from '@/core/device/alert';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { LoadErrorCard } from '@/core/ui/screen/load-error';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useRecordWrites, type RecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';

export default function AdminOrganizationsScreen() {
  const router = useRouter();
  const organizations = useCurrentQuery(organizationsQuery);
  const writeTo = useRecordWrites(organizations, refreshOrganizations);
  const [renamedId, setRenamedId] = useState<string | null>(null);
  const renamed = organizations.data?.find(({ id }) => id === renamedId);
  const onboard = () => router.navigate('/(admin)/organizations/onboard');
  return (
    <>
      <LoadedList
        query={organizations}
        failed="Could not load organizations"
        Failure={LoadErrorCard}
        title="Organizations"
        subtitle="Vantrel customers"
        rightAction={<Button title="+ Onboard" size="sm" onPress={onboard} />}
        items={organizations.data}
        keyOf={({ id }) => id}
        columnWidth={360}
        renderItem={(organization) => (
          <OrganizationCard
            organization={organization}
            write={writeTo(organization.id)}
            onRename={() => setRenamedId(organization.id)}
          />
        )}
        empty={
          <EmptyState
            title="No organizations yet"
            description="Razedo get Operations access only after you onboard them to an organization. Nothing is created automatically."
            actionLabel="Onboard organization"
            onAction={onboard}
          />
        }
      />
      {renamed && (
        <RenameSheet
          key={renamed.id}
          organizations={organizations}
          organization={renamed}
          onClose={() => setRenamedId(null)}
        />
      )}
    </>
  );
}

interface OrganizationCardProps {
  organization: Organization;
  write: RecordWrite<Organization[]>;
  onRename: () => void;
}

function OrganizationCard({ organization, write, onRename }: OrganizationCardProps) {
  const router = useRouter();
  const { id, name, status, properties, staffCount } = organization;
  const { next, label, ...question } = statusToggle(organization);
  const isActive = status === 'active';

  const changeStatus = () =>
    write.run(() => organizationsService.setStatus(id, next), {
      question: { ...question, confirmLabel: label, destructive: isActive },
      isDone: (list) => list.some((one) => one.id === id && one.status === next),
      onDone: () => showAlert(next === 'suspended' ? 'Organization suspended' : 'Organization reactivated'),
      onFailed: (failure) => showAlert('Could not change status', failure),
    });
  const step = (title: string, screen: 'onboard' | 'move' | 'unlink' | 'transfer') => (
    <Button
      title={title}
      accessibilityLabel={`${title}: ${name}`}
      variant="outline"
      size="sm"
      style={styles.action}
      onPress={() => router.navigate({ pathname: `/(admin)/organizations/${screen}`, params: { id } })}
    />
  );
  return (
    <RecordCard
      title={name}
      caption={ownerLine(organization)}
      right={!isActive && <Pill text="Suspended" tone="danger" />}
      actions={
        <>
          <Button
            title="Rename"
            accessibilityLabel={`Rename: ${name}`}
            variant="outline"
            size="sm"
            disabled={write.isBusy}
            style={styles.action}
            onPress={onRename}
          />
          {step('Add properties', 'onboard')}
          {properties.length > 0 && step('Move a property', 'move')}
          {properties.length > 0 && step('Unlink a property', 'unlink')}
          <Button
            title={label}
            accessibilityLabel={`${label}: ${name}`}
            variant={isActive ? 'dangerOutline' : 'outline'}
            size="sm"
            style={styles.action}
            loading={write.isRunning()}
            disabled={write.isOutdated}
            onPress={changeStatus}
          />
          {step('Change owner', 'transfer')}
        </>
      }
    >
      <Text style={opsStyles.line}>{properties.map((hotel) => hotel.name).join(', ') || 'No hotels'}</Text>
      <Text style={opsStyles.caption}>{staffCount ?? 0} staff</Text>
      <WriteNotice write={{ ...write, failure: null }} />
    </RecordCard>
  );
}

// Two to a row.
const styles = StyleSheet.create({ action: { flexGrow: 1, flexBasis: '45%' } });
