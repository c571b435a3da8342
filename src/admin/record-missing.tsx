import { apiError, isUnanswered } from '@/core/api/api-error';
import { EmptyState } from '@/core/ui/screen/empty-state';

interface RecordMissingProps {
  title: string;
  /** That it could not be loaded, for whatever reason. */
  failed: string;
  error: unknown;
  onRetry: () => unknown;
}

/** In the place of a detail. Without a connection nothing is known to be missing. */
export function RecordMissing({ title, failed, error, onRetry }: RecordMissingProps) {
  const isOffline = isUnanswered(error);
  return (
    <EmptyState
      title={isOffline ? failed : title}
      description={isOffline ? apiError(error) : failed}
      actionLabel="Retry"
      onAction={() => void onRetry()}
    />
  );
}
