import { use, type ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { label } from '@/core/format/display';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { FillsRow } from '@/core/ui/cards/record-card';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { KdsTicket, KdsTicketLine } from '../../core/records/orders';
import { isLate } from '../../core/work-queue-rules';
import { spokenTicket, ticketTimer, ticketTone } from './ticket-rules';

/** Below this the display is a phone in the hand and no tablet on the wall. */
const WALL_WIDTH = 700;

interface TicketCardProps {
  ticket: KdsTicket;
  /** By the server's clock. */
  now: number;
  /** The buttons. */
  children: ReactNode;
}

/** Read from two metres away: where the order goes, how late it is and what to cook are the largest on the screen. */
export function TicketCard({ ticket, now, children }: TicketCardProps) {
  const onWall = useWindowDimensions().width >= WALL_WIDTH;
  const late = isLate(ticket, now);
  const tone = ticketTone(ticket);
  const edge = late ? 'danger' : tone;
  const { status, channel, station, guestTracked, fulfilment, orderNotes } = ticket;
  return (
    <Card edge={edge} style={[styles.card, use(FillsRow) && styles.fills]}>
      <View style={[styles.head, { backgroundColor: TONE_COLORS[edge].border }]}>
        <Text
          {...heading(2)}
          aria-label={spokenTicket(ticket, now)}
          style={[styles.title, onWall && wall.title]}
        >
          {`${ticket.kotNumber} · ${ticket.orderLabel}`}
        </Text>
        <Text style={[styles.timer, onWall && wall.title, late && styles.late]}>
          {ticketTimer(ticket, now)}
        </Text>
      </View>
      <View style={styles.body}>
        <View style={styles.pills}>
          <Pill large text={label(status)} tone={tone} />
          <Pill large text={label(channel)} />
          {!!station && <Pill large text={label(station)} />}
          {guestTracked && (
            <Pill
              large
              text={fulfilment === 'hotel_delivery' ? 'QR guest tracking · room' : 'QR guest tracking'}
              tone="accent"
            />
          )}
        </View>
        {!!orderNotes && (
          <Text style={[styles.note, onWall && wall.note]}>{`Order note: ${orderNotes}`}</Text>
        )}
        {ticket.items.map((line) => (
          <Dish key={line.orderItemId} line={line} onWall={onWall} />
        ))}
      </View>
      <View style={styles.buttons}>{children}</View>
    </Card>
  );
}

function Dish({ line, onWall }: { line: KdsTicketLine; onWall: boolean }) {
  const { quantity, name, notes } = line;
  const modifiers = line.modifiers.join(', ');
  return (
    <View style={styles.line}>
      <Text style={[styles.dish, onWall && wall.dish, line.void && styles.void]}>
        {`${quantity} × ${name}${line.void ? ' (void)' : ''}`}
      </Text>
      {!!modifiers && (
        <Text style={[styles.modifiers, onWall && wall.note, line.void && styles.void]}>{modifiers}</Text>
      )}
      {!!notes && <Text style={[styles.note, onWall && wall.note]}>{`Note: ${notes}`}</Text>}
    </View>
  );
}

const { colors, spacing, borderRadius } = THEME;

const styles = StyleSheet.create({
  card: { gap: 0, padding: 0, marginBottom: 12 },
  fills: { flexGrow: 1 },
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: 12,
    // Beside the card's edge.
    marginLeft: 5,
    paddingVertical: 10,
    paddingLeft: 13,
    paddingRight: spacing.md,
  },
  title: { flexShrink: 1, fontSize: 20, lineHeight: 26, fontWeight: '800', color: colors.text },
  timer: { fontSize: 20, lineHeight: 26, fontWeight: '600', color: colors.text },
  late: { fontWeight: '800', color: TONE_COLORS.danger.text },
  body: { flexGrow: 1, gap: 10, paddingTop: 12, paddingLeft: 18, paddingRight: spacing.md },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  line: { gap: 2 },
  dish: { fontSize: 19, lineHeight: 25, fontWeight: '700', color: colors.text },
  modifiers: { fontSize: 17, lineHeight: 23, fontWeight: '600', color: TONE_COLORS.info.text },
  note: {
    alignSelf: 'flex-start',
    paddingVertical: 2,
    paddingHorizontal: 8,
    borderRadius: borderRadius.sm,
    fontSize: 17,
    lineHeight: 23,
    fontWeight: '700',
    color: colors.textInverse,
    backgroundColor: colors.primary,
  },
  void: { fontWeight: '400', color: colors.textSecondary, textDecorationLine: 'line-through' },
  buttons: { gap: 12, padding: spacing.md, paddingLeft: 18 },
});

const wall = StyleSheet.create({
  title: { fontSize: 24, lineHeight: 30 },
  dish: { fontSize: 26, lineHeight: 32 },
  note: { fontSize: 22, lineHeight: 28 },
});
