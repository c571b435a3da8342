/*
 * Builds a fixed cast of accounts, keyed by the part each one plays, such as `hotelier` or
 * `suspendedGuest`. An entry starts from the defaults in `joined` and then states what differs,
 * while most hotel employees go through `colleague`, which derives their contact details from a
 * number and a name. The objects are made once, when the module loads, and their dates are written
 * out instead of read from a clock. The finished collection is checked against `Account` yet keeps
 * its exact keys, and `SampleAccount` is derived from those.
 */
import { sampleId } from '../sample-id';
import type { Account } from './accounts';

/** Every sample account signs in with this password. */
export const SAMPLE_PASSWORD = 'Talvor@2026';

/**
 * Defaults of an account in good standing, without a second sign-in step. They are spread first in
 * an entry, so whatever the entry names after them wins: `inactiveHotelier` replaces `status`,
 * `twoStepGuest` replaces `otpEnabled`. The spread is shallow, so accounts that bring no
 * `metadata` of their own hold this same empty object; a write into it through one of them would
 * show up in the others. `as const` keeps 'active' a literal type instead of a plain string.
 */
const joined = {
  status: 'active',
  isEmailVerified: true,
  phoneVerified: true,
  otpEnabled: false,
  metadata: {},
} as const;

/** Somebody who works at the Rathore hotels and signs in with a login ID or a mobile number. */
function colleague(number: number, firstName: string, lastName: string): Account {
  // The number ends up in both the id and the phone number, so it must differ for each colleague.
  // Number 7 gives 70_000 + 7 = 70007 and with it +919799070007; adding to 70,000 keeps the last
  // part at five digits for numbers up to 29,999. The login ID is made from the first name alone,
  // so two colleagues with the same first name would share one, even though their email addresses
  // differ by last name.
  return {
    ...joined,
    id: sampleId('colleague', number),
    email: `${firstName}.${lastName}@rathorehotels.example`.toLowerCase(),
    firstName,
    lastName,
    role: 'staff',
    phoneNumber: `+9197990${String(70_000 + number)}`,
    loginId: `rathore.${firstName.toLowerCase()}`,
    createdAt: '2025-06-02T04:00:00.000Z',
  };
}

/**
 * The role alone doesn't tell what a `staff` account may do, since each of them gets the same one
 * here. `newStaff` spreads a finished colleague and then sets `metadata`, which swaps the shared
 * empty object for its own instead of writing into it. Ids made with the 'account' kind run from
 * 101 to 107, and the phone number of each ends in the same three digits: 101 goes with
 * +919822010101. Keep both in step when adding one.
 */
