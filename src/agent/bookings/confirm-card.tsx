import { Text } from 'react-native';
import { givenAmount } from '@/core/domain/amount';
import { formatCurrency } from '@/core/format/currency';
import { dateWithYear } from '@/core/format/display';
import { counted, personName } from '@/core/format/words';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { THEME } from '@/core/ui/theme';
import { countsOf, type ClientForm } from './client-form-rules';
import type { PaymentWay } from './payment-way-rules';

interface ConfirmCardProps {
  form: ClientForm;
  /** Room, plan and hotel. */
  what: (string | undefined)[];
  currency: string | null | undefined;
  /** The price of the last change is still on its way. */
  isOutdated: boolean;
  way: PaymentWay | undefined;
}

/** All that one press books, in sight of the button. */
export function ConfirmCard({ form, what, currency, isOutdated, way }: ConfirmCardProps) {
  const { rooms, adults, children } = countsOf(form);
  const party = [
    counted(adults, 'adult'),
    children > 0 && counted(children, 'child', 'children'),
    counted(rooms, 'room'),
  ];
  const name = personName(form);
  const dueNow = way?.dueNow == null ? null : formatCurrency(way.dueNow, currency || 'INR');
  return (
    <Card title="You are booking" aria-busy={isOutdated} style={isOutdated && { opacity: 0.5 }}>
      <FactRow label="Stay" value={what.filter(Boolean).join(' · ')} whole />
      <FactRow label="Dates" value={`${dateWithYear(form.checkIn)} → ${dateWithYear(form.checkOut)}`} whole />
      <FactRow label="Party" value={party.filter(Boolean).join(', ')} whole />
      <FactRow label="Client" value={name || '—'} whole />
      {way?.option === 'pay_at_hotel' || givenAmount(way?.dueNow) === 0 ? (
        <Text style={THEME.typography.body}>Nothing is charged now.</Text>
      ) : (
        !!dueNow && (
          <FactRow
            label={form.payBy === 'bank_transfer' ? 'Paid by transfer' : 'Charged now'}
            value={dueNow}
            strong
          />
        )
      )}
    </Card>
  );
}
