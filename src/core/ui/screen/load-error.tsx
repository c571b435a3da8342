import { apiError } from '@/core/api/api-error';
import { Notice } from '../cards/notice';
import { EmptyState } from './empty-state';

interface LoadErrorProps {
  title: string;
  error: unknown;
  onRetry: () => unknown;
}

/** Says on an operations or account screen that something could not be loaded. */
export function LoadError({ title, error, onRetry }: LoadErrorProps) {
  return (
    <Notice
      tone="danger"
      title={title}
      message={apiError(error)}
      actionLabel="Retry"
      onAction={() => void onRetry()}
    />
  );
}

/** The same to a guest who came by a link. */
export function LinkLoadError({ title, error, onRetry }: LoadErrorProps) {
  return (
    <Notice
      tone="danger"
      title={title}
      message={apiError(error)}
      actionLabel="Try again"
      onAction={() => void onRetry()}
    />
  );
}

/** The same on a page for guests, in the place of what is missing. */
export function LoadErrorCard({ title, error, onRetry }: LoadErrorProps) {
  return (
    <EmptyState
      title={title}
      description={apiError(error)}
      actionLabel="Try again"
      onAction={() => void onRetry()}
    />
  );
}
