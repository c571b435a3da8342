import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { apiError, isUnanswered } from '@/core/api/api-error';
import { openUrl } from '@/core/device/links';
import { amountOf, paiseOf } from '@/core/domain/amount';
import { SubmitButton } from '@/core/form/submit-button';
import type { Change } from '@/core/form/use-entries';
import { money } from '@/core/format/display';
import { phoneLink } from '@/core/format/outside-links';
import { useInFront } from '@/core/navigation/use-in-front';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { Notice } from '@/core/ui/cards/notice';
import { FormError } from '@/core/ui/fields/form-error';
import { Stepper } from '@/core/ui/fields/stepper';
import { TextField } from '@/core/ui/fields/text-field';
import { LinkLoadError } from '@/core/ui/screen/load-error';
import { Loading } from '@/core/ui/screen/loading';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import {
  cartItemsPayload,
  changeGuestLine,
  guestCartSubtotal,
  guestLineTotal,
  guestOptionNames,
  isPriceNew,
  MAX_GUEST_QTY,
  type GuestCart,
} from '../../guest-cart-rules';
import { Icon } from '../../icon';
import { UtrField } from '../../upi-payment';
import { useGuestQuery } from '../open-stay';
import type { CartQuote, GuestOutletMenu, GuestPortalOrder } from '../stay-records';
import { guestStayService } from '../stay-service';
import { orderingBlock } from './dining-rules';
import { HowToPay } from './how-to-pay';
import { ProofPicker, useProof } from './proof-picker';
import type { OrderDraft } from './room-order-draft-rules';
import type { RoomOrder } from './use-room-order';

interface CartSheetProps {
  form: RoomOrder['form'];
  outlet: GuestOutletMenu | undefined;
  /** The order that the dishes join, to be paid together afterwards. */
  joined: GuestPortalOrder | null;
  onClose: () => void;
  onSend: () => void;
}

