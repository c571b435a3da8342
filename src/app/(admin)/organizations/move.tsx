import { LeavingForm } from '@/admin/organizations/leaving-form';
import { OrganizationPage } from '@/admin/organizations/organization-page';
import { organizationsQuery } from '@/admin/organizations/organization-queries';
import { moveTargets } from '@/admin/organizations/property-move-rules';
import { together } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';

export default function MovePropertyScreen() {
  const query = together(useCurrentQuery(organizationsQuery));
  return (
    <OrganizationPage title="Move a property" subtitle={({ name }) => `From ${name}`} query={query}>
      {(organization, [organizations]) => (
        <LeavingForm
          query={query}
          organization={organization}
          targets={moveTargets(organizations, organization)}
        />
      )}
    </OrganizationPage>
  );
}
