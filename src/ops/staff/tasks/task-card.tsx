import { use, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { FillsRow } from '@/core/ui/cards/record-card';
import { heading } from '@/core/ui/screen/heading';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import type { OpsTask } from '../../core/records/task';
import { taskStatusBadge, type TaskBadge } from './task-rules';

interface TaskCardProps {
  task: OpsTask;
  /** Line by line. */
  badges: readonly (readonly TaskBadge[])[];
  /** Stands beside the last line of badges. */
  aside?: ReactNode;
  /** What can be done with it. */
  children?: ReactNode;
}

/** Read while walking down a corridor: which room comes first, then what to do there. */
export function TaskCard({ task, badges, aside, children }: TaskCardProps) {
  const { roomNumber, title, description, completionNotes } = task;
  // Above the buttons, which then stand at the foot.
  const fills = use(FillsRow) && styles.fills;
  return (
    <Card edge={taskStatusBadge(task).tone} style={[styles.card, fills]}>
      <View>
        <Text {...heading(2)} style={styles.title}>
          {!!roomNumber && <Text style={styles.room}>{`Room ${roomNumber}`}</Text>}
          {roomNumber ? ` · ${title}` : title}
        </Text>
        {!!description && <Text style={styles.line}>{description}</Text>}
      </View>
      <View style={[styles.badges, !completionNotes && fills]}>
        {badges.map((line, index) => (
          <View key={index} style={styles.badgeLine}>
            <View style={styles.pills}>
              {line.map(({ text, tone }) => (
                <Pill key={text} large text={text} tone={tone} />
              ))}
            </View>
            {index === badges.length - 1 && aside}
          </View>
        ))}
      </View>
      {!!completionNotes && <Text style={[styles.line, fills]}>{`Notes: ${completionNotes}`}</Text>}
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: 12 },
  fills: { flexGrow: 1 },
  title: { fontSize: 17, lineHeight: 30, fontWeight: '700', color: THEME.colors.text },
  room: { fontSize: 26, fontWeight: '800' },
  line: { ...opsStyles.line, marginTop: 0 },
  badges: { gap: 6 },
  badgeLine: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  pills: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
});
