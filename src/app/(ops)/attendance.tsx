import { useState } from 'react';
import { usePull } from '@/core/query/use-pull';
import { Segmented } from '@/core/ui/fields/segmented';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { canManageStaff } from '@/ops/staff/access-rules';
import { ReportTab } from '@/ops/staff/attendance/report-tab';
import { RequestsTab } from '@/ops/staff/attendance/requests-tab';
import { ShiftLogTab } from '@/ops/staff/attendance/shift-log-tab';
import { TodayTab } from '@/ops/staff/attendance/today-tab';
import { useRefreshAttendance } from '@/ops/staff/attendance/use-refresh-attendance';

const TABS = [
  { value: 'today', label: 'Today', Tab: TodayTab },
  { value: 'requests', label: 'Requests', Tab: RequestsTab },
  { value: 'report', label: 'Time contributed', Tab: ReportTab },
  { value: 'log', label: 'Shift log', Tab: ShiftLogTab },
] as const;

export default function AttendanceScreen() {
  return (
    <OpsGate screen="attendance">
      <Attendance />
    </OpsGate>
  );
}

function Attendance() {
  const { property, scope } = useOpenProperty();
  const pull = usePull(useRefreshAttendance());
  const [chosen, setChosen] = useState<(typeof TABS)[number]['value']>('today');
  const [userId, setUserId] = useState<string | null>(null);
  const tabs = TABS.filter(({ value }) => value !== 'requests' || canManageStaff(scope));
  const { value: tab, Tab } = tabs.find(({ value }) => value === chosen) ?? TABS[0];

  return (
    <Tab
      frame={{
        title: 'Attendance & leave',
        subtitle: property.name,
        top: <Segmented options={tabs} value={tab} onChange={setChosen} />,
        ...pull,
      }}
      userId={userId}
      onChoose={(person) => {
        setUserId(person);
        setChosen('log');
      }}
    />
  );
}
