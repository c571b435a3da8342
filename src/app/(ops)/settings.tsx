import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import { SettingsEditor } from '@/ops/front-office/settings/settings-editor';

const FAILED = 'Could not load the settings';

export default function SettingsScreen() {
  return (
    <OpsGate screen="settings">
      <Settings />
    </OpsGate>
  );
}

function Settings() {
  const { propertyId, property, keyFor } = useOpenProperty();
  const settings = useCurrentQuery({
    queryKey: keyFor('settings'),
    queryFn: () => opsService.settings(propertyId),
  });
  return (
    <OpsScreen
      title="Property settings"
      subtitle={property.name}
      notice={refreshFailure(settings, FAILED)}
      {...usePull(settings.refetch)}
    >
      <Loaded query={settings} failed={FAILED} afresh quiet>
        {(record) => <SettingsEditor query={settings} record={record} />}
      </Loaded>
    </OpsScreen>
  );
}
