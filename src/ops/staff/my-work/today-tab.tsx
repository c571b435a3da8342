import { useRouter } from 'expo-router';
import { Parts, useParts } from '@/core/query/loaded-part';
import { ModuleLink } from '@/core/ui/cards/module-link';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { isLiveTask } from '../../core/alerts/fnb-task-rules';
import { useMyFnbTasks } from '../../core/alerts/use-my-fnb-tasks';
import { AttendanceCard } from '../../core/attendance-card';
import type { WorkFrame } from './work-frame';

export function TodayTab({ frame, isStaff }: { frame: WorkFrame; isStaff: boolean }) {
  const { head, notice, ...screen } = frame;
  const router = useRouter();
  const parts = useParts();
  const waiting = useMyFnbTasks().data?.tasks.filter(isLiveTask);
  return (
    <OpsScreen
      {...screen}
      notice={
        <>
          {notice}
          {parts.notice}
        </>
      }
    >
      {head}
      <ModuleLink
        title="My F&B tasks"
        hint="Deliveries and table service assigned to you"
        badge={waiting?.length}
        onPress={() => router.navigate('/(ops)/fnb-tasks')}
      />
      {isStaff && (
        <Parts report={parts.report}>
          <AttendanceCard />
        </Parts>
      )}
    </OpsScreen>
  );
}
