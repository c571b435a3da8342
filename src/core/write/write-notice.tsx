import { Notice } from '@/core/ui/cards/notice';
import type { RecordWrite } from './use-record-writes';

/** On a record's card: why its last change failed, or that it shows an old state. */
export function WriteNotice({
  write: { failure, isOutdated, readAgain },
}: {
  write: Pick<RecordWrite<unknown>, 'failure' | 'isOutdated' | 'readAgain'>;
}) {
  if (!failure && !isOutdated) return null;
  return (
    <Notice
      tone={failure ? 'danger' : 'warning'}
      title={failure ?? 'Sent'}
      message={isOutdated ? 'What is shown here is older: it could not be read again.' : null}
      actionLabel={isOutdated ? 'Retry' : undefined}
      onAction={readAgain}
    />
  );
}
