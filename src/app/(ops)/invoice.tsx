import { StyleSheet, Text, View } from 'react-native';
import { shareText } from '@/core/device/links';
import { amountOf, type Amount } from '@/core/domain/amount';
import { isUuid } from '@/core/domain/uuid';
import { label, money, shortDate } from '@/core/format/display';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { Section } from '@/core/ui/cards/section';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import type { FolioInvoice, InvoiceParty } from '@/ops/core/records/folio';
import { BillLine } from '@/ops/front-office/folios/bill-line';
import {
  documentName,
  invoiceBalance,
  invoiceLineCaption,
  invoiceShareText,
  invoiceTone,
  isCreditNote,
} from '@/ops/front-office/folios/folio-rules';

const FAILED = 'Could not load the invoice';

export default function InvoiceScreen() {
  const { invoiceId } = useRouteTexts();
  return (
    <OpsGate screen="folios">
      {isUuid(invoiceId) ? (
        <Invoice key={invoiceId} invoiceId={invoiceId} />
      ) : (
        <OpsScreen title="Invoice">
          <Notice tone="danger" title="Invoice not found" />
        </OpsScreen>
      )}
    </OpsGate>
  );
}

/** A tax invoice or credit note as the server keeps it. */
function Invoice({ invoiceId }: { invoiceId: string }) {
  const { propertyId, keyFor } = useOpenProperty();
  const query = useCurrentQuery({
    queryKey: keyFor('invoice', invoiceId),
    queryFn: () => opsService.invoice(propertyId, invoiceId),
  });
  const { data: shown } = query;
  const format = (amount: Amount) => money(amountOf(amount), shown?.currency);

  const share = (invoice: FolioInvoice) =>
    void shareText({ title: invoice.invoiceNumber, message: invoiceShareText(invoice, format) }).catch(
      () => {},
    );

  return (
    <OpsScreen
      title={shown?.invoiceNumber ?? 'Invoice'}
      subtitle={shown && `${documentName(shown)} · ${shortDate(shown.issueDate)}`}
      rightAction={
        shown && <Button title="Share" variant="secondary" size="sm" onPress={() => share(shown)} />
      }
      notice={refreshFailure(query, FAILED)}
      {...usePull(query.refetch)}
    >
      <Loaded query={query} failed={FAILED} quiet>
        {(invoice) => (
          <>
            {invoice.status === 'cancelled' && (
              <Notice
                tone="danger"
                title="Cancelled"
                message="This invoice was cancelled and is kept for the GST record."
              />
            )}
            <Party title="Seller" party={invoice.seller} />
            <Party title="Bill to" party={invoice.billTo} />
            <Section title="Lines">
              <Card style={styles.lines}>
                {invoice.lines.map((line, index) => (
                  <BillLine
                    key={index}
                    title={line.description}
                    caption={invoiceLineCaption(line, format)}
                    amount={format(line.gross)}
                    isFirst={index === 0}
                  />
                ))}
              </Card>
            </Section>
            <Card style={styles.totals}>
              <FactRow label="Taxable value" value={format(invoice.netTotal)} />
              <FactRow label="GST" value={format(invoice.taxTotal)} />
              <FactRow label="Total" value={format(invoice.grossTotal)} strong />
              {!isCreditNote(invoice) && (
                <>
                  <FactRow label="Paid" value={format(invoice.paidTotal ?? 0)} />
                  <FactRow label="Balance" value={format(invoiceBalance(invoice))} strong />
                </>
              )}
              <Pill text={label(invoice.status)} tone={invoiceTone(invoice.status)} />
            </Card>
            <Text style={opsStyles.caption}>
              Computer-generated invoice. GST split (CGST/SGST or IGST) follows the place of supply. Print or
              save as PDF from the website.
            </Text>
          </>
        )}
      </Loaded>
    </OpsScreen>
  );
}

function Party({ title, party: { name, address, gstin } }: { title: string; party: InvoiceParty }) {
  return (
    <Section title={title}>
      <View style={styles.party}>
        <Text style={opsStyles.title}>{name}</Text>
        {!!address && <Text style={styles.address}>{address}</Text>}
        {!!gstin && (
          <Text selectable style={styles.address}>
            {`GSTIN ${gstin}`}
          </Text>
        )}
      </View>
    </Section>
  );
}

const styles = StyleSheet.create({
  party: { gap: 2 },
  address: THEME.typography.body,
  // Each line keeps its own distance.
  lines: { gap: 0, paddingVertical: 6 },
  totals: { marginBottom: THEME.spacing.md },
});
