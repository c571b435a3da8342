import type { UseQueryResult } from '@tanstack/react-query';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { SubmitButton } from '@/core/form/submit-button';
import { money } from '@/core/format/display';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { Notice } from '@/core/ui/cards/notice';
import { Segmented } from '@/core/ui/fields/segmented';
import { Stepper } from '@/core/ui/fields/stepper';
import { TextField } from '@/core/ui/fields/text-field';
import { heading } from '@/core/ui/screen/heading';
import { LinkLoadError } from '@/core/ui/screen/load-error';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import {
  changeGuestLine,
  closedNote,
  guestCartSubtotal,
  guestLineTotal,
  guestOptionNames,
  MAX_GUEST_QTY,
  type GuestCartLine,
} from '../../guest-cart-rules';
import type { CartQuote } from '../../stay/stay-records';
import { CheckBox } from '../check-box';
import { SuggestionsRail } from '../menu/dish-strips';
import { FULFILMENT_LABEL, type QrSuggestion } from '../menu/qr-menu-rules';
import { qrQuoteQuery, stayTokenQuery } from '../order-queries';
import type { QrMenu } from '../order-records';
import { MAX_LINE_NOTE, PRESENCE_CONFIRMATION } from './qr-cart-rules';
import type { QrOrderForm } from './use-qr-order';

interface CartSheetProps {
  token: string;
  menu: QrMenu;
  order: QrOrderForm;
  suggestions: readonly QrSuggestion[];
  /** A guest is signed in. */
  mayOrder: boolean;
  onSuggestion: (suggestion: QrSuggestion) => void;
  /** Missing while somebody is signed in. */
  onSignIn?: () => void;
  onClose: () => void;
}

export function CartSheet({
  token,
  menu,
  order,
  suggestions,
  mayOrder,
  onSuggestion,
  onSignIn,
  onClose,
}: CartSheetProps) {
  const { draft, fulfilment, isLocked } = order;
  const stayToken = useCurrentQuery(stayTokenQuery).data;
  const isDineIn = fulfilment === 'dine_in';
  const { isOpen } = menu.outlet;
  const hasStay = isDineIn || !!stayToken;

  const table = menu.tableNumber || draft.table.trim();
  const place = isDineIn
    ? { fulfilment, ...(table && { tableNumber: table }) }
    : { fulfilment, ...(stayToken && { stayAccessToken: stayToken }) };
  const quote = useCurrentQuery({
    ...qrQuoteQuery(token, place, draft.cart, draft.notes),
    enabled: mayOrder && isOpen && hasStay,
  });
  const price = quote.isPlaceholderData || quote.isError ? undefined : quote.data;

  /** Why the button doesn't work yet. */
  const obstacle = () => {
    if (!mayOrder) return 'Sign in with a guest account to place the order.';
    if (!isOpen) return closedNote(menu.outlet);
    if (!hasStay) return stayToken === null ? 'Open your stay to order to your room.' : null;
    return isDineIn && !draft.isPresent ? 'Tick the box at the end of the cart to order.' : null;
  };
  // What waits for its answer needs nothing but the guest.
  const hint = order.isUnanswered && mayOrder ? null : obstacle();

  return (
    <Sheet
      visible
      title="Your cart"
      subtitle={menu.outlet.name}
      onClose={onClose}
      footer={
        <>
          {!!hint && (
            <View style={styles.obstacle}>
              <Text style={styles.hint}>{hint}</Text>
              {onSignIn && <Button title="Sign in" size="sm" onPress={onSignIn} />}
            </View>
          )}
          <SubmitButton
            form={order}
            title={price ? `Place order · ${money(price.total)}` : 'Place order'}
            variant="accent"
            size="lg"
            textStyle={styles.place}
            disabled={!mayOrder || !isOpen || !hasStay || (isDineIn && !draft.isPresent)}
            onPress={() => order.place(price ? quote : null)}
          />
        </>
      }
    >
      {draft.cart.map((line) => (
        <CartLine key={line.key} line={line} order={order} />
      ))}
      <SuggestionsRail suggestions={suggestions} disabled={!isOpen || isLocked} onAdd={onSuggestion} />

      <Text {...heading(3)} style={styles.title}>
        How would you like it?
      </Text>
      {menu.fulfilments.includes('hotel_delivery') && (
        <Segmented
          options={menu.fulfilments.map((value) => ({ value, label: FULFILMENT_LABEL[value] }))}
          value={fulfilment}
          onChange={(way) => !isLocked && order.edit({ fulfilment: way })}
        />
      )}
      {isDineIn ? (
        <Table menu={menu} order={order} />
      ) : (
        <Room minutes={menu.deliveryMinutes} stayToken={stayToken} />
      )}
      <TextField
        label="Note for the restaurant"
        value={draft.orderNote}
        onChangeText={(orderNote) => order.edit({ orderNote })}
        editable={!isLocked}
        placeholder="Note for the restaurant (allergies, timing…)"
        multiline
        maxLength={500}
      />

      <Totals order={order} quote={quote} />
      <Text style={styles.caption}>
        {isDineIn
          ? 'Pay by UPI to the hotel’s own QR after placing the order. Staff verify the payment before the kitchen starts.'
          : 'Nothing to pay now: it goes on your room bill once delivered.'}
      </Text>
      {isDineIn && (
        <CheckBox
          label={PRESENCE_CONFIRMATION}
          checked={draft.isPresent}
          disabled={isLocked}
          onChange={(isPresent) => order.edit({ isPresent })}
        />
      )}
    </Sheet>
  );
}

