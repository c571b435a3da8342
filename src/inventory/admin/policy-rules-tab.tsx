import { Text } from 'react-native';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { PolicyRule } from '@/core/domain/hotels/inventory';
import { inventoryService } from '@/core/domain/hotels/inventory-service';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { EditDeleteButtons } from '@/core/ui/edit-delete-buttons';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { ruleScope } from '../policy-rule-rules';
import { useRuleEditor } from '../use-rule-forms';
import { NewRule, StoredRule } from './rule-editor';
import type { AdminHotel } from './use-admin-hotel';

const SCOPE_TEXTS = { hotel: 'HOTEL-WIDE RULE', room: 'ROOM RULE', rate_plan: 'RATE PLAN RULE' };

export function PolicyRulesTab({ hotel }: { hotel: AdminHotel }) {
  const rules = useCurrentQuery({
    queryKey: ['admin', 'policy-rules', hotel.id],
    queryFn: () => inventoryService.getPolicyRules({ hotelId: hotel.id }),
    enabled: hotel.id !== '',
  });
  const writeTo = useRecordWrites(rules, hotel.refresh);
  const editor = useRuleEditor(rules);

  const remove = ({ id }: PolicyRule) =>
    writeTo(id).run(() => inventoryService.deletePolicyRule(id), {
      failed: (failure) => readableError(failure, 'Failed to delete rule.'),
      isDone: (now) => !now.some((one) => one.id === id),
      onDone: () => showAlert('Deleted', 'Policy rule deleted.'),
    });

  return (
    <Section
      title={`Date Policy Rules (${rules.data?.length ?? 0})`}
      right={<Button title="+ Add Policy Rule" size="sm" disabled={!rules.data} onPress={editor.openNew} />}
    >
      {refreshFailure(rules, 'Could not refresh the date rules')}
      <Loaded query={rules} failed="Could not load the date rules" quiet>
        {(list) =>
          list.length === 0 ? (
            <Notice title="No date-specific policy rules configured for this hotel." />
          ) : (
            list.map((rule) => {
              const write = writeTo(rule.id);
              const dates = `${rule.startDate} → ${rule.endDate}`;
              return (
                <RecordCard
                  key={rule.id}
                  title={(rule.cancellationPolicy || 'standard').replaceAll('_', ' ').toUpperCase()}
                  caption={`${SCOPE_TEXTS[ruleScope(rule)]} · ${dates}`}
                  actions={
                    <EditDeleteButtons
                      name={dates}
                      disabled={write.isBusy || editor.isOpening}
                      onEdit={() => editor.open(rule)}
                      onDelete={() => remove(rule)}
                    />
                  }
                >
                  <Text style={opsStyles.line}>{rule.cancellationDescription || 'No description'}</Text>
                  <WriteNotice write={write} />
                </RecordCard>
              );
            })
          )
        }
      </Loaded>
      {editor.edited === 'new' ? (
        <NewRule hotel={hotel} rules={rules} onClose={editor.close} />
      ) : (
        editor.edited && (
          <StoredRule hotel={hotel} rules={rules} rule={editor.edited} onClose={editor.close} />
        )
      )}
    </Section>
  );
}
