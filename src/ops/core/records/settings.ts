export interface PropertySettings {
  /** IANA name. */
  timezone: string;
  invoicePrefix: string;
  /** Printed on invoices. */
  legalName?: string | null;
  gstin: string | null;
  googleReviewUrl: string | null;
  guestPortalEnabled: boolean;
  /** How long the guest's link works after check-out. */
  guestPortalPostCheckoutHours: number;
  roomServiceDeliveryMinutes: number;
  checkoutRequiresZeroBalance: boolean;
  allowDirtyCheckIn: boolean;
  /** Missing where the server offers no automatic night audit. */
  autoNightAuditEnabled?: boolean | null;
  /** "HH:MM" in `timezone`. */
  autoNightAuditTime?: string | null;
  /** Label to value, in display order. */
  guestInfo?: Record<string, string> | null;
  /** "YYYY-MM-DD". Only the night audit moves it. */
  businessDate: string;
}

export type PropertySettingsPayload = Omit<PropertySettings, 'businessDate'>;
