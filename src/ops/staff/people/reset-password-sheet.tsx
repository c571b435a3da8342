import { useState } from 'react';
import { actionError } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { Button } from '@/core/ui/button';
import { TextField } from '@/core/ui/fields/text-field';
import { Sheet } from '@/core/ui/screen/sheet';
import { useSubmission } from '@/core/write/use-submission';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { StaffMember } from '../../core/records/staff';
import { tempPasswordIssue } from '../identity-rules';
import { fullName } from '../staff-list-rules';

const MAY_BE_IN_FORCE = 'The new password may already be in force. Pressing “Reset” again is safe.';

interface ResetPasswordSheetProps {
  member: StaffMember;
  onClose: () => void;
}

export function ResetPasswordSheet({ member, onClose }: ResetPasswordSheetProps) {
  const { propertyId } = useOpenProperty();
  const { memberId, firstName, loginId } = member;
  const [password, setPassword] = useState('');
  const { busy, error, setError, submit } = useSubmission(MAY_BE_IN_FORCE);
  useStayWhile(busy);

  function reset() {
    const issue = tempPasswordIssue(password);
    if (issue) return setError(issue);
    submit(
      async () => {
        await opsService.resetStaffPassword(propertyId, memberId, password);
        onClose();
        showAlert(
          'Password reset',
          `${firstName} is signed out everywhere and must choose a new password at the next sign-in with login ID “${loginId ?? ''}”.`,
        );
      },
      (failure) => actionError(failure, 'Not saved'),
    );
  }

  return (
    <Sheet
      visible
      title="Reset password"
      subtitle={fullName(member)}
      onClose={onClose}
      footer={<Button title="Reset" variant="accent" size="lg" loading={busy} onPress={reset} />}
    >
      <TextField
        label="Temporary password"
        hint="10+ characters with letters and digits. Share it in person."
        error={error}
        password
        autoComplete="new-password"
        maxLength={72}
        value={password}
        onChangeText={setPassword}
        editable={!busy}
      />
    </Sheet>
  );
}
