/*
 * Switches two-step verification on or off for the signed-in user. The toggle shows the value from
 * the profile, so each switch is followed by a new reading of it. If that reading fails after a
 * successful switch, a local note holds the new position until another user object arrives.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { apiError, MAY_BE_DONE, mayHaveArrived } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import type { User } from '@/core/domain/user';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import { authService } from '@/core/session/auth-service';
import { useAuth } from '@/core/session/session-provider';
import { Section } from '@/core/ui/cards/section';
import { Toggle } from '@/core/ui/fields/toggle';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useSingleTask } from '@/core/write/use-single-task';

export function TwoStepSection({ user }: { user: User }) {
  const { refreshProfile } = useAuth();
  const switching = useSingleTask();
  const whenInFront = useWhenInFront();
  /** Switched since this profile was read, which could not be read again. */
  const [switched, setSwitched] = useState<{ user: User; isOn: boolean }>();

  async function send(enable: boolean) {
    let message: string | undefined;
    try {
      message = (await authService.toggleOtp(enable))?.message;
    } catch (failure) {
      // The reply may be all that was lost.
      const now = await refreshProfile();
      // A profile that already has the wanted value means the switch worked, and the code goes on
      // to the success message. Without a profile the comparison cannot match, so the failure is
      // reported.
      if (now?.otpEnabled !== enable) {
        // Only without a profile can the outcome be open; the alert then adds that the change may
        // be done.
        const isUnknown = !now && mayHaveArrived(failure);
        const reason = apiError(failure);
        whenInFront(() => showAlert('Could not update', isUnknown ? `${reason} ${MAY_BE_DONE}` : reason));
        return;
      }
    }
    // Stores the user object together with the position. The toggle compares that object by
    // identity, so the note lapses by itself once a newly read profile is passed in.
    if (!(await refreshProfile())) setSwitched({ user, isOn: enable });
    whenInFront(() => showAlert('Two-step verification', message || 'Updated.'));
  }

  // Turning it on starts at once, while turning it off lowers the protection and asks first.
  function change(enable: boolean) {
    switching.run(
      () => send(enable),
      enable
        ? undefined
        : {
            title: 'Turn off two-step verification?',
            message: 'Anyone with your password could then sign in.',
            confirmLabel: 'Turn off',
            destructive: true,
          },
    );
  }

  return (
    <Section title="Sign-in security">
      <View style={opsStyles.fields}>
        <Toggle
          label="Two-step verification"
          hint={`Ask for a code ${user.email ? 'sent to your email ' : ''}each time you sign in`}
          value={switched?.user === user ? switched.isOn : user.otpEnabled === true}
          onChange={change}
          disabled={switching.isRunning}
        />
      </View>
    </Section>
  );
}
