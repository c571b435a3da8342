import { OnboardForm } from '@/admin/organizations/onboard-form';
import { OrganizationPage } from '@/admin/organizations/organization-page';
import { candidatesQuery, organizationsQuery } from '@/admin/organizations/organization-queries';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { together } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { OpsScreen } from '@/core/ui/screen/ops-screen';

/** Makes an organization, or adds hotels to the one that the route names. */
export default function OnboardScreen() {
  const isAdding = !!useRouteTexts().id;
  const query = together(useCurrentQuery(organizationsQuery), useCurrentQuery(candidatesQuery));
  const pull = usePull(query.refetch);
  if (isAdding) {
    return (
      <OrganizationPage title="Add properties" subtitle={({ name }) => name} query={query}>
        {(organization, [, candidates]) => (
          <OnboardForm query={query} candidates={candidates} organization={organization} />
        )}
      </OrganizationPage>
    );
  }
  return (
    <OpsScreen title="Onboard organization" notice={refreshFailure(query, 'Could not load')} {...pull}>
      <Loaded query={query} failed="Could not load" afresh quiet>
        {([, candidates]) => <OnboardForm query={query} candidates={candidates} />}
      </Loaded>
    </OpsScreen>
  );
}
