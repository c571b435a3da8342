/*
 * Compares the stay token in the opened link with the stay that this phone holds, and acts on the
 * decision. A new stay is opened at once, the same one is simply shown, and an invalid link or a
 * different stay waits for the guest. Both ways of opening only call open; the change of token
 * that follows gives a new decision, and the effect then moves on to the stay.
 */
import { useFocusEffect, useRouter } from 'expo-router';
import { useCallback } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Loading } from '@/core/ui/screen/loading';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { linkDecision } from '@/links/app-link-rules';
import { useGuestStay } from '@/links/stay/open-stay';

/** Where a stay link leads: on to the stay, once it is clear that the guest wants this one. */
export default function StayLinkScreen() {
  const { token: incoming = '' } = useRouteTexts();
  const { token, open } = useGuestStay();
  const router = useRouter();
  // An undefined token means that the phone's own stay is not known yet. Null holds everything
  // back behind the spinner, so that a stay already open is not replaced without the question.
  const decision = token === undefined ? null : linkDecision(token, incoming);
  // Not one screen further: going back must not lead to the link again.
  const showStay = () => router.dismissTo('/stay');

  // Runs when the screen comes to the front and again when the decision changes there. Without
  // useCallback the function would be new on each render, and open could be called over and over.
  useFocusEffect(
    useCallback(() => {
      // Once it is open, the link is that of the same stay.
      if (decision === 'open') void open(incoming);
      if (decision === 'same') router.dismissTo('/stay');
    }, [decision, incoming, open, router]),
  );

  return (
    <OpsScreen title="Your stay" showBack={false}>
      {decision === 'invalid' && (
        <Notice
          tone="danger"
          title="This link is not valid"
          message="Check you opened the whole link, or ask the front desk for a new QR code."
          actionLabel="Enter a link"
          onAction={showStay}
        />
      )}
      {decision === 'confirm-replace' && (
        <View style={styles.choice}>
          <Notice
            tone="warning"
            title="Open a different stay?"
            message="This phone already has a stay open. Opening this link replaces it here. Your current stay keeps working on the hotel’s side; you need its link or QR code to open it again."
          />
          <Button title="Open the new stay" variant="accent" onPress={() => void open(incoming)} />
          <Button title="Keep my current stay" variant="secondary" onPress={showStay} />
          <Text style={styles.caption}>Only open stay links you got from the hotel’s front desk.</Text>
        </View>
      )}
      {decision !== 'invalid' && decision !== 'confirm-replace' && <Loading label="Opening your stay…" />}
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  choice: { gap: 12 },
  caption: { ...THEME.typography.body, color: THEME.colors.textSecondary, textAlign: 'center' },
});
