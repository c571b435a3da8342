/*
 * Describes with Zod what the property form and an administrator may send about a hotel, with the
 * messages that a person reads on refusal. The two object schemas are meant for the same body:
 * each drops keys it does not know, so the form part never carries an owner or a commission. Small
 * shared schemas for texts, times and amounts come first, and the larger ones are built from them.
 */
import { z } from 'zod';

/**
 * Trimming comes first, so the checks added to this count and store the text without outer spaces.
 */
const words = z.string().trim();
/**
 * The member may be missing or an empty text, but null is refused.
 */
const optional = words.optional();
/**
 * A name of spaces alone has length 0 after trimming and fails even a minimum of 1.
 */
const longEnough = (length: number, message: string) => words.min(length, message);
/**
 * Both hour digits are required: 09:30 passes, while 9:30 and 24:00 do not.
 */
const time = words.regex(
  /^([01]\d|2[0-3]):[0-5]\d$/,
  'Please write check-in and check-out times like 14:00.',
);

/** Kept as it came: a number, or a number in a text. */
const amount = (least: number, message: string) =>
  z
    .union([z.number(), z.string().trim().min(1, message)], message)
    .refine((value) => Number(value) >= least, message);

/**
 * Texts are not checked for being numbers. The code that makes the room converts them and falls
 * back to a default: maxAdults of "two" gives NaN and ends as 2.
 */
const anyAmount = z.union([z.number(), z.string()]).optional();

/** Whatever else a category holds is kept too. */
const category = z.looseObject({
  name: longEnough(1, 'All room categories must have a name.'),
  code: z.string().default(''),
  totalRooms: amount(1, 'Each room category must have at least 1 room.'),
  basePrice: amount(0, 'The price of a room category cannot be negative.'),
  currency: z.string().optional(),
  description: z.string().optional(),
  baseOccupancy: anyAmount,
  maxAdults: anyAmount,
  maxChildren: anyAmount,
  maxOccupancy: anyAmount,
  defaultBedType: z.string().optional(),
  extraBedAllowed: z.boolean().optional(),
  childrenAllowed: z.boolean().optional(),
});

/** What the property form sends. All of it is needed for a new hotel; a change may leave out what stays as it is. */
export const hotelInput = z.object({
  name: longEnough(3, 'Property name is required and must be at least 3 characters.'),
  addressLine1: longEnough(5, 'Address Line 1 is required and must be at least 5 characters.'),
  city: longEnough(2, 'City is required.'),
  state: longEnough(2, 'State / Province is required.'),
  country: longEnough(2, 'Country is required.'),
  description: optional,
  addressLine2: optional,
  postalCode: optional,
  phoneNumber: optional,
  email: optional,
  website: optional,
  starRating: z.number().int().min(1).max(5).optional(),
  checkInTime: time.optional(),
  checkOutTime: time.optional(),
  amenities: z.array(z.string()).optional(),
  policies: z.array(z.object({ type: z.string(), description: z.string() })).optional(),
  customRoomCategories: z.array(category).optional(),
  taxInfo: z
    .object({
      legalName: optional,
      taxType: z.enum(['gst', 'vat']).optional(),
      gstin: optional,
      pan: optional,
      taxId: optional,
      taxPercent: z.number().min(0).max(100, 'The tax rate must be between 0% and 100%.').nullish(),
      sacCode: optional,
      stateCode: optional,
      isCompositionScheme: z.boolean().optional(),
    })
    .optional(),
  payAtHotelEnabled: z.boolean().optional(),
  partialDepositEnabled: z.boolean().optional(),
  advancePaymentPercent: z
    .number()
    .int()
    .min(0, 'The deposit must be between 1% and 100%.')
    .max(100, 'The deposit must be between 1% and 100%.')
    .optional(),
});

/** What only an administrator may set. */
export const adminInput = z.object({
  commissionRate: z.number().min(0).max(100).optional(),
  ownerId: z.string().nullish(),
  paymentPolicyLockedByAdmin: z.boolean().optional(),
});
