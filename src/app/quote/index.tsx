/*
 * Lets a guest paste the link to a quotation and leads on to it. The text is kept as it was typed;
 * only on opening does parseQuoteToken look for a token in it, which then becomes the route, or
 * else a warning appears.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { CONFIG } from '@/core/api/config';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { TextField } from '@/core/ui/fields/text-field';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { parseQuoteToken } from '@/links/link-token-rules';

export default function QuoteEntryScreen() {
  const router = useRouter();
  const [link, setLink] = useState('');
  const [isRefused, setIsRefused] = useState(false);

  // The keyboard's go key comes here even with an empty field, although the button is disabled
  // then, so the token has to be checked here.
  function open() {
    const token = parseQuoteToken(link);
    // Set on each attempt, so a good link clears the warning of an earlier one. Typing alone does
    // not clear it.
    setIsRefused(!token);
    if (token) router.navigate(`/quote/${token}`);
  }

  return (
    <OpsScreen forGuests title="Your quotation" subtitle="A stay proposal from your travel agent">
      <Card>
        <Text style={styles.text}>Paste the link from the email or message your travel agent sent you.</Text>
        <TextField
          label="Quotation link"
          value={link}
          onChangeText={setLink}
          placeholder={`${CONFIG.WEB_URL}/quote/…`}
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="off"
          inputMode="url"
          returnKeyType="go"
          onSubmitEditing={open}
        />
        {isRefused && (
          <Notice
            tone="warning"
            title="Link not recognised"
            message="That doesn’t look like a quotation link. Paste the whole link from your travel agent’s message."
          />
        )}
        <Button title="Open quotation" variant="accent" disabled={!link.trim()} onPress={open} />
      </Card>
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  text: { ...THEME.typography.body, fontSize: 15, lineHeight: 22 },
});
