/*
 * Serves and changes the payment settings of the platform and of single hotels. They live in two
 * places: methods, bank details and instructions are kept in settingRecords, while a hotel's three
 * rules of payment and its lock stand on the hotel record, which the hotel routes change as well.
 * settingsOf joins both into one reply. A request without a hotelId means the platform's own
 * settings and needs an administrator.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { PaymentSettings } from '../../src/core/domain/bookings/payments-service';
import { body, Failure, ok, read } from '../http';
import { sampleId } from '../sample-id';
import { records, type World } from '../world';
import { managedHotel } from './hotel-access';
import type { HotelRecord } from './hotel-types';

const LOCKED = 'Payment settings for this hotel are locked by the Talvor team.';
const ADVANCE = 'The advance must be between 1% and 99%.';

/**
 * Spaces at the ends are removed before the 120 characters are counted.
 */
const words = z.string().trim().max(120, 'Bank details must be at most 120 characters each.').optional();

/**
 * hotelId and the lock are not part of this schema, so the PUT handler takes them from the raw
 * body. Bank details and instructions may be null, which clears them, while leaving them out keeps
 * them.
 */
const settingsInput = z.object({
  payAtHotelEnabled: z.boolean().optional(),
  partialDepositEnabled: z.boolean().optional(),
  advancePaymentPercent: z.number(ADVANCE).int(ADVANCE).min(1, ADVANCE).max(99, ADVANCE).optional(),
  configuredMethods: z.array(z.enum(['cashfree', 'bank_transfer', 'upi', 'pay_at_hotel'])).optional(),
  bankDetails: z
    .object({
      accountName: words,
      bankName: words,
      accountNumber: words,
      ifscSwift: words,
      branchName: words,
      upiId: words,
    })
    .nullish(),
  instructions: z.string().max(2000, 'Instructions must be at most 2000 characters.').nullish(),
});

/** How guests pay. A hotel keeps its three rules of payment itself, and only what it has set here. */
type Kept = Pick<PaymentSettings, 'configuredMethods' | 'bankDetails' | 'instructions'>;
/**
 * All three are required because the platform has no hotel record from which a missing rule could
 * come.
 */
type Rules = Required<
  Pick<PaymentSettings, 'payAtHotelEnabled' | 'partialDepositEnabled' | 'advancePaymentPercent'>
>;

/**
 * The map holds only hotels with settings of their own; settingsOf uses the platform's for the
 * others.
 */
const settingRecords = records((): { platform: Rules & Kept; hotels: Map<string, Kept> } => ({
  platform: {
    payAtHotelEnabled: true,
    partialDepositEnabled: true,
    advancePaymentPercent: 25,
    configuredMethods: ['cashfree', 'bank_transfer', 'pay_at_hotel'],
    bankDetails: {
      accountName: 'Talvor Travel Private Limited',
      bankName: 'Malabar Commercial Bank',
      accountNumber: '004205017788',
      ifscSwift: 'MLCB0000042',
      branchName: 'Fort, Mumbai',
      upiId: 'payments@talvorbank',
    },
    instructions: 'Please write your booking reference into the remarks.',
  },
  hotels: new Map([
    [
      sampleId('hotel', 2),
      {
        configuredMethods: ['cashfree', 'bank_transfer', 'upi', 'pay_at_hotel'],
        bankDetails: {
          accountName: 'Rathore Heritage Hotels',
          bankName: 'Aravalli Bank',
          accountNumber: '00417700123456',
          ifscSwift: 'ARVL0000417',
          branchName: 'Chandpole, Jaipur',
          upiId: 'rathorehaveli@arvlbank',
        },
        instructions: 'Groups of five rooms or more: please call the desk before you pay.',
      },
    ],
    [
      sampleId('hotel', 10),
      {
        configuredMethods: ['cashfree', 'bank_transfer'],
        bankDetails: {
          accountName: 'Rathore Heritage Hotels',
          bankName: 'Aravalli Bank',
          accountNumber: '00417700654321',
          ifscSwift: 'ARVL0000417',
          branchName: 'Chandpole, Jaipur',
        },
        instructions: null,
      },
    ],
    // Takes money online only so far.
    [
      sampleId('hotel', 13),
      { configuredMethods: ['cashfree', 'pay_at_hotel'], bankDetails: null, instructions: null },
    ],
  ]),
}));

/**
 * The hotel's rules are spread last, so they win over the platform's. A hotel without an entry
 * shows the platform's bank details but its own advance percentage.
 */
function settingsOf(world: World, hotel?: HotelRecord): PaymentSettings {
  const { platform, hotels } = settingRecords(world);
  const settings = hotel
    ? {
        ...(hotels.get(hotel.id) ?? platform),
        payAtHotelEnabled: hotel.payAtHotelEnabled,
        partialDepositEnabled: hotel.partialDepositEnabled,
        advancePaymentPercent: hotel.advancePaymentPercent,
        paymentPolicyLockedByAdmin: hotel.paymentPolicyLockedByAdmin ?? false,
      }
    : platform;
  return { ...settings, enabledMethods: settings.configuredMethods };
}

export function paymentSettingsRoutes(world: World): Hono {
  const routes = new Hono();

  routes.get('/payments/settings', (c) => {
    const hotelId = c.req.query('hotelId');
    // managedHotel comes first, so the settings are read only for somebody who may manage the
    // hotel.
    if (hotelId) return ok(c, settingsOf(world, managedHotel(world, c, hotelId)));
    if (world.signedIn(c).role !== 'super_admin') throw new Failure(403, 'Please choose a hotel.');
    return ok(c, settingsOf(world));
  });

  routes.put('/payments/settings', async (c) => {
    const input = await body(c);
    const isAdmin = world.signedIn(c).role === 'super_admin';
    const changes = read(settingsInput, input);
    const { platform, hotels } = settingRecords(world);
    if (!input.hotelId) {
      if (!isAdmin) throw new Failure(403, 'Only Talvor can change the platform’s own settings.');
      // Only members that were sent are replaced. Hotels without an entry read this object too, so
      // their methods, bank details and instructions change with it.
      Object.assign(platform, changes);
      return ok(c, settingsOf(world));
    }

    const hotel = managedHotel(world, c, input.hotelId);
    // The lock is tested before the first write, so a refused request changes nothing.
    // Administrators pass it.
    if (!isAdmin && hotel.paymentPolicyLockedByAdmin) throw new Failure(403, LOCKED);
    // What remains in rules after the three kept members are taken out belongs on the hotel
    // record.
    const { configuredMethods, bankDetails, instructions, ...rules } = changes;
    Object.assign(hotel, rules);
    // This value did not go through the schema, so its type is checked here. From a hotelier it is
    // ignored without an error.
    if (isAdmin && typeof input.paymentPolicyLockedByAdmin === 'boolean') {
      hotel.paymentPolicyLockedByAdmin = input.paymentPolicyLockedByAdmin;
    }
    // The first save fills whatever was left out from the platform. A hotel that sends only an
    // advance of 40 gets an entry with the platform's methods and bank details, and later changes
    // to the platform no longer reach it.
    const kept = hotels.get(hotel.id) ?? platform;
    // Null is a real value for bank details and instructions, so they are compared with undefined;
    // with ?? a null would bring the old value back.
    hotels.set(hotel.id, {
      configuredMethods: configuredMethods ?? kept.configuredMethods,
      bankDetails: bankDetails === undefined ? kept.bankDetails : bankDetails,
      instructions: instructions === undefined ? kept.instructions : instructions,
    });
    return ok(c, settingsOf(world, hotel));
  });

  return routes;
}
