import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { SCREEN_RULES } from '@/core/domain/operations/ops-screens';
import { LoadedList } from '@/core/query/loaded-list';
import { usePager } from '@/core/query/use-pager';
import { Notice } from '@/core/ui/cards/notice';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Pager } from '@/core/ui/screen/pager';
import { THEME } from '@/core/ui/theme';
import {
  auditActor,
  auditDetailLines,
  auditMoment,
  auditPages,
  auditRawDetails,
  type AuditEntry,
} from '@/ops/core/audit-log-rules';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';

export default function AuditScreen() {
  return (
    <OpsGate screen="audit">
      <AuditLog />
    </OpsGate>
  );
}

function AuditLog() {
  const { propertyId, keyFor } = useOpenProperty();
  const [page, setPage] = useState(1);
  const log = useQuery({
    queryKey: keyFor('audit', page),
    queryFn: () => opsService.auditLogs(propertyId, page),
  });
  const pager = usePager(page, setPage, log.data && auditPages(log.data), 1);

  return (
    <LoadedList
      query={log}
      failed="Could not load the audit log"
      title={SCREEN_RULES.audit.title}
      subtitle={SCREEN_RULES.audit.hint}
      items={log.data?.data}
      keyOf={({ id }) => id}
      listKey={page}
      renderItem={(entry) => <Entry entry={entry} />}
      empty={<Notice title="No activity yet" />}
      foot={pager && <Pager {...pager} previousTitle="‹ Previous" nextTitle="Next ›" />}
    />
  );
}

function Entry({ entry }: { entry: AuditEntry }) {
  const raw = auditRawDetails(entry.details);
  return (
    <RecordCard title={entry.action} caption={`${auditMoment(entry.createdAt)} · ${auditActor(entry)}`}>
      {auditDetailLines(entry.action, entry.details).map((line) => (
        <Text key={line} style={opsStyles.line}>
          {line}
        </Text>
      ))}
      {!!raw && (
        <Text selectable style={styles.raw}>
          {raw}
        </Text>
      )}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  raw: {
    marginTop: 6,
    fontFamily: 'monospace',
    fontSize: 12,
    lineHeight: 17,
    color: THEME.colors.textSecondary,
  },
});
