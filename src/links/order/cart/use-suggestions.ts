/*
 * Picks dishes to suggest for the current cart and reports how guests respond to them. The query
 * runs only while isOpen is set and the cart has items, and its answer passes through
 * suggestionList with the cart on each render. An effect reports suggestions as seen once they are
 * shown, while the caller invokes reportAdded when one is taken.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import type { GuestCart } from '../../guest-cart-rules';
import { suggestionList, type QrSuggestion } from '../menu/qr-menu-rules';
import { suggestionsQuery } from '../order-queries';
import { guestFnbQrService, type RecommendationEvent } from '../order-service';

const eventOf = ({ item, sourceItemId }: QrSuggestion, event: RecommendationEvent['event']) => ({
  menuItemId: item.id,
  ...(sourceItemId && { sourceItemId }),
  event,
});

interface SuggestionOptions {
  token: string;
  cart: GuestCart;
  isOpen: boolean;
  /** The guest sees them now. */
  isShown: boolean;
}

/** Dishes that go with the cart. The restaurant learns which ones were seen, each once, and which were taken. */
export function useSuggestions({ token, cart, isOpen, isShown }: SuggestionOptions) {
  const query = suggestionsQuery(token, cart);
  const { data } = useQuery({ ...query, enabled: isOpen && cart.length > 0 });
  const suggestions = suggestionList(data, cart);
  // One Set for the life of the component, changed in place so that marking a dish causes no
  // render.
  const [reported] = useState(() => new Set<string>());

  const report = (events: RecommendationEvent[]) =>
    void guestFnbQrService.trackRecommendations(token, events).catch(() => undefined);

  // Runs after each render; the two early returns keep repeats silent.
  useEffect(() => {
    if (!isShown) return;
    const seen = suggestions.filter(({ item }) => !reported.has(item.id));
    if (seen.length === 0) return;
    // Marked before sending, so a render during the request can't report the dish twice. A failed
    // report is not repeated.
    seen.forEach(({ item }) => reported.add(item.id));
    report(seen.map((suggestion) => eventOf(suggestion, 'impression')));
  });

  return { suggestions, reportAdded: (suggestion: QrSuggestion) => report([eventOf(suggestion, 'add')]) };
}
