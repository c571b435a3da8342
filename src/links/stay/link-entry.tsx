import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { TextField } from '@/core/ui/fields/text-field';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { parseStayToken } from '../link-token-rules';
import { useGuestStay } from './open-stay';

export function LinkEntry() {
  const { notice, open } = useGuestStay();
  const [link, setLink] = useState('');
  const [error, setError] = useState<string | null>(null);

  function openStay() {
    const token = parseStayToken(link);
    setError(
      token
        ? null
        : 'That is not a stay link. Copy the whole link the front desk sent, or ask them for a new QR code.',
    );
    if (token) void open(token);
  }

  return (
    <OpsScreen forGuests title="Your stay" subtitle="In-room dining, requests and your bill">
      {!!notice && <Notice tone="warning" title="Link closed" message={notice} />}
      <Card title="Open your stay">
        <Text style={styles.text}>
          The front desk gives you a QR code or link when you check in. Scan the QR with your phone camera, or
          paste the link here.
        </Text>
        <TextField
          label="Stay link"
          value={link}
          onChangeText={setLink}
          error={error}
          placeholder="https://…/stay/…"
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="off"
          inputMode="url"
          maxLength={300}
          returnKeyType="go"
          onSubmitEditing={openStay}
        />
        <Button title="Open my stay" variant="accent" disabled={!link.trim()} onPress={openStay} />
      </Card>
      <Text style={styles.caption}>
        The link only opens your own stay. Anyone with it can see your bill, so don’t share it.
      </Text>
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  text: { ...THEME.typography.body, fontSize: 15, lineHeight: 22 },
  caption: { ...THEME.typography.body, color: THEME.colors.textSecondary, marginTop: 12 },
});
