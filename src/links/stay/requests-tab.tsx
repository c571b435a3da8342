import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { SubmitButton } from '@/core/form/submit-button';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import { timeOrDay } from '@/core/format/display';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { usePull } from '@/core/query/use-pull';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { TextField } from '@/core/ui/fields/text-field';
import { LinkLoadError } from '@/core/ui/screen/load-error';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { Icon } from '../icon';
import { GUEST_KEY, useGuestQuery, useGuestStay } from './open-stay';
import type { StayFrame } from './stay-frame';
import type { GuestRequest } from './stay-records';
import { buildRequest, REQUEST_TYPES, requestDone, requestStatusLabel } from './stay-rules';
import { guestStayService } from './stay-service';

type RequestKind = (typeof REQUEST_TYPES)[number];

export function RequestsTab({ frame }: { frame: StayFrame }) {
  const requests = useGuestQuery('requests', guestStayService.requests, { refetchInterval: 20_000 });
  const [chosen, setChosen] = useState<RequestKind | null>(null);
  return (
    <>
      <OpsScreen
        {...frame}
        notice={refreshFailure(requests, 'Could not load your requests', LinkLoadError)}
        {...usePull(requests.refetch)}
      >
        <View style={styles.kinds}>
          {REQUEST_TYPES.map((kind) => (
            <View key={kind.type} style={styles.cell}>
              <Pressable
                role="button"
                aria-label={kind.label}
                onPress={() => setChosen(kind)}
                style={({ pressed }) => [styles.kind, pressed && styles.pressed]}
              >
                <Icon name={kind.icon} size={28} color={THEME.colors.accentHover} />
                <Text style={styles.kindLabel}>{kind.label}</Text>
              </Pressable>
            </View>
          ))}
        </View>
        <Loaded query={requests} failed="Could not load your requests" quiet Failure={LinkLoadError}>
          {(list) =>
            list.length > 0 && (
              <Section title="Your requests">
                {list.map((request) => (
                  <RequestCard key={request.id} request={request} />
                ))}
              </Section>
            )
          }
        </Loaded>
      </OpsScreen>
      {chosen && (
        <RequestSheet key={chosen.type} kind={chosen} requests={requests} onClose={() => setChosen(null)} />
      )}
    </>
  );
}

function RequestCard({ request }: { request: GuestRequest }) {
  const { title, status, message, createdAt, assignedTo } = request;
  const isDone = requestDone(status);
  return (
    <RecordCard
      title={title}
      caption={[timeOrDay(createdAt), message].filter(Boolean).join(' · ')}
      right={<Pill text={requestStatusLabel(status)} tone={isDone ? 'success' : 'warning'} />}
    >
      {!!assignedTo && !isDone && <Text style={styles.helper}>{`${assignedTo} is on it`}</Text>}
    </RecordCard>
  );
}

interface RequestSheetProps {
  kind: RequestKind;
  requests: Reading<GuestRequest[]>;
  onClose: () => void;
}

function RequestSheet({ kind, requests, onClose }: RequestSheetProps) {
  const { token, call } = useGuestStay();
  const form = useKeyedForm(
    requests,
    { message: '' },
    {
      // What waits for its answer doesn't hold up the guest's other wishes.
      target: [GUEST_KEY, token ?? '', 'request', kind.type],
      prefix: 'rq',
      failed: 'Could not send the request',
      onDone: onClose,
    },
  );

  function send() {
    const { message } = form.entries;
    form.send(async (key) => {
      const request = buildRequest(kind.type, message, key);
      if (!request.ok) throw new Error(request.error);
      await call((token) => guestStayService.createRequest(token, request.value));
    });
  }

  return (
    <Sheet
      visible
      title={kind.label}
      onClose={onClose}
      footer={<SubmitButton form={form} title="Send request" variant="accent" onPress={send} />}
    >
      <TextField
        label="Message"
        placeholder="Anything we should know? (optional)"
        multiline
        maxLength={500}
        {...form.text('message')}
        style={styles.message}
      />
    </Sheet>
  );
}

const GAP = THEME.spacing.sm;

const styles = StyleSheet.create({
  kinds: { flexDirection: 'row', flexWrap: 'wrap', margin: -GAP / 2, marginBottom: THEME.spacing.lg },
  cell: { width: '50%', padding: GAP / 2 },
  kind: {
    ...CARD_LOOK,
    flexGrow: 1,
    minHeight: 92,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    padding: 12,
  },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  kindLabel: { fontSize: 15, fontWeight: '700', textAlign: 'center', color: THEME.colors.text },
  helper: { ...opsStyles.line, fontWeight: '600', color: TONE_COLORS.success.text },
  message: { minHeight: 96, fontSize: 16, textAlignVertical: 'top' },
});
