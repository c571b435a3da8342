import { useRef, useState } from 'react';
import type { ScrollView, TextInput } from 'react-native';
import { mustChangePassword } from '@/core/domain/operations/ops-permissions';
import { passwordIssue } from '@/core/format/password-issue';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Hint } from '@/core/ui/fields/hint';
import { NEXT } from '@/core/ui/fields/input-kinds';
import { TextField } from '@/core/ui/fields/text-field';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { usePasswordChange } from '@/signin/use-password-change';

export default function ChangePasswordScreen() {
  const { user, logout } = useAuth();
  const [current, setCurrent] = useState('');
  const [next, setNext] = useState('');
  const [again, setAgain] = useState('');
  const [error, setError] = useState<string | null>(null);
  const changing = usePasswordChange(
    { failed: 'Could not change the password', signIn: 'Sign in again with your new password.' },
    show,
  );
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
    changing.change(current, next);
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
