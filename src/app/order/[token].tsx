import { useEffect, useState } from 'react';
import { apiError } from '@/core/api/api-error';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { qrCartStorage } from '@/core/session/storage';
import { Notice } from '@/core/ui/cards/notice';
import { Loading } from '@/core/ui/screen/loading';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { isOrderQrToken } from '@/links/link-token-rules';
import { useIsPlacing } from '@/links/order/cart/use-qr-order';
import { qrMenuQuery } from '@/links/order/order-queries';
import { QrOrdering } from '@/links/order/qr-ordering';
import { useNewestFor } from '@/links/order/use-newest-for';

export default function OrderQrScreen() {
  const { token } = useRouteTexts();
  const isNewest = useNewestFor(token ?? '');
  if (!isOrderQrToken(token)) return <InvalidCode />;
  // The next code can be scanned while this screen is open: it has a cart and orders of its own.
  return isNewest && <Code key={token} token={token} />;
}

function InvalidCode() {
  return (
    <OpsScreen title="Order food" showBack={false}>
      <Notice tone="danger" title="This QR code is not valid" message="Ask the staff for a new QR code." />
    </OpsScreen>
  );
}

/** The cart that the phone has kept for this code; undefined until it has been read, and is not being ordered. */
function useSavedCart(token: string, isPlacing: boolean): unknown {
  const [saved, setSaved] = useState<unknown>();
  useEffect(() => {
    if (isPlacing) return;
    void qrCartStorage.get(token).then((cart) => setSaved(cart ?? null));
  }, [token, isPlacing]);
  return saved;
}

function Code({ token }: { token: string }) {
  const query = useCurrentQuery(qrMenuQuery(token));
  const isPlacing = useIsPlacing(token);
  const saved = useSavedCart(token, isPlacing);
  // Signing in on the spot forgets all that was read. The menu is everybody's, and the cart stands on it.
  const [menu, setMenu] = useState(query.data);
  if (query.data && query.data !== menu) setMenu(query.data);

  if (menu && saved !== undefined) {
    return <QrOrdering token={token} menu={menu} menuQuery={query} saved={saved} />;
  }
  return (
    <OpsScreen title="Order food" showBack={false}>
      {query.isError && !query.isFetching ? (
        <Notice
          tone="danger"
          title="This menu is not available"
          message={apiError(query.error, 'The QR code may have been replaced. Ask the staff for a new one.')}
          actionLabel="Try again"
          onAction={() => void query.refetch()}
        />
      ) : (
        <Loading label={isPlacing ? 'Sending your order…' : 'Loading the menu…'} />
      )}
    </OpsScreen>
  );
}
