/*
 * Holds the whole guest visit on one screen: the menu page or the page of one tracked order, with
 * the cart and customise sheets laid over either. The draft order belongs to useQrOrder and is
 * changed here through its edit function; this component keeps only what is open. A dish goes from
 * the menu or a suggestion through add, by way of the customise sheet if it has options, and into
 * the draft through put. Once placed, the order becomes the tracked one, and leaving its page
 * leads back to the menu.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View, type ScrollView } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { UserRole } from '@/core/domain/enums';
import type { MenuItem } from '@/core/domain/operations/food';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { useAuth } from '@/core/session/session-provider';
import { Notice } from '@/core/ui/cards/notice';
import { closedNote, TOO_MANY_DISHES } from '../guest-cart-rules';
import { CartBar } from './cart/cart-bar';
import { CartSheet } from './cart/cart-sheet';
import { withDish, withLess, type DishChoice } from './cart/order-draft-rules';
import { useQrOrder } from './cart/use-qr-order';
import { useSuggestions } from './cart/use-suggestions';
import { QrGuestAuth, type AuthMode } from './guest-auth';
import { CustomiseSheet } from './menu/customise-sheet';
import { MenuPage } from './menu/menu-page';
import { OutletHero } from './menu/outlet-hero';
import type { QrSuggestion } from './menu/qr-menu-rules';
import { RefreshStrip } from './menu/refresh-strip';
import { qrOrdersQuery } from './order-queries';
import type { QrMenu } from './order-records';
import { OrderTracking } from './tracking/order-tracking';
import { OrdersUnderWay } from './tracking/orders-under-way';
import { AlertBanner, useStatusAlerts } from './tracking/status-alerts';

interface QrOrderingProps {
  token: string;
  menu: QrMenu;
  menuQuery: Reading<QrMenu>;
  saved: unknown;
}

/** From the first look at the menu to the food on the table. */
export function QrOrdering({ token, menu, menuQuery, saved }: QrOrderingProps) {
  const { user, isLoading, logout } = useAuth();
  // Signed-in accounts with another role may look at the menu, but no orders are fetched for them
  // by user id and they get a notice to sign out.
  const mayOrder = user?.role === UserRole.GUEST;
  const orders = useCurrentQuery(qrOrdersQuery(token, mayOrder ? user.id : undefined));
  const { watch, alert, dismiss } = useStatusAlerts();
  // Null shows the menu page; an order id shows that order's page.
  const [tracked, setTracked] = useState<string | null>(null);
  // The tracked one is told of by its own page, which would still show the step before.
  useEffect(
    () => orders.data?.forEach((order) => order.id !== tracked && watch(order)),
    [orders.data, tracked, watch],
  );

  const scroller = useRef<ScrollView>(null);
  const [isCartOpen, setIsCartOpen] = useState(false);
  // While this is set the cart sheet is hidden but not closed, so a suggestion customised from the
  // cart leads back to it. The suggestion is kept alongside so that put can still report it.
  const [customised, setCustomised] = useState<{ item: MenuItem; suggestion?: QrSuggestion } | null>(null);
  const [authMode, setAuthMode] = useState<AuthMode | null>(null);
  /** Signing in was asked for in the cart, and leads back to it. */
  const [wasInCart, setWasInCart] = useState(false);

  const order = useQrOrder({
    token,
    menu,
    saved,
    orders,
    onPlaced(placed) {
      // The effect above skips the tracked order, so the new one is handed to watch here; later
      // steps come from its page through onStatus.
      watch(placed);
      // The cart sheet is drawn whichever page is showing, so left open it would cover the
      // tracking page.
      setIsCartOpen(false);
      setTracked(placed.id);
    },
  });
  const { edit } = order;
  const { cart } = order.draft;
  // Setting state while rendering makes React render again at once, and the condition is then
  // false, so it can't loop. Without it, a cart emptied in the sheet would stay marked as open,
  // and the sheet would reappear with the next dish added from the menu.
  if (isCartOpen && cart.length === 0) setIsCartOpen(false);
  const { isOpen } = menu.outlet;
  const { suggestions, reportAdded } = useSuggestions({
    token,
    cart,
    isOpen,
    isShown: isCartOpen && !customised,
  });
  // For anyone but a guest the second entry is just false, which Promise.all accepts.
  const refetchAll = () => Promise.all([menuQuery.refetch(), mayOrder && orders.refetch()]);
  const pull = usePull(refetchAll);

  function put(choice: DishChoice, suggestion?: QrSuggestion) {
    // A trial run on the current draft: getting the very same cart back means that the dish did
    // not fit. This relies on withDish returning a new cart whenever it does add something.
    if (withDish(order.draft, choice).cart === cart) {
      showAlert('Your cart is full', TOO_MANY_DISHES);
      return;
    }
    edit((draft) => withDish(draft, { ...choice, isRecommended: !!suggestion }));
    // Reached only when the trial found room, so a suggestion refused by a full cart is not
    // reported as added.
    if (suggestion) reportAdded(suggestion);
  }

  function add(item: MenuItem, suggestion?: QrSuggestion) {
    // A dish with modifier groups can't go in directly: its options are chosen in the sheet, which
    // then calls put itself.
    if (item.modifierGroups.length > 0) setCustomised({ item, suggestion });
    else put({ item }, suggestion);
  }

  function signInFromCart() {
    setIsCartOpen(false);
    setWasInCart(true);
    // Keeps the form the visitor already has open, and falls back to signing in when there is
    // none.
    setAuthMode((mode) => mode ?? 'signin');
    // The sign-in form is part of the menu page's head, so it may be scrolled out of sight.
    scroller.current?.scrollTo({ y: 0 });
  }

  // While the session is still loading nobody counts as a visitor, so a signed-in guest isn't
  // shown the sign-in form at the start.
  const isVisitor = !user && !isLoading;
  // Both ways give "Dine-in or room delivery" and hotel_delivery alone gives "Room delivery";
  // without hotel_delivery the label is "Dine-in". It is shown only when the menu has no table
  // number.
  const roomPlaces = menu.fulfilments.includes('dine_in') ? 'Dine-in or room delivery' : 'Room delivery';
  const places = menu.fulfilments.includes('hotel_delivery') ? roomPlaces : 'Dine-in';

  return (
    <View style={styles.screen}>
      {tracked ? (
        <OrderTracking
          key={tracked}
          token={token}
          orderId={tracked}
          outletName={menu.outlet.name}
          onStatus={watch}
          onLeave={() => {
            // The tracking page may have seen later steps than the order list loaded here, so the
            // list is fetched again for the menu page.
            setTracked(null);
            void orders.refetch();
          }}
        />
      ) : (
        <MenuPage
          menu={menu}
          cart={cart}
          disabled={!isOpen || order.isLocked}
          isLocked={order.isLocked}
          onAdd={add}
          onLess={(item) => edit((draft) => withLess(draft, item.id))}
          scroller={scroller}
          pull={pull}
          head={
            <>
              <OutletHero menu={menu} placeLabel={menu.tableNumber ? `Table ${menu.tableNumber}` : places} />
              {isVisitor && (
                <QrGuestAuth
                  mode={authMode}
                  onMode={setAuthMode}
                  onSignedIn={() => setIsCartOpen(wasInCart)}
                  needsStay={!menu.fulfilments.includes('dine_in')}
                />
              )}
              {user && !mayOrder && (
                <Notice
                  tone="warning"
                  title="Signed in with a hotel or business account"
                  message="Ordering from a QR code needs a guest account. Sign out to continue as a guest."
                  actionLabel="Sign out"
                  onAction={() => void logout()}
                />
              )}
              <OrdersUnderWay orders={orders.data} onTrack={setTracked} />
              {!isOpen && <Notice tone="warning" title={closedNote(menu.outlet) ?? ''} />}
            </>
          }
          foot={
            <>
              <RefreshStrip query={menuQuery} />
              {!isCartOpen && (
                <CartBar cart={cart} isUnanswered={order.isUnanswered} onPress={() => setIsCartOpen(true)} />
              )}
            </>
          }
        />
      )}
      <AlertBanner alert={alert} onDismiss={dismiss} />

      {isCartOpen && !customised && (
        <CartSheet
          token={token}
          menu={menu}
          order={order}
          suggestions={suggestions}
          mayOrder={mayOrder}
          onSuggestion={(suggestion) => add(suggestion.item, suggestion)}
          onSignIn={isVisitor ? signInFromCart : undefined}
          onClose={() => setIsCartOpen(false)}
        />
      )}
      {customised && (
        <CustomiseSheet
          item={customised.item}
          onClose={() => setCustomised(null)}
          onAdd={(optionIds, quantity, note) => {
            // The sheet closes even if the cart was full; put has then shown its alert and left
            // the draft as it was.
            put({ item: customised.item, optionIds, quantity, note }, customised.suggestion);
            setCustomised(null);
          }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
