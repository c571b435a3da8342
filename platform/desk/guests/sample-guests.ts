/*
 * A fixed table of details that bookings don't carry, such as nationality, identity papers, wishes
 * and notes. When `bookedBy` makes the first profile for an e-mail address at a hotel, it spreads
 * the entry for that address over the values from the booking, so whatever stands here wins. The
 * address must be spelled exactly as in the booking, upper and lower case included. An address
 * without an entry adds nothing, and the profile keeps its defaults.
 */
import type { GuestRecord } from './guest-types';

/**
 * Each member may be left out and then keeps what the booking or the defaults gave. `id` and
 * `hotelId` are excluded because the entry is spread last and would otherwise replace the ones
 * that the new profile has just been given.
 */
type Known = Partial<Omit<GuestRecord, 'id' | 'hotelId'>>;

/** What the Haveli knows of some guests beyond their bookings, by e-mail address. */
export const KNOWN_GUESTS: Readonly<Record<string, Known>> = {
  'meenakshi.pillai@mail.example': {
    nationality: 'IN',
    idType: 'aadhaar',
    idNumber: '4821 7730 5519',
    isVip: true,
    preferences: 'Ground floor, filter coffee in the morning',
    marketingConsent: true,
  },
  'gurpreet.gill@mail.example': {
    nationality: 'IN',
    idType: 'driving_licence',
    idNumber: 'PB10 20150034761',
  },
  'oliver.grant@mail.example': {
    nationality: 'GB',
    idType: 'passport',
    idNumber: '533207914',
    visaNumber: 'VJ4471920',
    preferences: 'Feather-free pillows',
  },
  'farida.contractor@mail.example': { nationality: 'IN', idType: 'pan', idNumber: 'AFBPC4417K', isVip: true },
  'yusuf.merchant@mail.example': { nationality: 'IN', idType: 'aadhaar', idNumber: '7719 0342 8865' },
  'nisha.bhandari@mail.example': {
    nationality: 'IN',
    idType: 'aadhaar',
    idNumber: '6034 1187 2296',
    company: 'Meridian Textiles',
    gstin: '08AAJCM5127Q1Z4',
  },
  'thomas.becker@mail.example': {
    nationality: 'DE',
    idType: 'passport',
    idNumber: 'C4VK7N2P9',
    visaNumber: 'VK8820164',
  },
  'pallavi.raman@mail.example': {
    nationality: 'IN',
    idType: 'aadhaar',
    idNumber: '5520 9914 3071',
    preferences: 'Family with two children; no nuts',
  },
  'kabir.anand@mail.example': { nationality: 'IN', idType: 'driving_licence', idNumber: 'DL04 20110098213' },
  'lucas.moreau@mail.example': { nationality: 'FR' },
  'hiroko.tanaka@mail.example': { nationality: 'JP' },
  'emma.whitfield@mail.example': { nationality: 'GB', idType: 'passport', idNumber: '518830276' },
  'hannah.weiss@mail.example': { nationality: 'AT', idType: 'passport', idNumber: 'U1748830' },
  'claire.martin@mail.example': { nationality: 'FR', idType: 'passport', idNumber: '19FV07722' },
  'elena.rossi@mail.example': { nationality: 'IT', idType: 'passport', idNumber: 'YB4410962' },
  'ruwan.jayasuriya@mail.example': { nationality: 'LK' },
  'rajat.khurana@mail.example': {
    nationality: 'IN',
    isBlacklisted: true,
    notes: 'Left without paying the restaurant bill in August. Speak to the manager first.',
  },
};
