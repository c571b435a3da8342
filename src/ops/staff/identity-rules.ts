import type { PickedAsset } from '@/core/device/photo-library';
import { checkPickedImage } from '@/core/photos/photo-rules';

export const LOGIN_ID = /^[a-z0-9][a-z0-9._-]{3,39}$/;

export const normalizeLoginId = (text: string) => text.trim().toLowerCase();

// The Verhoeff scheme: row a, column b of the first table is the product of a and b in the dihedral group of ten
// elements; the second permutes the digits by their position.
const PRODUCT = [
  '0123456789',
  '1234067895',
  '2340178956',
  '3401289567',
  '4012395678',
  '5987604321',
  '6598710432',
  '7659821043',
  '8765932104',
  '9876543210',
];
const PERMUTATION = [
  '0123456789',
  '1576283094',
  '5803796142',
  '8916043527',
  '9453126870',
  '4286573901',
  '2793806415',
  '7046913258',
];

function hasCheckDigit(digits: string): boolean {
  const fold = [...digits]
    .reverse()
    .reduce((sum, digit, i) => Number(PRODUCT[sum]?.[Number(PERMUTATION[i % 8]?.[Number(digit)])]), 0);
  return fold === 0;
}

/** The 12 digits of an Aadhaar number typed in groups, or null when there is no such number. */
export function normalizeAadhaar(text: string): string | null {
  const digits = text.replace(/[\s-]/g, '');
  return /^[2-9]\d{11}$/.test(digits) && hasCheckDigit(digits) ? digits : null;
}

export function aadhaarLast4(number: string | null | undefined): string | null {
  return number ? number.slice(-4) : null;
}

export function staffDocumentUpload(picked: PickedAsset | null | undefined) {
  return checkPickedImage(picked, {
    types: ['image/jpeg', 'image/png', 'image/webp'],
    maxBytes: 15 * 1024 * 1024,
    baseName: 'staff',
    typeError: 'Use a JPEG, PNG or WebP photo.',
    sizeError: 'The photo is larger than 15 MB.',
    fallbackType: 'image/jpeg',
  });
}

const MIXED = /^(?=.*[A-Za-z])(?=.*[0-9])/s;

/** A temporary password; the member replaces it at the first sign-in. */
export function tempPasswordIssue(password: string): string | null {
  if (password.length < 10 || password.length > 72) return 'Use 10 to 72 characters.';
  return MIXED.test(password) ? null : 'Use letters and digits.';
}

/** The same rule in the words of the new member's form, which tells a missing password itself. */
export function staffPasswordIssue(password: string): string | null {
  if (!password) return null;
  if (password.length < 10 || password.length > 72) {
    return 'The password must be 10 to 72 characters long.';
  }
  return MIXED.test(password) ? null : 'The password needs letters and digits.';
}