export const sampleAccounts = {
  admin: {
    ...joined,
    id: '0b6f2a5e-3c1d-4f7a-9e52-71c0d4a8e601',
    email: 'meera.krishnan@talvor.example',
    firstName: 'Meera',
    lastName: 'Krishnan',
    role: 'super_admin',
    phoneNumber: '+919840011201',
    createdAt: '2023-04-03T05:30:00.000Z',
  },
  hotelier: {
    ...joined,
    id: '1c7e3b6f-4d2e-4a8b-8f63-82d1e5b9f702',
    email: 'vikram.rathore@rathorehotels.example',
    firstName: 'Vikram',
    lastName: 'Rathore',
    role: 'hotelier',
    phoneNumber: '+919829044102',
    companyName: 'Rathore Heritage Hotels',
    createdAt: '2023-08-17T09:12:00.000Z',
  },
  agent: {
    ...joined,
    id: '2d8f4c70-5e3f-4b9c-9074-93e2f6ca0803',
    email: 'farah.shaikh@sahyadritravels.example',
    firstName: 'Farah',
    lastName: 'Shaikh',
    role: 'travel_agent',
    phoneNumber: '+919820073303',
    companyName: 'Sahyadri Travels',
    createdAt: '2024-01-22T06:45:00.000Z',
    metadata: {
      contactNumber: '+919820073303',
      contactEmail: 'bookings@sahyadritravels.example',
      website: 'https://sahyadritravels.example',
      address: '14, Prabhat Road, Deccan Gymkhana, Pune 411004',
      gstin: '27AAKCS4821M1Z6',
      defaultGstPercent: '18',
    },
  },
  guest: {
    ...joined,
    id: '3e905d81-6f40-4cad-a185-a4f307db1904',
    email: 'ananya.iyer@mail.example',
    firstName: 'Ananya',
    lastName: 'Iyer',
    role: 'guest',
    phoneNumber: '+919829077310',
    createdAt: '2024-11-09T13:20:00.000Z',
  },
  twoStepGuest: {
    ...joined,
    id: '4fa16e92-7051-4dbe-b296-b50418ec2a05',
    email: 'arjun.mehta@mail.example',
    firstName: 'Arjun',
    lastName: 'Mehta',
    role: 'guest',
    phoneNumber: '+919811065505',
    otpEnabled: true,
    createdAt: '2025-02-14T10:05:00.000Z',
  },
  staff: {
    ...joined,
    id: '50b27fa3-8162-4ecf-83a7-c61529fd3b06',
    email: 'kavita.joshi@rathorehotels.example',
    firstName: 'Kavita',
    lastName: 'Joshi',
    role: 'staff',
    phoneNumber: '+919799086606',
    loginId: 'rathore.kavita',
    createdAt: '2025-06-02T04:00:00.000Z',
  },

  // The people of the Rathore hotels beside Kavita at the front desk. What each may do stands with the members.
  manager: colleague(1, 'Raghav', 'Shekhawat'),
  deskSupervisor: colleague(2, 'Pooja', 'Saxena'),
  housekeeper: colleague(3, 'Sunita', 'Meena'),
  housekeepingSupervisor: colleague(4, 'Geeta', 'Chauhan'),
  technician: colleague(5, 'Mohan', 'Lal'),
  foodManager: colleague(6, 'Farhan', 'Siddiqui'),
  waiter: colleague(7, 'Deepak', 'Gurjar'),
  secondWaiter: colleague(8, 'Anjali', 'Solanki'),
  cook: colleague(9, 'Ramesh', 'Bairwa'),
  accountant: colleague(10, 'Nikhil', 'Jain'),
  buyer: colleague(11, 'Shalini', 'Mathur'),
  storekeeper: colleague(12, 'Iqbal', 'Khan'),
  /** Has signed in with a temporary password only. */
  newStaff: { ...colleague(13, 'Ravi', 'Prajapat'), metadata: { mustChangePassword: true } },
  /** Works at no property any more. */
  formerStaff: colleague(14, 'Kiran', 'Vyas'),

  /** Owns one hotel. */
  smallHotelier: {
    ...joined,
    id: sampleId('account', 101),
    email: 'maria.fernandes@coralhouse.example',
    firstName: 'Maria',
    lastName: 'Fernandes',
    role: 'hotelier',
    phoneNumber: '+919822010101',
    companyName: 'Coral House',
    createdAt: '2024-05-06T07:30:00.000Z',
  },
  /** Has added no hotel yet. */
  newHotelier: {
    ...joined,
    id: sampleId('account', 102),
    email: 'tashi.namgyal@mail.example',
    firstName: 'Tashi',
    lastName: 'Namgyal',
    role: 'hotelier',
    phoneNumber: '+919822010102',
    createdAt: '2026-01-12T07:30:00.000Z',
  },
  /** Has neither agency details nor bookings. */
  newAgent: {
    ...joined,
    id: sampleId('account', 103),
    email: 'joel.dsouza@mail.example',
    firstName: 'Joel',
    lastName: 'D’Souza',
    role: 'travel_agent',
    phoneNumber: '+919822010103',
    createdAt: '2026-02-02T07:30:00.000Z',
  },
  /** The account that app stores try the app with: its password is no secret. */
  demoHotelier: {
    ...joined,
    id: sampleId('account', 104),
    email: 'storereview@talvor.example',
    firstName: 'Lotus',
    lastName: 'Demo House',
    role: 'hotelier',
    phoneNumber: '+919822010104',
    companyName: 'Lotus Demo House',
    createdAt: '2025-11-03T07:30:00.000Z',
    metadata: { isDemoReviewAccount: true },
  },
  /** Has stopped working with the platform; his hotel can join no organization. */
  inactiveHotelier: {
    ...joined,
    id: sampleId('account', 105),
    status: 'inactive',
    email: 'behram.irani@ira.example',
    firstName: 'Behram',
    lastName: 'Irani',
    role: 'hotelier',
    phoneNumber: '+919822010105',
    companyName: 'Ira',
    createdAt: '2023-10-09T07:30:00.000Z',
  },
  suspendedGuest: {
    ...joined,
    id: sampleId('account', 106),
    status: 'suspended',
    email: 'rakesh.bhandari@mail.example',
    firstName: 'Rakesh',
    lastName: 'Bhandari',
    role: 'guest',
    phoneNumber: '+919822010106',
    createdAt: '2025-07-19T07:30:00.000Z',
  },
  unverifiedAgent: {
    ...joined,
    id: sampleId('account', 107),
    status: 'pending_verification',
    isEmailVerified: false,
    email: 'zubin.daruwala@mail.example',
    firstName: 'Zubin',
    lastName: 'Daruwala',
    role: 'travel_agent',
    phoneNumber: '+919822010107',
    companyName: 'Daruwala Tours',
    createdAt: '2026-02-26T07:30:00.000Z',
  },
} satisfies Record<string, Account>;

/**
 * Union of the exact keys above, so a misspelt sample name fails at compile time. This works
 * because the object uses `satisfies`: with a `Record<string, Account>` annotation the keys would
 * widen to plain strings.
 */
export type SampleAccount = keyof typeof sampleAccounts;
