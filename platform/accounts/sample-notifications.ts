/** What the guest's inbox holds at the start, newest first. */
const minutes = 1;
/**
 * Ages are counted in minutes, so a day comes to 24 * 60 = 1,440.
 */
const hours = 60;
const days = 24 * hours;

/**
 * `minutesAgo` is an age, so a larger number means an older message. The two flags can be true or
 * absent but not false, which is why they are left out where they don't apply. `text` holds either
 * plain words or a little HTML.
 */
interface SampleNotification {
  minutesAgo: number;
  subject: string;
  text: string;
  about: string;
  sms?: true;
  read?: true;
}

/**
 * The position in this list decides how old the messages of a stay are, the first being the
 * newest.
 */
const stays = [
  ['TLV-7K4M2Q', 'Rathore Haveli, Jaipur'],
  ['TLV-3F9X8B', 'The Backwater Courtyard, Alappuzha'],
  ['TLV-5R2W6N', 'Cedar Ridge Retreat, Shimla'],
  ['TLV-8H6P1D', 'Ghat View Residency, Varanasi'],
  ['TLV-2C7T9J', 'Coral House, Candolim'],
] as const;

/**
 * The entries are written in order of age and nothing here sorts them, so a new one has to go in
 * its right place. The last stay reaches back 27 days, just short of the 31 days of the
 * cancellation; a sixth stay would reach 33 and break the order.
 */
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
    // Stays lie six days apart: index 0 gives 1 day or 1,440 minutes, index 1 gives 7 days, index
    // 4 gives 25. The messages of one stay span two days, so those of neighbouring stays don't
    // mix.
    const stay = (1 + index * 6) * days;
    // Read from the bottom up, this is the course of a booking: price alert, booking received,
    // confirmed a minute later, paid four minutes after that. For index 0 the condition spreads
    // `false`, which adds nothing, so the newest confirmation and payment stay unread.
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
