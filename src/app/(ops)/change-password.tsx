import { useRef, useState } from 'react';
import type { ScrollView, TextInput } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { mustChangePassword } from '@/core/domain/operations/ops-permissions';
import { apiStatus } from '@/core/format/api-error';
import { passwordIssue } from '@/core/format/password-issue';
import { authService } from '@/core/session/auth-service';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { Hint } from '@/core/ui/fields/hint';
import { NEXT } from '@/core/ui/fields/input-kinds';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { TextField } from '@/core/ui/fields/text-field';
import { useSingleTask } from '@/core/ui/use-single-task';
import { MAY_BE_IN_FORCE, passwordChangeFailure } from '@/signin/failure-text';

export default function ChangePasswordScreen() {
  const { user, logout } = useAuth();
  const [current, setCurrent] = useState('');
  const [next, setNext] = useState('');
  const [again, setAgain] = useState('');
  const [error, setError] = useState<string | null>(null);
  const changing = useSingleTask();
  const body = useRef<ScrollView>(null);
  const nextInput = useRef<TextInput>(null);
  const againInput = useRef<TextInput>(null);
  const isForced = mustChangePassword(user);

  function show(problem: string | null) {
    setError(problem);
    // The message stands at the top, the button that was pressed at the bottom.
    if (problem) body.current?.scrollTo({ y: 0 });
  }

  function change() {
    const issue = passwordIssue(current, next, again);
    show(issue);
    if (issue) return;
    changing.run(async () => {
      try {
        await authService.changePassword(current, next);
      } catch (failure) {
        // A change ends every session: a repeat of one that went through signs the user out, and this screen is gone.
        if (apiStatus(failure) === 401) showAlert('Sign in again', MAY_BE_IN_FORCE);
        show(passwordChangeFailure(failure, 'Could not change the password'));
        return;
      }
      // Takes this screen away with all that was typed, and leads to the sign-in.
      await logout();
      showAlert('Password changed', 'Sign in again with your new password.');
    });
  }

  const input = { password: true, editable: !changing.isRunning };
  return (
    <OpsScreen
      title="Set your password"
      subtitle={user?.email}
      showBack={!isForced}
      rightAction={
        isForced && <Button title="Sign out" variant="secondary" size="sm" onPress={() => void logout()} />
      }
      scrollRef={body}
    >
      {isForced && (
        <Notice
          tone="info"
          title="Choose your own password"
          message="Your manager created this account with a temporary password. Set a new one to open the hotel operations app."
        />
      )}
      {error && <Notice tone="danger" title={error} />}
      <TextField
        {...input}
        {...NEXT}
        label="Current password"
        value={current}
        onChangeText={setCurrent}
        autoComplete="current-password"
        onSubmitEditing={() => nextInput.current?.focus()}
      />
      <TextField
        {...input}
        {...NEXT}
        ref={nextInput}
        label="New password"
        value={next}
        onChangeText={setNext}
        autoComplete="new-password"
        onSubmitEditing={() => againInput.current?.focus()}
      />
      <TextField
        {...input}
        ref={againInput}
        label="Confirm new password"
        value={again}
        onChangeText={setAgain}
        autoComplete="new-password"
        returnKeyType="go"
        submitBehavior="submit"
        onSubmitEditing={change}
      />
      <Hint>At least 8 characters with upper and lower case letters, a number and one of @$!%*?&.</Hint>
      <Button title="Change password" variant="accent" onPress={change} loading={changing.isRunning} />
    </OpsScreen>
  );
}