function CartLine({ line, order }: { line: GuestCartLine; order: QrOrderForm }) {
  const { key, item, quantity } = line;
  const options = guestOptionNames(line).join(', ');
  const change = (step: number) => order.edit((now) => ({ cart: changeGuestLine(now.cart, key, step) }));
  return (
    <View style={styles.line}>
      <View style={styles.dish}>
        <View style={styles.words}>
          <Text style={styles.name}>{item.name}</Text>
          {!!options && <Text style={styles.options}>{options}</Text>}
          <Text style={styles.amount}>{money(guestLineTotal(line))}</Text>
        </View>
        <Stepper
          value={quantity}
          name={item.name}
          onLess={order.isLocked ? null : () => change(-1)}
          onMore={order.isLocked || quantity >= MAX_GUEST_QTY ? null : () => change(1)}
        />
      </View>
      <TextInput
        aria-label={`Cooking instructions for ${item.name}`}
        value={order.draft.notes[key] ?? ''}
        onChangeText={(note) => order.edit((now) => ({ notes: { ...now.notes, [key]: note } }))}
        editable={!order.isLocked}
        placeholder="Add cooking instructions (optional)"
        placeholderTextColor={THEME.colors.textSecondary}
        maxLength={MAX_LINE_NOTE}
        style={[opsStyles.input, order.isLocked && styles.locked]}
      />
    </View>
  );
}

function Table({ menu, order }: Pick<CartSheetProps, 'menu' | 'order'>) {
  if (menu.tableNumber) return <Text style={styles.where}>{`Dine-in at table ${menu.tableNumber}`}</Text>;
  return (
    <TextField
      label="Table number"
      {...order.text('table')}
      onChangeText={(table) => order.edit({ table })}
      placeholder="Your table number"
      maxLength={20}
    />
  );
}

interface RoomProps {
  minutes: QrMenu['deliveryMinutes'];
  /** Undefined until the phone has told. */
  stayToken: string | null | undefined;
}

function Room({ minutes, stayToken }: RoomProps) {
  if (stayToken === null) {
    return (
      <Notice
        tone="warning"
        title="Open your stay first"
        message="To order to your room, open the stay link the front desk gave you (scan the stay QR code) on this phone, then come back to this menu."
      />
    );
  }
  const time = minutes ? ` (about ${minutes} min after it is ready)` : '';
  return (
    <Text style={styles.where}>
      {`Delivered to your room${time} and added to your room bill. The restaurant confirms it first.`}
    </Text>
  );
}

interface TotalsProps {
  order: QrOrderForm;
  quote: UseQueryResult<CartQuote>;
}

function Totals({ order, quote }: TotalsProps) {
  const { data, isFetching, isPlaceholderData, isError, error } = quote;
  const subtotal = guestCartSubtotal(order.draft.cart);
  // A price for the table says nothing of one for a room that isn't known yet.
  const isForOtherPlace = isPlaceholderData && !isFetching;
  if (!data || isError || isForOtherPlace) {
    return (
      <View style={styles.totals}>
        <FactRow label="Item total" value={money(subtotal)} />
        <Text style={styles.caption}>
          {isFetching ? 'Working out taxes…' : 'Taxes are added at checkout.'}
        </Text>
        {isError && !isFetching && (
          <LinkLoadError title="Could not work out the total" error={error} onRetry={() => quote.refetch()} />
        )}
      </View>
    );
  }
  // The rows keep their places while the next price is worked out.
  const shown = (amount: number | string) => (isPlaceholderData ? '…' : money(amount));
  return (
    <View style={styles.totals}>
      <FactRow label="Item total" value={money(isPlaceholderData ? subtotal : data.subtotal)} />
      {amountOf(data.serviceCharge) > 0 && (
        <FactRow label="Service charge" value={shown(data.serviceCharge)} />
      )}
      <FactRow label="GST" value={shown(data.taxAmount)} />
      <Divider />
      <FactRow label="To pay" value={shown(data.total)} strong />
      {!!data.etaMinutes && (
        <Text style={styles.caption}>{`Ready in about ${data.etaMinutes} min after the kitchen starts`}</Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: {
    gap: 8,
    paddingBottom: 12,
    marginBottom: 12,
    borderBottomWidth: 1,
    borderBottomColor: THEME.colors.border,
  },
  dish: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, minWidth: 0 },
  name: { fontSize: 16, lineHeight: 22, fontWeight: '700', color: THEME.colors.text },
  options: { fontSize: 14, lineHeight: 20, color: THEME.colors.textSecondary },
  amount: { fontSize: 16, lineHeight: 22, fontWeight: '600', color: THEME.colors.text },
  locked: { backgroundColor: THEME.colors.surfaceSubtle },
  title: { ...THEME.typography.h3, fontSize: 17, marginBottom: 8 },
  where: { fontSize: 15, lineHeight: 22, color: THEME.colors.text, marginBottom: 12 },
  totals: { gap: 8, marginTop: 4, marginBottom: 8 },
  caption: { fontSize: 14, lineHeight: 20, color: THEME.colors.textSecondary },
  obstacle: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 10 },
  hint: { flex: 1, fontSize: 15, lineHeight: 21, color: THEME.colors.text },
  place: { fontSize: 17, lineHeight: 22 },
});
