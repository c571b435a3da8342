import type { Account } from './accounts';

/** Every sample account signs in with this password. */
export const SAMPLE_PASSWORD = 'Talvor@2026';

const joined = {
  status: 'active',
  isEmailVerified: true,
  phoneVerified: true,
  otpEnabled: false,
  metadata: {},
} as const;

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
    phoneNumber: '+919876543210',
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
} satisfies Record<string, Account>;

/** What the guest's inbox holds at the start, newest first. */
const minutes = 1;
const hours = 60;
const days = 24 * hours;

interface SampleNotification {
  minutesAgo: number;
  subject: string;
  text: string;
  about: string;
  sms?: true;
  read?: true;
}

const stays = [
  ['TLV-7K4M2Q', 'Rathore Haveli, Jaipur'],
  ['TLV-3F9X8B', 'The Backwater Courtyard, Alappuzha'],
  ['TLV-5R2W6N', 'Cedar Ridge Retreat, Shimla'],
  ['TLV-8H6P1D', 'Ghat View Residency, Varanasi'],
  ['TLV-2C7T9J', 'Coral House, Candolim'],
] as const;

export const sampleNotifications: SampleNotification[] = [
  {
    minutesAgo: 6 * minutes,
    subject: 'Your room is ready',
    text: 'Rathore Haveli, Jaipur has your room ready. You can check in from now.',
    about: 'booking',
    sms: true,
  },
  {
    minutesAgo: 50 * minutes,
    subject: 'Your sign-in code',
    text: 'A sign-in code was sent to you. Never share it with anybody.',
    about: 'otp',
  },
  {
    minutesAgo: 5 * hours,
    subject: 'Complete your profile',
    text: '<p>Add your <b>GST details</b> to have them on your invoices.</p><p>Team Talvor</p>',
    about: 'system',
  },
  ...stays.flatMap(([reference, hotel], index): SampleNotification[] => {
    const stay = (1 + index * 6) * days;
    return [
      {
        minutesAgo: stay,
        subject: `Payment received for ${reference}`,
        text: `<p>Hello Ananya,</p><p>We received your payment for <b>${hotel}.</b> The receipt is in your booking.</p>`,
        about: 'payment',
        ...(index > 0 && { read: true }),
      },
      {
        minutesAgo: stay + 4,
        subject: `Booking confirmed: ${hotel}`,
        text: `<p>Hello Ananya,</p><p>Your stay at <b>${hotel}</b> is confirmed.<br/>Reference: ${reference}</p><p>Check-in from 2 pm, check-out by 11 am.</p>`,
        about: 'booking',
        ...(index > 0 && { read: true }),
      },
      {
        minutesAgo: stay + 5,
        subject: `Booking ${reference} received`,
        text: `Your booking ${reference} at ${hotel} is waiting for payment.`,
        about: 'booking',
        sms: true,
        read: true,
      },
      {
        minutesAgo: stay + 2 * days,
        subject: `${hotel}: price alert`,
        text: `Rooms at ${hotel} are selling fast for your dates.`,
        about: 'system',
        read: true,
      },
    ];
  }),
  {
    minutesAgo: 31 * days,
    subject: 'Booking cancelled: Lakeside Manor, Udaipur',
    text: '<p>Your booking TLV-9B3V5S was cancelled. Your refund of ₹6,490 reaches you in 5 to 7 working days.</p>',
    about: 'cancellation',
    read: true,
  },
  {
    minutesAgo: 40 * days,
    subject: 'Your password was changed',
    text: 'The password of your Talvor account was changed.',
    about: 'password_reset',
    read: true,
  },
];
