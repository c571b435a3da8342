/*
 * Shows the stay for a token, the link entry for null, and a spinner while the token is undefined.
 */
import { Loading } from '@/core/ui/screen/loading';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { LinkEntry } from '@/links/stay/link-entry';
import { useGuestStay } from '@/links/stay/open-stay';
import { StayApp } from '@/links/stay/stay-app';

export default function StayScreen() {
  const { token } = useGuestStay();
  // The key makes another token start with fresh state.
  if (token) return <StayApp key={token} />;
  if (token === null) return <LinkEntry />;
  return (
    <OpsScreen title="Your stay">
      <Loading />
    </OpsScreen>
  );
}
