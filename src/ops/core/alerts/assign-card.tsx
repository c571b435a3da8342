import { useState, type ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Chip } from '@/core/ui/fields/chip';
import { FormError } from '@/core/ui/fields/form-error';
import { heading } from '@/core/ui/screen/heading';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { COLUMN } from '@/core/ui/screen/page-styles';
import { SidewaysRow } from '@/core/ui/screen/sideways-row';
import { THEME } from '@/core/ui/theme';
import type { RecordWrite } from '@/core/write/use-record-writes';
import { useOpenProperty } from '../ops-provider';
import { taskAssigneesQuery } from '../ops-queries';
import { opsService } from '../ops-service';
import { assigneeChoices, waiterChoices, type AssignItem } from './assign-rules';

/** So much room shows the texts, the people and the buttons beside each other. */
const ONE_ROW = 840;

interface AssignCardProps {
  item: AssignItem;
  /** How many more wait behind it. */
  others: number;
  write: Pick<RecordWrite<unknown>, 'isSending' | 'failure'>;
  /** Nobody can be given it any more: the card only says why. */
  isGone: boolean;
  isResting: boolean;
  onLater: () => void;
  onOpen: () => void;
  onAssign: (staffId: string) => void;
}

/** One piece of waiting work with the people who can be given it. Drawn with the item's key. */
export function AssignCard({
  item,
  others,
  write: { isSending, failure },
  isGone,
  isResting,
  onLater,
  onOpen,
  onAssign,
}: AssignCardProps) {
  const staff = useStaffFor(item);
  const [chosenId, setChosenId] = useState<string | null>(null);
  const chosen = staff.data?.find(({ userId }) => userId === chosenId);
  const isWide = useWindowDimensions().width >= ONE_ROW;

  const more = others > 0 && <Text style={styles.others}>{`+${others} more waiting`}</Text>;
  const otherWays = (
    <View>
      <View style={styles.buttons}>
        <Button
          title={isGone ? 'OK' : 'Later'}
          variant="secondary"
          size="sm"
          disabled={isResting || isSending}
          onPress={onLater}
        />
        <Button title="Open" variant="secondary" size="sm" disabled={isResting} onPress={onOpen} />
      </View>
      {!isWide && more}
    </View>
  );

  return (
    <View aria-live="polite" style={[styles.card, isWide && styles.wideCard]}>
      <View style={[styles.row, isWide && styles.texts]}>
        <View style={styles.texts}>
          <View style={styles.head}>
            <Text {...heading(2)} numberOfLines={2} style={styles.title}>
              {item.title}
            </Text>
            {isWide && more}
          </View>
          <Text numberOfLines={2} style={styles.subtitle}>
            {item.subtitle}
          </Text>
        </View>
        {!isWide && otherWays}
      </View>
      <View style={isWide && styles.choice}>
        {isGone ? (
          isWide && otherWays
        ) : (
          <View style={styles.row}>
            {staff.data?.length ? (
              <View style={styles.people}>
                <SidewaysRow>
                  {staff.data.map(({ userId, label }) => (
                    <View key={userId} style={styles.person}>
                      <Chip
                        label={label}
                        active={userId === chosenId}
                        disabled={isResting || isSending}
                        onPress={() => setChosenId(userId)}
                      />
                    </View>
                  ))}
                </SidewaysRow>
              </View>
            ) : (
              <NoChoice staff={staff} />
            )}
            {isWide && otherWays}
            <Button
              title="Assign"
              variant="accent"
              size="sm"
              disabled={isResting || !chosen}
              loading={isSending}
              onPress={() => chosen && onAssign(chosen.userId)}
            />
          </View>
        )}
        <FormError>{failure}</FormError>
      </View>
    </View>
  );
}

function NoChoice({ staff }: { staff: ReturnType<typeof useStaffFor> }) {
  const line = (text: string, action?: ReactNode) => (
    <View style={styles.noChoice}>
      <Text style={styles.subtitle}>{text}</Text>
      {action}
    </View>
  );
  if (staff.data) return line('No staff to assign');
  if (staff.isFetching || !staff.isError) return line('Loading staff…');
  return line(
    'Could not load the staff',
    <Button title="Retry" variant="secondary" size="sm" onPress={() => void staff.refetch()} />,
  );
}

function useStaffFor({ kind }: AssignItem) {
  const open = useOpenProperty();
  const { propertyId, keyFor } = open;
  const waiters = useCurrentQuery({
    queryKey: keyFor('fnb', 'assignable-staff'),
    queryFn: () => opsService.assignableStaff(propertyId),
    select: waiterChoices,
    enabled: kind === 'order',
  });
  const assignees = useCurrentQuery({
    ...taskAssigneesQuery(open),
    select: assigneeChoices,
    enabled: kind === 'task',
  });
  return kind === 'order' ? waiters : assignees;
}

const { colors, spacing, borderRadius, shadows } = THEME;

const styles = StyleSheet.create({
  card: {
    ...COLUMN,
    gap: spacing.sm,
    paddingVertical: 10,
    paddingHorizontal: spacing.md,
    borderRadius: borderRadius.lg,
    borderWidth: 1,
    borderColor: colors.borderDark,
    backgroundColor: colors.surface,
    ...shadows.elevated,
  },
  wideCard: { maxWidth: 1200, flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  choice: { flex: 2, minWidth: 0 },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  texts: { flex: 1, minWidth: 0 },
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { ...opsStyles.title, flex: 1, lineHeight: 20 },
  subtitle: { fontSize: 13, lineHeight: 18, color: colors.textSecondary },
  buttons: { flexDirection: 'row', gap: 6 },
  others: { fontSize: 12, lineHeight: 16, textAlign: 'center', color: colors.textSecondary },
  // The names end before the button, as a row of them reaches further than what it stands in.
  people: { flex: 1, minWidth: 0, marginRight: spacing.md },
  // A long name takes a second line, and leaves room for the next one.
  person: { maxWidth: 200 },
  noChoice: { flex: 1, minHeight: 40, flexDirection: 'row', alignItems: 'center', gap: 12 },
});