export function CartSheet({ form, outlet, joined, onClose, onSend }: CartSheetProps) {
  const { cart, addTo, notes, toPay, utr, proof, mayHavePaid } = form.entries;
  const items = cartItemsPayload(cart);
  const quote = useGuestQuery(
    ['quote', outlet?.id, JSON.stringify(items)],
    (token) => guestStayService.quote(token, outlet?.id ?? '', items),
    { enabled: !!outlet?.isOpen && cart.length > 0 },
  );
  const price = toPay ?? quote.data;
  const news = toPay && !joined ? newsSince(toPay, quote) : null;
  // Whoever names a payment has made it, and only the platform can say what becomes of it.
  const block = orderingBlock(outlet) ?? (utr ? null : news);
  const picker = useProof((picked) => form.edit({ proof: picked }));

  const edit = (change: Change<OrderDraft>) => {
    form.refuse(null);
    form.edit(change);
  };
  const isInFront = useInFront();
  /** Leads to the last step, with the price as it is now. */
  async function agree() {
    const latest = isPriceNew(quote.dataUpdatedAt) ? quote : await quote.refetch();
    if (latest.isError || !latest.data || !isInFront()) return;
    const { data } = latest;
    edit((now) => (now.cart === cart ? { toPay: data, mayHavePaid: now.utr !== '' } : {}));
  }

  // Another cart has another price.
  const changeLine = (key: string, step: number) =>
    edit((now) => ({ cart: changeGuestLine(now.cart, key, step), toPay: null }));

  const sendButton = (title: string, disabled: boolean) => (
    <SubmitButton
      form={form}
      title={title}
      variant="accent"
      size="lg"
      disabled={disabled || !!block || cart.length === 0}
      onPress={onSend}
    />
  );

  // On a phone lying on its side the foot has room for the buttons alone.
  const isLow = useWindowDimensions().height < 480;
  const unpriced = quote.isError && !toPay && (
    <LinkLoadError title="Could not work out the total" error={quote.error} onRetry={() => quote.refetch()} />
  );
  // After a press, the reason stands where the guest has pressed.
  const isPressed = !!quote.data && !joined && !isLow;
  /** The restaurant can close while the guest is in their UPI app. */
  const obstacle = !!block && !form.submission.unanswered && (
    <DeskNotice
      title={block}
      message={
        toPay && !joined
          ? 'Please don’t pay now. If you have already paid, the front desk finds your payment by its UTR.'
          : null
      }
    />
  );

  function footer() {
    if (joined) return sendButton(`Add to order #${joined.orderNumber}`, false);
    if (!toPay) {
      const isReady = !!quote.data && !quote.isFetching && !quote.isError;
      // Only what has been paid can be ordered here.
      if (isReady && amountOf(quote.data.total) <= 0) {
        return (
          <DeskNotice
            title="There is nothing to pay for these dishes"
            message="Please call the front desk to order them."
          />
        );
      }
      return (
        <>
          <FormError>{form.submission.failure}</FormError>
          {isPressed && unpriced}
          <Button
            title={isReady ? `Pay ${money(quote.data?.total)} by UPI` : 'Working out the total…'}
            variant="accent"
            size="lg"
            disabled={!isReady || !!block || cart.length === 0}
            onPress={() => void agree()}
          />
        </>
      );
    }
    return (
      <>
        {sendButton(
          addTo ? `I have paid, add to order #${addTo.orderNumber}` : 'I have paid, place order',
          picker.isPicking || toPay.pay?.available === false,
        )}
        {!form.submission.unanswered && (
          <Button
            title="Back to the order"
            variant="secondary"
            size="sm"
            disabled={form.isLocked}
            onPress={() => edit({ toPay: null })}
            style={styles.back}
          />
        )}
      </>
    );
  }

  return (
    <Sheet
      visible
      title="Your order"
      subtitle={[outlet?.name, toPay && money(toPay.total)].filter(Boolean).join(' · ')}
      step={toPay ? 'pay' : 'dishes'}
      onClose={onClose}
      footer={
        <>
          {!isLow && obstacle}
          {footer()}
        </>
      }
    >
      {isLow && obstacle}
      {toPay && !joined && (
        <View style={styles.pay}>
          {mayHavePaid && !obstacle && !form.submission.unanswered && (
            <DeskNotice
              title="Please don’t pay twice"
              message="If you have already paid, the front desk finds your payment by its UTR. If you haven’t, empty the field below to see how."
            />
          )}
          <PayPanel
            quote={toPay}
            mayPay={!block && !news && !form.submission.unanswered && !mayHavePaid}
            outletName={outlet?.name ?? 'This restaurant'}
            utrField={
              <UtrField
                {...form.text('utr')}
                label="UTR / transaction ID (required)"
                spokenLabel="UPI transaction reference, required"
                onChangeText={(text) => edit({ utr: text, mayHavePaid: mayHavePaid && text !== '' })}
                editable={!form.isLocked}
              />
            }
          />
          {!form.submission.unanswered && (
            <ProofPicker
              proof={proof}
              picker={picker}
              disabled={form.isLocked}
              onRemove={() => edit({ proof: null })}
            />
          )}
          {form.submission.unanswered && proof && (
            <Text style={styles.text}>
              The screenshot may have been too much for the connection: the order is sent again without it.
            </Text>
          )}
          <Divider />
        </View>
      )}

      {cart.map((line) => {
        const options = guestOptionNames(line).join(', ');
        const isFull = line.quantity >= MAX_GUEST_QTY;
        return (
          <View key={line.key} style={styles.line}>
            <View style={styles.dish}>
              <Text numberOfLines={1} style={styles.name}>
                {line.item.name}
              </Text>
              {!!options && <Text style={styles.options}>{options}</Text>}
              <Text style={styles.lineTotal}>{money(guestLineTotal(line))}</Text>
            </View>
            <Stepper
              name={line.item.name}
              value={line.quantity}
              onLess={form.isLocked ? null : () => changeLine(line.key, -1)}
              onMore={form.isLocked || isFull ? null : () => changeLine(line.key, 1)}
            />
          </View>
        );
      })}

      <TextField
        label="Notes for the kitchen"
        placeholder="Notes for the kitchen (allergies, spice level…)"
        multiline
        maxLength={500}
        value={notes}
        onChangeText={(text) => edit({ notes: text })}
        editable={!form.isLocked}
        style={styles.notes}
      />

      <Totals cart={cart} price={price} isAsked={quote.isFetching} outlet={outlet} />
      {!isPressed && unpriced}
      <Text style={styles.text}>
        {joined
          ? `You pay the new total of order #${joined.orderNumber} by UPI. The kitchen starts as soon as staff confirm your payment.`
          : 'Pay by UPI to the hotel first, then enter the UTR to place the order. The kitchen starts as soon as staff confirm your payment.'}
      </Text>
    </Sheet>
  );
}

