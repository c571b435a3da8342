import { StyleSheet, Text, View } from 'react-native';
import { invoiceQuery } from '@/agent/agent-queries';
import { buildTaxInvoice, invoiceShareText, type TaxInvoice } from '@/agent/invoices/tax-invoice-rules';
import { CONFIG } from '@/core/api/config';
import { openUrl, shareText } from '@/core/device/links';
import { isUuid } from '@/core/domain/uuid';
import { dateWithYear, money, shortDate } from '@/core/format/display';
import { unbrokenCode } from '@/core/format/words';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { Section } from '@/core/ui/cards/section';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';

export default function AgentInvoiceScreen() {
  const { id } = useRouteTexts();
  if (!isUuid(id)) {
    return (
      <OpsScreen title="Invoice">
        <Notice tone="danger" title="Booking not found" />
      </OpsScreen>
    );
  }
  return <Invoice bookingId={id} />;
}

function Invoice({ bookingId }: { bookingId: string }) {
  const booking = useCurrentQuery(invoiceQuery(bookingId));
  const invoice = booking.data && buildTaxInvoice(booking.data);

  const share = ({ invoiceNumber, currency, ...rest }: TaxInvoice) =>
    void shareText({
      title: invoiceNumber,
      message: invoiceShareText({ invoiceNumber, currency, ...rest }, (amount) => money(amount, currency)),
    }).catch(() => {});
  return (
    <OpsScreen
      title={invoice ? unbrokenCode(invoice.invoiceNumber) : 'Invoice'}
      subtitle={invoice?.invoiceDate && `Issued ${dateWithYear(invoice.invoiceDate)}`}
      rightAction={
        invoice && <Button title="Share" variant="secondary" size="sm" onPress={() => share(invoice)} />
      }
      notice={refreshFailure(booking, 'Could not refresh the invoice')}
      {...usePull(booking.refetch)}
    >
      <Loaded query={booking} failed="Could not load the invoice" quiet>
        {() => invoice && <Sections invoice={invoice} />}
      </Loaded>
      {invoice && (
        <>
          <Button
            title="Open printable invoice on website"
            variant="secondary"
            onPress={() =>
              void openUrl(`${CONFIG.WEB_URL}/agent/invoices?bookingId=${encodeURIComponent(bookingId)}`)
            }
          />
          <Text style={[opsStyles.caption, styles.hint]}>
            Download, print or save as PDF from the website (you may need to sign in there).
          </Text>
        </>
      )}
    </OpsScreen>
  );
}

function Sections({ invoice }: { invoice: TaxInvoice }) {
  const { supplier, recipient, stay, payment, amounts, taxRows, taxRateLabel, sacCode, currency } = invoice;
  const inMoney = (amount: number) => money(amount, currency);
  const names = [supplier.legalName, supplier.address].filter(Boolean).join(' · ');
  return (
    <>
      <Section title="Supplier">
        <Text style={opsStyles.title}>{supplier.hotelName}</Text>
        <Text style={opsStyles.caption}>{names}</Text>
        <Text style={opsStyles.caption}>
          {`GSTIN ${supplier.taxId} · PAN ${supplier.pan} · State ${supplier.state} (${supplier.stateCode})`}
        </Text>
      </Section>
      <Section title="Billed to">
        <Text style={opsStyles.title}>{recipient.name}</Text>
        <Text style={opsStyles.caption}>GSTIN {recipient.gstin}</Text>
        <Text style={opsStyles.caption}>Address {recipient.address}</Text>
        <Text style={opsStyles.caption}>Place of supply {recipient.placeOfSupply}</Text>
      </Section>
      <Section title="Stay">
        <View style={styles.rows}>
          <FactRow label="Booking" value={stay.reference} />
          <FactRow label="Room" value={stay.roomType} />
          <FactRow label="Dates" value={`${shortDate(stay.checkIn)} → ${shortDate(stay.checkOut)}`} />
          <FactRow label="Units" value={`${stay.nights} N × ${stay.rooms} R · SAC ${sacCode}`} />
          <FactRow label="Payment" value={payment.method} />
          {payment.utr && <FactRow label="UTR" value={payment.utr} />}
          <Pill text={payment.status} tone={payment.tone} />
        </View>
      </Section>
      <Card style={styles.amounts}>
        {amounts.discount > 0 && (
          <>
            <FactRow label="Gross before discount" value={inMoney(amounts.gross)} />
            <FactRow label="Discount" value={`−${inMoney(amounts.discount)}`} />
          </>
        )}
        <FactRow label={`Taxable value (${taxRateLabel})`} value={inMoney(amounts.taxable)} />
        {taxRows.map(({ label, amount }) => (
          <FactRow key={label} label={label} value={inMoney(amount)} />
        ))}
        <Divider />
        <FactRow label="Total" value={inMoney(amounts.total)} strong />
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  rows: { gap: 8 },
  hint: { marginTop: 8 },
  amounts: { marginBottom: 12 },
});
