import { Notice } from '@/core/ui/cards/notice';

/** In the place of a QR code whose address may lead anywhere. */
export function UnknownLink() {
  return (
    <Notice
      tone="danger"
      title="The link can’t be shown as a QR"
      message="The server sent a link the app doesn’t recognise. Issue a new link, or use the web front desk."
    />
  );
}
