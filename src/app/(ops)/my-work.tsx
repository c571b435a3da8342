import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Notice } from '@/core/ui/cards/notice';
import { Segmented } from '@/core/ui/fields/segmented';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import { HistoryTab } from '@/ops/staff/my-work/history-tab';
import { MyTasksList, useMyTasks } from '@/ops/staff/my-work/my-tasks-list';
import { ProfileCard } from '@/ops/staff/my-work/profile-card';
import { RestTab } from '@/ops/staff/my-work/rest-tab';
import { TodayTab } from '@/ops/staff/my-work/today-tab';

const FAILED = 'Could not load your profile';

const TABS = [
  { value: 'today', label: 'Today' },
  { value: 'tasks', label: 'My tasks' },
  { value: 'rest', label: 'Rest & leave', isForStaff: true },
  { value: 'history', label: 'History', isForStaff: true },
] as const;
type Tab = (typeof TABS)[number]['value'];

export default function MyWorkScreen() {
  return (
    <OpsGate screen="my-work">
      <MyWork />
    </OpsGate>
  );
}

function MyWork() {
  const { propertyId, property, keyFor } = useOpenProperty();
  const queryClient = useQueryClient();
  const pull = usePull(() => queryClient.invalidateQueries({ queryKey: keyFor('me') }));
  const profile = useCurrentQuery({
    queryKey: keyFor('me', 'profile'),
    queryFn: () => opsService.myProfile(propertyId),
  });
  const isStaff = !!profile.data;
  const [chosen, setChosen] = useState<Tab>('today');
  const tabs = TABS.filter((tab) => isStaff || !('isForStaff' in tab));
  const { value: tab } = tabs.find(({ value }) => value === chosen) ?? TABS[0];
  const myTasks = useMyTasks(tab === 'tasks');

  const frame = {
    title: 'My work',
    subtitle: property.name,
    notice: refreshFailure(profile, FAILED),
    ...pull,
    head: (
      <>
        <Loaded query={profile} failed={FAILED} quiet>
          {(found) =>
            found ? (
              <ProfileCard profile={found} />
            ) : (
              <Notice
                title="Owner view"
                message="Attendance and rest requests are for staff members. Open Attendance & leave to see everyone’s time."
              />
            )
          }
        </Loaded>
        <Segmented options={tabs} value={tab} onChange={setChosen} />
      </>
    ),
  };
  if (tab === 'tasks') return <MyTasksList frame={frame} {...myTasks} />;
  if (tab === 'rest') return <RestTab frame={frame} />;
  if (tab === 'history') return <HistoryTab frame={frame} />;
  return <TodayTab frame={frame} isStaff={isStaff} />;
}
