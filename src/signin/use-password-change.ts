import { apiError, mayHaveArrived } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import { authService } from '@/core/session/auth-service';
import { useAuth } from '@/core/session/session-provider';
import { authStorage } from '@/core/session/storage';
import { useSingleTask } from '@/core/write/use-single-task';

const MAY_BE_IN_FORCE =
  'The new password may already be in force: if the old one no longer works, sign in with the new one.';

interface PasswordChangeTexts {
  failed: string;
  /** Once it has been changed. */
  signIn: string;
}

/** A change ends every session of the user, this one too. */
export function usePasswordChange(
  { failed, signIn }: PasswordChangeTexts,
  onFailed: (reason: string) => void,
) {
  const { logoutAfter } = useAuth();
  const { run, isRunning } = useSingleTask();

  const change = (current: string, next: string) =>
    run(async () => {
      const session = authStorage.currentSession();
      try {
        const isOwn = await logoutAfter(() => authService.changePassword(current, next));
        if (isOwn) showAlert('Password changed', signIn);
      } catch (failure) {
        const reason = apiError(failure, failed);
        // A repeat of a change that went through finds the session ended, and this screen is gone.
        if (session !== authStorage.currentSession()) showAlert('Sign in again', MAY_BE_IN_FORCE);
        onFailed(mayHaveArrived(failure) ? `${reason} ${MAY_BE_IN_FORCE}` : reason);
      }
    });
  return { change, isRunning };
}
