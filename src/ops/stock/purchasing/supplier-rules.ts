import { refused, type BuildResult } from '@/core/domain/build-result';
import { EMAIL } from '@/core/domain/patterns';
import { wholeNumber } from '@/core/format/number-text';
import type { Supplier, SupplierPayload } from '../../core/records/purchasing';

export const GSTIN = /^[0-9]{2}[A-Z0-9]{10}[0-9A-Z]{3}$/;
const PHONE = /^[0-9+() -]{6,30}$/;

export interface SupplierForm {
  name: string;
  contactName: string;
  phone: string;
  email: string;
  gstin: string;
  address: string;
  paymentTermsDays: string;
  notes: string;
  isActive: boolean;
}

export function supplierForm(supplier?: Supplier | null): SupplierForm {
  return {
    name: supplier?.name ?? '',
    contactName: supplier?.contactName ?? '',
    phone: supplier?.phone ?? '',
    email: supplier?.email ?? '',
    gstin: supplier?.gstin ?? '',
    address: supplier?.address ?? '',
    paymentTermsDays: String(supplier?.paymentTermsDays ?? 0),
    notes: supplier?.notes ?? '',
    isActive: supplier?.isActive ?? true,
  };
}

export function buildSupplier(form: SupplierForm, isNew: boolean): BuildResult<SupplierPayload> {
  const name = form.name.trim();
  if (name.length < 2 || name.length > 150)
    return refused('Enter the supplier name (2-150 characters).', 'name');
  const contactName = form.contactName.trim();
  if (contactName.length > 100) return refused('Keep the contact name under 100 characters.', 'contactName');
  const phone = form.phone.trim();
  if (phone && !PHONE.test(phone)) return refused('Phone: 6-30 digits, spaces, +, ( ) or -.', 'phone');
  const email = form.email.trim().toLowerCase();
  if (email && (email.length > 150 || !EMAIL.test(email)))
    return refused('Enter a valid email address.', 'email');
  const gstin = form.gstin.trim().toUpperCase();
  if (gstin && !GSTIN.test(gstin))
    return refused('GSTIN must be 15 characters, e.g. 27ABCDE1234F1Z5.', 'gstin');
  const paymentTermsDays = wholeNumber(form.paymentTermsDays.trim() || '0', 0, 365);
  if (paymentTermsDays === null) {
    return refused('Credit days: a whole number from 0 to 365.', 'paymentTermsDays');
  }
  const address = form.address.trim();
  const notes = form.notes.trim();
  if (address.length > 1000 || notes.length > 1000) {
    return refused('Keep the address and notes under 1000 characters.');
  }
  return {
    ok: true,
    value: {
      name,
      contactName: contactName || null,
      phone: phone || null,
      email: email || null,
      gstin: gstin || null,
      address: address || null,
      paymentTermsDays,
      notes: notes || null,
      ...(!isNew && { isActive: form.isActive }),
    },
  };
}

/** For the list of suppliers. */
export function supplierCaption({ contactName, phone, gstin, paymentTermsDays }: Supplier): string {
  return [contactName, phone, gstin && `GSTIN ${gstin}`, `${paymentTermsDays ?? 0} days credit`]
    .filter(Boolean)
    .join(' · ');
}
