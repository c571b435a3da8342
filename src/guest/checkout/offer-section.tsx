/*
 * Lets a guest type or pick a coupon and shows what a deal or a coupon already saves. A typed code
 * and a tap on a listed offer both end in onApply, and the outcome comes back through the props as
 * an applied code or an error. The only state kept here is the text of the field. While a code is
 * applied, the field and the list give way to a row with which it can be removed.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, TextInput, View } from 'react-native';
import { amountOf, type Amount } from '@/core/domain/amount';
import { formatCurrency } from '@/core/format/currency';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { heading } from '@/core/ui/screen/heading';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Skeleton } from '@/core/ui/screen/skeleton';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { publicOffersQuery } from './offer-queries';
import { couponOffers, couponText, offerTerms, type PublicOffer } from './offer-rules';

interface OfferSectionProps {
  hotelId: string;
  checkInDate: string;
  checkOutDate: string;
  currency: string;
  /**
   * Decides which half of the card is drawn. Null, undefined and '' all count as no coupon, and
   * then the field and the list are shown.
   */
  appliedCode: string | null | undefined;
  couponDiscount: Amount;
  autoDealTitle: string | null | undefined;
  /**
   * Its box depends on this amount alone, so a deal and a coupon can be shown side by side. A
   * title without a saving above zero shows nothing.
   */
  autoDiscount: Amount;
  /** A coupon is being checked. */
  isApplying: boolean;
  /** Why the last coupon was refused. */
  error: string | null | undefined;
  /**
   * Gets a code that is never empty: the field is checked before it is sent, and couponOffers
   * drops offers without a code.
   */
  onApply: (code: string) => void;
  onRemove: () => void;
}

/** The checkout owns the applied coupon and the price; this asks it to change them. */
export function OfferSection({
  hotelId,
  checkInDate,
  checkOutDate,
  currency,
  appliedCode,
  couponDiscount,
  autoDealTitle,
  autoDiscount,
  isApplying,
  error,
  onApply,
  onRemove,
}: OfferSectionProps) {
  // Holds the text after couponText, so typing 'summer 10' leaves 'SUMMER10' in the field. It
  // isn't cleared when a coupon is applied, so the code is there again after the coupon is
  // removed, as long as this component stays mounted.
  const [typedCode, setTypedCode] = useState('');
  // If the first request fails, the data stays undefined and the empty list stands in. The guest
  // then sees no list and no message, but can still type a code.
  const { data: offers = [], isLoading } = useQuery(publicOffersQuery(hotelId, checkInDate, checkOutDate));
  // Automatic deals are left out, as they need no tap. The list and its title are drawn only when
  // something remains.
  const coupons = couponOffers(offers);

  // The error stands outside the choice between the applied row and the field, so it can show
  // beside either. The outline and the list belong to the field alone and vanish with it.
  return (
    <Card title="Offers & coupons">
      {amountOf(autoDiscount) > 0 && (
        <View style={[styles.box, styles.deal]}>
          <Text aria-hidden style={styles.dealMark}>
            🎉
          </Text>
          <View style={styles.grow}>
            <Text numberOfLines={2} style={styles.boxTitle}>
              {`${autoDealTitle || 'Special deal'} applied`}
            </Text>
            <Text style={styles.saving}>{`You save ${formatCurrency(autoDiscount, currency)}`}</Text>
          </View>
        </View>
      )}

      {appliedCode ? (
        <View style={[styles.box, styles.applied]}>
          <View aria-live="polite" style={styles.grow}>
            <Text numberOfLines={1} style={styles.boxTitle}>
              {appliedCode}
            </Text>
            <Text style={styles.saving}>
              {amountOf(couponDiscount) > 0
                ? `Coupon applied · you save ${formatCurrency(couponDiscount, currency)}`
                : 'Coupon applied'}
            </Text>
          </View>
          <Pressable
            role="button"
            aria-label={`Remove coupon ${appliedCode}`}
            hitSlop={8}
            onPress={onRemove}
            style={({ pressed }) => [styles.action, pressed && styles.pressed]}
          >
            <Text style={styles.remove}>Remove</Text>
          </Pressable>
        </View>
      ) : (
        <View style={styles.entry}>
          <TextInput
            aria-label="Coupon code"
            placeholder="Enter coupon code"
            placeholderTextColor={THEME.colors.textSecondary}
            value={typedCode}
            onChangeText={(text) => setTypedCode(couponText(text))}
            maxLength={30}
            autoCapitalize="characters"
            autoCorrect={false}
            autoComplete="off"
            returnKeyType="done"
            onSubmitEditing={() => {
              // The keyboard's submit key goes past the button, so an empty field and a running
              // check have to be ruled out here as well. Without this, a second submit would send
              // the code again while the first is being checked.
              if (typedCode && !isApplying) onApply(typedCode);
            }}
            style={[opsStyles.input, styles.code]}
          />
          <Button
            title="Apply"
            variant="accent"
            loading={isApplying}
            disabled={!typedCode}
            onPress={() => onApply(typedCode)}
            style={styles.apply}
          />
        </View>
      )}

      {!!error && (
        <Text role="alert" accessibilityLiveRegion="polite" style={styles.error}>
          {error}
        </Text>
      )}

      {!appliedCode && isLoading && <CouponsOutline />}
      {!appliedCode && coupons.length > 0 && (
        <View style={styles.list}>
          <Text {...heading(3)} style={styles.listTitle}>
            Available for this stay
          </Text>
          {coupons.map((offer) => (
            <OfferRow
              key={offer.id}
              offer={offer}
              currency={currency}
              disabled={isApplying}
              onApply={() => onApply(offer.code)}
            />
          ))}
        </View>
      )}
    </Card>
  );
}

