import { LeavingForm } from '@/admin/organizations/leaving-form';
import { OrganizationPage } from '@/admin/organizations/organization-page';
import { organizationsQuery } from '@/admin/organizations/organization-queries';
import { together } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';

export default function UnlinkPropertyScreen() {
  const query = together(useCurrentQuery(organizationsQuery));
  return (
    <OrganizationPage title="Unlink a property" subtitle={({ name }) => `From ${name}`} query={query}>
      {(organization) => <LeavingForm query={query} organization={organization} />}
    </OrganizationPage>
  );
}
