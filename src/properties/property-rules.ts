import type { Hotel } from '@/core/domain/hotels/hotel';

export function statusTone(status: Hotel['status']): 'success' | 'warning' | 'danger' {
  if (status === 'active') return 'success';
  return status === 'pending_approval' ? 'warning' : 'danger';
}

export function addressLine(hotel: Hotel): string {
  const { address, addressLine1, city, state, postalCode, country } = hotel;
  return `${address || addressLine1}, ${city}, ${`${state} ${postalCode}`.trim()}, ${country}`;
}

export const contactEmail = ({ contactEmail: contact, email }: Hotel) => contact || email;

export const contactPhone = ({ contactPhone: contact, phone, phoneNumber }: Hotel) =>
  contact || phone || phoneNumber;
