import { useEffect, useEffectEvent } from 'react';
import { areaOf } from '@/core/navigation/areas';
import { useOpenAlone } from '@/core/navigation/start';
import { useAuth } from '@/core/session/session-provider';
import { StartSplash } from '@/core/ui/screen/start-splash';

export default function IndexScreen() {
  const { user, isLoading } = useAuth();
  const openAlone = useOpenAlone();

  // Nothing stays under the area: back leads neither to the splash nor to what was open for another user.
  const sendOn = useEffectEvent(() => {
    openAlone(areaOf(user));
  });

  useEffect(() => {
    if (!isLoading) sendOn();
  }, [isLoading, user]);

  return <StartSplash />;
}
