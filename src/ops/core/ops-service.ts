import { fnbOperations } from './service/fnb';
import { folioOperations } from './service/folios';
import { frontDeskOperations } from './service/front-desk';
import { inventoryOperations } from './service/inventory';
import { propertyOperations } from './service/properties';
import { roomOperations } from './service/rooms';
import { staffOperations } from './service/staff';
import { stockOperations } from './service/stock';
import { taskOperations } from './service/tasks';

/** The one client of the operations API. All operations but `myProperties` take the property's id first. */
export const opsService = {
  ...propertyOperations,
  ...frontDeskOperations,
  ...folioOperations,
  ...roomOperations,
  ...taskOperations,
  ...fnbOperations,
  ...stockOperations,
  ...staffOperations,
  ...inventoryOperations,
};
