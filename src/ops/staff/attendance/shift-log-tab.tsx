import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { addDaysIso, shortDate } from '@/core/format/display';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { AttendanceShift } from '../../core/records/attendance';
import { useNow } from '../../core/use-now';
import { canManageStaff } from '../access-rules';
import { localParts } from '../local-time';
import type { AttendanceTabProps } from './attendance-frame';
import { breakTimes, shiftBadge, shiftTimes, staffName } from './attendance-text-rules';
import { CorrectSheet } from './correct-sheet';

/** The shifts of the last two weeks, where a forgotten check-out is put right. */
export function ShiftLogTab({ frame, userId, onChoose }: AttendanceTabProps) {
  const { userId: ownId, propertyId, keyFor, scope } = useOpenProperty();
  const [corrected, setCorrected] = useState<{ shift: AttendanceShift; to: string } | null>(null);
  const today = localParts(useNow(true, 60)).date;
  // Midnight must not take away a correction that is being typed: another range is another list.
  const to = corrected?.to ?? today;
  const from = addDaysIso(to, -13);
  const records = useCurrentQuery({
    queryKey: keyFor('attendance', 'records', userId, from),
    queryFn: () => opsService.attendanceRecords(propertyId, { userId, from, to }),
  });
  const shifts = records.data?.shifts;
  const person = shifts?.find((shift) => shift.person)?.person;
  const whose = !userId ? 'everyone' : person ? staffName(person) : 'one person';

  return (
    <>
      <LoadedList
        query={records}
        failed="Could not load shifts"
        {...frame}
        columnWidth={340}
        head={
          <Section
            title={`Shift log · ${whose}`}
            right={
              userId && <Button title="Everyone" variant="outline" size="sm" onPress={() => onChoose(null)} />
            }
            style={styles.head}
          >
            <Text style={opsStyles.caption}>Last 14 days</Text>
          </Section>
        }
        items={shifts}
        listKey={userId ?? ''}
        keyOf={({ id }) => id}
        renderItem={(shift) => (
          <RecordCard
            title={`${shortDate(shift.workDate)} · ${staffName(shift.person)}`}
            right={<Pill {...shiftBadge(shift.status)} />}
            actions={
              canManageStaff(scope) &&
              shift.userId !== ownId && (
                <Button
                  title="Correct"
                  variant="outline"
                  size="sm"
                  onPress={() => setCorrected({ shift, to })}
                />
              )
            }
          >
            <Text style={opsStyles.line}>{shiftTimes(shift)}</Text>
            {shift.breaks.map((one) => (
              <Text key={one.id} style={styles.break}>
                {breakTimes(one)}
              </Text>
            ))}
          </RecordCard>
        )}
        empty={<Notice title="No shifts in this range" />}
      />
      {corrected && (
        <CorrectSheet shift={corrected.shift} query={records} onClose={() => setCorrected(null)} />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  head: { marginBottom: 12 },
  break: { ...opsStyles.caption, fontSize: 13, lineHeight: 18, paddingLeft: 12 },
});
