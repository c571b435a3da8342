/** One account as the platform keeps it. */
export interface Account {
  id: string;
  email: string;
  firstName: string;
  lastName: string;
  role: 'super_admin' | 'hotelier' | 'travel_agent' | 'guest' | 'staff';
  phoneNumber?: string;
}
