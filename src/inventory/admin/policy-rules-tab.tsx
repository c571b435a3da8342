import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { showAlert } from '@/core/device/alert';
import type { PolicyRule } from '@/core/domain/inventory';
import { inventoryService } from '@/core/domain/inventory-service';
import { readableError } from '@/core/format/readable-error';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/notice';
import { opsStyles } from '@/core/ui/ops-styles';
import { RecordCard } from '@/core/ui/record-card';
import { Section } from '@/core/ui/section';
import { TONE_COLORS } from '@/core/ui/tones';
import { useSingleTask } from '@/core/ui/use-single-task';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { ruleScope } from '../policy-rule-rules';
import { AdminRuleEditor } from './rule-editor';
import type { AdminHotel } from './use-admin-hotel';

const SCOPE_TEXTS = { hotel: 'HOTEL-WIDE RULE', room: 'ROOM RULE', rate_plan: 'RATE PLAN RULE' };

export function PolicyRulesTab({ hotel }: { hotel: AdminHotel }) {
  const rules = useCurrentQuery({
    queryKey: ['admin', 'policy-rules', hotel.id],
    queryFn: () => inventoryService.getPolicyRules({ hotelId: hotel.id }),
    enabled: hotel.id !== '',
  });
  const writeTo = useRecordWrites(rules, hotel.refresh);
  const [editor, setEditor] = useState<'new' | PolicyRule | null>(null);
  const opening = useSingleTask();

  /** The form sends the whole rule, so it starts from what is stored now. */
  const openEdit = ({ id }: PolicyRule) =>
    opening.run(async () => {
      const { data, isError } = await rules.refetch();
      const rule = data?.find((one) => one.id === id);
      if (rule && !isError) setEditor(rule);
    });

  const remove = ({ id }: PolicyRule) =>
    writeTo(id).run(() => inventoryService.deletePolicyRule(id), {
      failed: (failure) => readableError(failure, 'Failed to delete rule.'),
      isDone: (now) => !now.some((one) => one.id === id),
      onDone: () => showAlert('Deleted', 'Policy rule deleted.'),
    });

  const none = <Notice title="No date-specific policy rules configured for this hotel." />;
  return (
    <Section
      title={`Date Policy Rules (${rules.data?.length ?? 0})`}
      right={
        <Button title="+ Add Policy Rule" size="sm" disabled={!rules.data} onPress={() => setEditor('new')} />
      }
    >
      {refreshFailure(rules, 'Could not refresh the date rules')}
      {hotel.id ? (
        <Loaded query={rules} failed="Could not load the date rules" quiet>
          {(list) =>
            list.length === 0
              ? none
              : list.map((rule) => {
                  const write = writeTo(rule.id);
                  const dates = `${rule.startDate} → ${rule.endDate}`;
                  const isHeld = write.isBusy || opening.isRunning;
                  return (
                    <RecordCard
                      key={rule.id}
                      title={(rule.cancellationPolicy || 'standard').replaceAll('_', ' ').toUpperCase()}
                      caption={`${SCOPE_TEXTS[ruleScope(rule)]} · ${dates}`}
                      actions={
                        <>
                          <Button
                            title="Edit"
                            variant="outline"
                            size="sm"
                            accessibilityLabel={`Edit ${dates}`}
                            disabled={isHeld}
                            onPress={() => openEdit(rule)}
                            style={styles.button}
                          />
                          <Button
                            title="Delete"
                            variant="outline"
                            size="sm"
                            accessibilityLabel={`Delete ${dates}`}
                            disabled={isHeld}
                            onPress={() => remove(rule)}
                            style={[styles.button, styles.delete]}
                            textStyle={styles.deleteText}
                          />
                        </>
                      }
                    >
                      <Text style={opsStyles.line}>{rule.cancellationDescription || 'No description'}</Text>
                      <WriteNotice write={write} />
                    </RecordCard>
                  );
                })
          }
        </Loaded>
      ) : (
        none
      )}
      {editor && (
        <AdminRuleEditor
          hotel={hotel}
          rules={rules}
          rule={editor === 'new' ? null : editor}
          onClose={() => setEditor(null)}
        />
      )}
    </Section>
  );
}

const styles = StyleSheet.create({
  button: { flex: 1 },
  delete: { borderColor: TONE_COLORS.danger.border },
  deleteText: { color: TONE_COLORS.danger.text },
});
