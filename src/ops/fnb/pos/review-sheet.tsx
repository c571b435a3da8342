import type { ReactNode } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { SubmitButton } from '@/core/form/submit-button';
import type { Submission } from '@/core/form/use-write-form';
import { money } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { FactRow } from '@/core/ui/cards/fact-row';
import { FormError } from '@/core/ui/fields/form-error';
import { Stepper } from '@/core/ui/fields/stepper';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { WriteNotice } from '@/core/write/write-notice';
import {
  cartNet,
  changeQuantity,
  lineUnitPrice,
  MAX_QTY,
  optionNames,
  setLineNote,
  type CartChange,
  type PosCart,
  type PosCartLine,
} from './cart-rules';

export interface Saving {
  submission: Submission;
  /** What was pressed last: "Send KOT", not "Hold". */
  fires: boolean;
  onSave: (fire: boolean) => void;
}

interface ReviewSheetProps extends Saving {
  title: string;
  subtitle: string | null;
  cart: PosCart;
  onCart: (change: CartChange) => void;
  isLocked: boolean;
  /** Above and below the dishes. */
  head?: ReactNode;
  foot?: ReactNode;
  onClose: () => void;
}

export function ReviewSheet({
  title,
  subtitle,
  cart,
  onCart,
  isLocked,
  head,
  foot,
  onClose,
  ...saving
}: ReviewSheetProps) {
  return (
    <Sheet
      visible
      hasCross
      title={title}
      subtitle={subtitle}
      onClose={onClose}
      footer={
        <View style={styles.footer}>
          <FactRow strong label="Items" value={money(cartNet(cart))} />
          <SaveButtons {...saving} isEmpty={cart.length === 0} />
        </View>
      }
    >
      {head}
      {cart.map((line) => (
        <CartLine key={line.key} line={line} onCart={onCart} isLocked={isLocked} />
      ))}
      {!!foot && <View style={styles.foot}>{foot}</View>}
    </Sheet>
  );
}

interface CartLineProps extends Pick<ReviewSheetProps, 'onCart' | 'isLocked'> {
  line: PosCartLine;
}

function CartLine({ line, onCart, isLocked }: CartLineProps) {
  const { key, item, quantity, notes } = line;
  const options = optionNames(line).join(', ');
  const change = (step: number) => () => onCart((now) => changeQuantity(now, key, step));
  return (
    <View style={styles.line}>
      <View style={styles.row}>
        <View style={styles.words}>
          <Text style={styles.name}>{item.name}</Text>
          {!!options && <Text style={styles.options}>{options}</Text>}
          <Text style={styles.amount}>{money((Math.round(lineUnitPrice(line) * 100) * quantity) / 100)}</Text>
        </View>
        <Stepper
          value={quantity}
          name={item.name}
          onLess={isLocked ? null : change(-1)}
          onMore={isLocked || quantity >= MAX_QTY ? null : change(1)}
        />
      </View>
      <TextInput
        aria-label="Note for kitchen"
        placeholder="Note for kitchen"
        placeholderTextColor={THEME.colors.textLight}
        maxLength={255}
        editable={!isLocked}
        value={notes}
        onChangeText={(text) => onCart((now) => setLineNote(now, key, text))}
        style={[opsStyles.input, styles.note]}
      />
    </View>
  );
}

/** Unlike in size, colour and place, so that no order is held that the guest waits for. */
function SaveButtons({ submission, fires, onSave, isEmpty }: Saving & { isEmpty: boolean }) {
  const { isBusy, isOutdated, failure, unanswered } = submission;
  if (unanswered) {
    const repeat = fires ? ({ title: 'Send KOT', variant: 'accent' } as const) : { title: 'Hold' };
    return <SubmitButton form={{ submission }} size="lg" {...repeat} onPress={unanswered.repeat} />;
  }
  const isSending = isBusy && !isOutdated;
  return (
    <>
      {isOutdated ? <WriteNotice write={submission} /> : <FormError>{failure}</FormError>}
      <View style={styles.buttons}>
        <Button
          title="Hold"
          variant="outline"
          size="lg"
          disabled={isEmpty || isBusy}
          loading={isSending && !fires}
          style={styles.hold}
          onPress={() => onSave(false)}
        />
        <Button
          title="Send KOT"
          variant="accent"
          size="lg"
          disabled={isEmpty || isBusy}
          loading={isSending && fires}
          textStyle={styles.sendText}
          style={styles.send}
          onPress={() => onSave(true)}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  footer: { gap: 10 },
  foot: { marginTop: THEME.spacing.md },
  line: {
    gap: 8,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: THEME.colors.border,
  },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  words: { flex: 1, minWidth: 0 },
  name: { fontSize: 16, lineHeight: 22, fontWeight: '700', color: THEME.colors.text },
  options: { fontSize: 14, lineHeight: 20, color: THEME.colors.textSecondary },
  amount: { fontSize: 15, lineHeight: 21, color: THEME.colors.text, fontVariant: ['tabular-nums'] },
  note: { fontSize: 14 },
  buttons: { flexDirection: 'row', gap: 20 },
  hold: { flex: 1 },
  send: { flex: 2 },
  sendText: { fontSize: 17 },
});