/** Why nobody should pay any more what they were told hours ago: a dish has sold out, or costs something else. */
function newsSince(told: CartQuote, { data, error }: Reading<CartQuote>): string | null {
  if (error) return isUnanswered(error) ? null : apiError(error);
  return data && paiseOf(data.total) !== paiseOf(told.total) ? `The total is now ${money(data.total)}` : null;
}

/** The message tells whom to ask for money that has been paid. */
function DeskNotice({ title, message }: { title: string; message: string | null }) {
  const me = useGuestQuery('me', guestStayService.me);
  const phone = phoneLink(me.data?.hotel.phone);
  return (
    <Notice
      tone="warning"
      title={title}
      message={message}
      {...(message && phone && { actionLabel: 'Call the front desk', onAction: () => void openUrl(phone) })}
    />
  );
}

interface TotalsProps {
  cart: GuestCart;
  price: CartQuote | null | undefined;
  isAsked: boolean;
  outlet: GuestOutletMenu | undefined;
}

function Totals({ cart, price, isAsked, outlet }: TotalsProps) {
  const service = amountOf(outlet?.serviceChargePercent);
  return (
    <View style={styles.totals}>
      <FactRow label="Items" value={money(price?.subtotal ?? guestCartSubtotal(cart))} />
      {price ? (
        <>
          {amountOf(price.serviceCharge) > 0 && (
            <FactRow label="Service charge" value={money(price.serviceCharge)} />
          )}
          <FactRow label="GST" value={money(price.taxAmount)} />
          <FactRow label="Total" value={money(price.total)} strong />
          {price.etaMinutes != null && (
            <View style={styles.eta}>
              <Icon name="time" size={20} color={THEME.colors.accentHover} />
              <Text style={styles.etaText}>{`Arrives in about ${price.etaMinutes} min`}</Text>
            </View>
          )}
        </>
      ) : (
        <Text style={styles.text}>
          {isAsked
            ? 'Working out taxes…'
            : `Taxes${service ? ` and ${service}% service charge` : ''} are added.`}
        </Text>
      )}
    </View>
  );
}

interface PayPanelProps {
  quote: CartQuote;
  /** False once money would be paid for nothing, or a second time. */
  mayPay: boolean;
  outletName: string;
  utrField: React.ReactNode;
}

function PayPanel({ quote, mayPay, outletName, utrField }: PayPanelProps) {
  const { pay } = quote;
  if (!pay) return <Loading />;
  if (!pay.available) {
    return (
      <Notice
        tone="warning"
        title={`${outletName} can't take app orders yet`}
        message="Please call the front desk to order."
      />
    );
  }
  return (
    <>
      {mayPay && (
        <HowToPay
          pay={pay}
          amount={money(quote.total)}
          brokenText="Check your connection and try again, or call the front desk."
          otherWay="call the front desk"
          lastStep="Enter it below to place the order. Staff check it in the hotel’s account."
        />
      )}
      {utrField}
    </>
  );
}

const styles = StyleSheet.create({
  pay: { gap: 14, marginBottom: THEME.spacing.md },
  back: { marginTop: 8 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 14 },
  dish: { flex: 1, minWidth: 0 },
  name: { fontSize: 16, lineHeight: 22, fontWeight: '600', color: THEME.colors.text },
  options: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
  lineTotal: { fontSize: 15, lineHeight: 21, fontVariant: ['tabular-nums'], color: THEME.colors.text },
  notes: { minHeight: 72, fontSize: 16, textAlignVertical: 'top' },
  totals: { gap: 6, marginBottom: 12 },
  eta: { flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: 4 },
  etaText: { fontSize: 15, fontWeight: '600', color: THEME.colors.accentHover },
  text: { fontSize: 14, lineHeight: 21, color: THEME.colors.textSecondary },
});
