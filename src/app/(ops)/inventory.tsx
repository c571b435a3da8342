import { useMemo } from 'react';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { Notice } from '@/core/ui/cards/notice';
import { opsInventoryApi } from '@/inventory/ops-inventory-api';
import { InventoryWorkspace } from '@/inventory/workspace/inventory-workspace';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';

export default function InventoryScreen() {
  return (
    <OpsGate screen="inventory">
      <PropertyInventory />
    </OpsGate>
  );
}

function PropertyInventory() {
  const { propertyId, property, context, can, keyFor } = useOpenProperty();
  const api = useMemo(() => opsInventoryApi(propertyId, keyFor), [propertyId, keyFor]);
  const canManage = can(PERMS.INVENTORY_MANAGE);
  return (
    <InventoryWorkspace
      hotels={[{ id: propertyId, name: property.name || 'This property' }]}
      selectedHotelId={propertyId}
      onHotelChange={() => {}}
      api={api}
      canManage={canManage}
      matrixStart={context.calendarDate || context.businessDate}
      subtitle={property.name ? `${property.name} · availability, calendar & rates` : undefined}
      banner={
        !canManage && (
          <Notice
            title="View only"
            message="Ask a manager for the inventory.manage permission to change availability and rates."
          />
        )
      }
    />
  );
}
