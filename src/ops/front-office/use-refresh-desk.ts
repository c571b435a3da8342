import { useRefreshProperty } from '../core/use-refresh-property';

/**
 * The one refresh after every write at the front desk: a stay, a room, a bill, a guest or a link shows on most screens
 * of the property. Closing the day and changing the settings also call `refresh` of the property itself.
 */
export const useRefreshDesk = useRefreshProperty;
