import { StyleSheet, Text } from 'react-native';
import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import { guestBalance, money } from '@/core/format/display';
import { Notice } from '@/core/ui/cards/notice';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { Stay } from '../../core/records/stay';
import { useRefreshProperty } from '../../core/use-refresh-property';
import { buildCheckOut, newBalance } from './check-out-rules';
import { Panel, type PanelProps } from './panel';
import { creditText, guestOwes } from './stay-rules';

const nothingGiven = () => ({ leavesWithBalance: false, reason: '' });

const bodyOf = ({ leavesWithBalance, reason }: ReturnType<typeof nothingGiven>, latest: Stay) =>
  buildCheckOut(latest, leavesWithBalance, reason);

export function CheckOutPanel({ query, stay, onDone }: PanelProps) {
  const { propertyId } = useOpenProperty();
  const refresh = useRefreshProperty();
  const form = useRecordForm(query, stay, nothingGiven, bodyOf, {
    failed: 'Check-out failed',
    objection: newBalance,
    isDone: ({ status }) => status === 'checked_out',
    refresh,
    onDone,
  });
  const { leavesWithBalance } = form.entries;
  const credit = creditText(stay);

  function checkOut() {
    const room = stay.room ? `, room ${stay.room.number}` : '';
    // Such as a meal that nobody has paid for.
    const alerts = stay.alerts.map((alert) => alert.replace(/\.?$/, '. ')).join('');
    form.send((body) => opsService.checkOut(propertyId, stay.id, body), {
      title: 'Check out?',
      message: `${stay.guestName || 'Guest'}${room}. ${alerts}${credit ? `${credit} ` : ''}The room is marked dirty for housekeeping.`,
      confirmLabel: 'Check out',
      destructive: true,
    });
  }

  return (
    <Panel title="Check out">
      {guestOwes(stay) ? (
        <>
          <Notice
            tone="warning"
            title={`Guest owes ${money(guestBalance(stay.folios), stay.booking?.currency)}`}
            message="Take the payment first, or let the guest leave with a balance and say why."
          />
          <Toggle warns label="Let the guest leave with a balance" {...form.choice('leavesWithBalance')} />
          {leavesWithBalance && (
            <TextField label="Reason (required)" maxLength={500} multiline {...form.text('reason')} />
          )}
        </>
      ) : credit ? (
        <Notice title={credit} />
      ) : (
        <Text style={[opsStyles.line, styles.settled]}>Guest folios are settled.</Text>
      )}
      <SubmitButton form={form} title="Check out" onPress={checkOut} />
    </Panel>
  );
}

const styles = StyleSheet.create({ settled: { marginTop: 0, marginBottom: 12 } });