/** As high as one coupon, so that the price below stays where it is. */
function CouponsOutline() {
  // From the top, the four bars stand for the list's title, the line with the code, the
  // description and the terms. A change to the height of a row needs the same change here.
  return (
    <View aria-busy aria-label="Loading coupons" style={styles.outline}>
      <Skeleton width="50%" height={14} />
      <Skeleton width="40%" height={22} />
      <Skeleton width="75%" height={16} />
      <Skeleton width="60%" height={14} />
    </View>
  );
}

interface OfferRowProps {
  offer: PublicOffer;
  currency: string;
  /**
   * True while a coupon is being checked, whichever it is. All rows lock together, so that a tap
   * on another one can't send a second code meanwhile.
   */
  disabled: boolean;
  /**
   * Takes no code, because the list has already bound the offer's own code to it.
   */
  onApply: () => void;
}

function OfferRow({ offer, currency, disabled, onApply }: OfferRowProps) {
  // The title stands in only where the description is empty, and both may be. The row tests this
  // and the terms with `!!`, because React Native doesn't accept a bare string outside a Text, not
  // even ''.
  const text = offer.description || offer.title;
  // Empty for an offer without limits, and then the line is left out. The currency is needed for a
  // least amount, as in 'Min ₹6,000.00'.
  const terms = offerTerms(offer, currency);
  return (
    <View style={styles.offer}>
      <View style={[styles.grow, styles.offerTexts]}>
        <View style={styles.offerHead}>
          <Text numberOfLines={1} style={styles.offerCode}>
            {offer.code}
          </Text>
          <Text numberOfLines={1} style={styles.discount}>
            {offer.discount}
          </Text>
        </View>
        {!!text && (
          <Text numberOfLines={2} style={styles.description}>
            {text}
          </Text>
        )}
        {!!terms && (
          <Text numberOfLines={2} style={THEME.typography.caption}>
            {terms}
          </Text>
        )}
      </View>
      <Pressable
        role="button"
        aria-label={`Apply ${offer.code}`}
        aria-disabled={disabled}
        disabled={disabled}
        hitSlop={6}
        onPress={onApply}
        style={({ pressed }) => [styles.action, (pressed || disabled) && styles.pressed]}
      >
        <Text style={styles.applyOffer}>APPLY</Text>
      </Pressable>
    </View>
  );
}

/**
 * The boxes, the savings and the discounts share this one tone, so that everything that lowers the
 * price looks alike.
 */
const success = TONE_COLORS.success;

/**
 * `deal` and `applied` must come after `box` in a style list, since the later entry wins.
 * `applied` cuts the vertical padding from 10 to 4 because its Remove button is already at least
 * 48 high, which makes 48 + 2 × 4 = 56 inside the border. `minWidth: 0` lets the code field shrink
 * beside the button.
 */
const styles = StyleSheet.create({
  grow: { flex: 1 },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 10,
    paddingHorizontal: 12,
    borderRadius: THEME.borderRadius.md,
    borderWidth: 1,
    borderColor: success.border,
  },
  deal: { backgroundColor: success.background },
  applied: { paddingVertical: 4, borderStyle: 'dashed', borderColor: success.text },
  dealMark: { fontSize: 20 },
  boxTitle: { fontSize: 14, lineHeight: 20, fontWeight: '700', color: THEME.colors.text },
  saving: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: success.text },
  action: { minWidth: 48, minHeight: 48, alignItems: 'flex-end', justifyContent: 'center' },
  pressed: { opacity: 0.5 },
  remove: { fontSize: 13, fontWeight: '700', color: TONE_COLORS.danger.text },
  entry: { flexDirection: 'row', gap: THEME.spacing.sm },
  code: { flex: 1, minWidth: 0 },
  apply: { minWidth: 84 },
  error: { fontSize: 13, lineHeight: 18, color: TONE_COLORS.danger.text },
  outline: { gap: 10 },
  // The last offer's own padding ends the card.
  list: { marginBottom: -12 },
  listTitle: {
    marginBottom: THEME.spacing.sm,
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 0.6,
    textTransform: 'uppercase',
    color: THEME.colors.textSecondary,
  },
  offer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderTopColor: THEME.colors.border,
  },
  offerTexts: { gap: 4 },
  // With large type the saving moves below the code, which has to stay readable.
  offerHead: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: THEME.spacing.sm,
    rowGap: 4,
  },
  offerCode: {
    flexShrink: 1,
    paddingVertical: 3,
    paddingHorizontal: 8,
    borderRadius: THEME.borderRadius.sm,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: THEME.colors.accent,
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 0.6,
    color: THEME.colors.text,
  },
  discount: { flexShrink: 1, fontSize: 13, fontWeight: '700', color: success.text },
  description: { fontSize: 13, lineHeight: 18, color: THEME.colors.text },
  applyOffer: { fontSize: 13, fontWeight: '700', color: THEME.colors.accentHover },
});
