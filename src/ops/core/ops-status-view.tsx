/*
 * Turns the status from `useOps` into a loading line or a notice, with `refresh` behind the button
 * where there is one. `OpsGate` shows it in place of a screen that can't open yet, and hands it to
 * `AreaNotice` when a later reading fails while the screen stays.
 */
import { apiError } from '@/core/api/api-error';
import { noPropertiesNotice } from '@/core/domain/operations/ops-screens';
import { useAuth } from '@/core/session/session-provider';
import { Notice } from '@/core/ui/cards/notice';
import { Loading } from '@/core/ui/screen/loading';
import { useSingleTask } from '@/core/write/use-single-task';
import { useOps } from './ops-provider';

/** Says why no property is open, and what helps. "choose" leaves the place to its caller. */
export function OpsStatusView() {
  const { role } = useAuth();
  const { status, error, refresh } = useOps();
  const retrying = useSingleTask();
  const retry = () => retrying.run(refresh);

  // Comes first so that a retry replaces the notice that started it: with earlier data at hand,
  // the status can stay 'error' until the new reading succeeds.
  if (status === 'loading' || retrying.isRunning) return <Loading label="Opening your property…" />;
  if (status === 'unavailable') {
    return (
      <Notice
        tone="info"
        title="Hotel operations are not switched on yet"
        message="This server does not offer the operations module yet. Bookings, rooms and rates keep working as before."
      />
    );
  }
  if (status === 'no-properties') {
    return <Notice tone="warning" {...noPropertiesNotice(role)} actionLabel="Check again" onAction={retry} />;
  }
  if (status === 'error') {
    return (
      <Notice
        tone="danger"
        title="Could not load your property"
        message={apiError(error)}
        actionLabel="Try again"
        onAction={retry}
      />
    );
  }
  // Reached for 'ready' as well as for 'choose'.
  return null;
}
