import { useRouter } from 'expo-router';
import { Fragment, type ReactNode } from 'react';
import { backOrAreaHome } from '@/core/navigation/back';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { usePull } from '@/core/query/use-pull';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import type { Organization } from './organization';

interface OrganizationPageProps<Data extends [Organization[], ...unknown[]]> {
  title: string;
  subtitle: (organization: Organization) => string;
  query: Reading<Data>;
  /** The form for the organization that the route names. */
  children: (organization: Organization, data: Data) => ReactNode;
}

/** The frame of the screens that change one organization, on nothing older than their opening. */
export function OrganizationPage<Data extends [Organization[], ...unknown[]]>({
  title,
  subtitle,
  query,
  children,
}: OrganizationPageProps<Data>) {
  const router = useRouter();
  const { id } = useRouteTexts();
  const pull = usePull(query.refetch);
  const frame = (state: ReactNode) => <OpsScreen title={title}>{state}</OpsScreen>;
  return (
    <Loaded query={query} failed="Could not load" afresh quiet frame={frame}>
      {(data) => {
        const organization = data[0].find((one) => one.id === id);
        if (!organization) {
          return frame(
            <EmptyState
              title="Organization not found"
              description="It may have been removed. Go back and refresh."
              actionLabel="Back"
              onAction={() => backOrAreaHome(router)}
            />,
          );
        }
        return (
          <OpsScreen
            title={title}
            subtitle={subtitle(organization)}
            notice={refreshFailure(query, 'Could not load')}
            {...pull}
          >
            <Fragment key={id}>{children(organization, data)}</Fragment>
          </OpsScreen>
        );
      }}
    </Loaded>
  );
}
