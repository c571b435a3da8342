import { Fragment } from 'react';
import { useOps } from '../ops-provider';
import { AssignAlert } from './assign-alert';
import { FnbTaskAlert } from './fnb-task-alert';
import { NewOrderAlert } from './new-order-alert';

/** What tells people of new work over every operations screen. */
export function OpsAlerts() {
  const { propertyId, scope } = useOps();
  return (
    <>
      <FnbTaskAlert />
      {propertyId && scope && (
        <Fragment key={propertyId}>
          <NewOrderAlert />
          <AssignAlert />
        </Fragment>
      )}
    </>
  );
}
