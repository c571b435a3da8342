import { sampleAccounts } from '../accounts/sample-accounts';
import { addDays, hotelDate, hotelTime } from '../dates';
import { sampleId } from '../sample-id';
import { records, type World } from '../world';

/** A guest's review, or what somebody said about the platform. */
export interface ReviewRecord {
  id: string;
  name: string;
  role: string | null;
  rating: number | null;
  comment: string;
  hotelId: string | null;
  hotelName: string | null;
  /** Set when a signed-in user wrote it. */
  userId: string | null;
  status: 'pending' | 'approved' | 'rejected';
  isFeatured: boolean;
  createdAt: string;
}

export const reviewRecords = records((world) => ({ reviews: sampleReviews(world) }));

type Sample = [
  name: string,
  role: string | null,
  rating: number | null,
  hotel: [number: number, name: string] | null,
  status: ReviewRecord['status'] | 'featured',
  comment: string,
];

const SAMPLES: Sample[] = [
  [
    'Ananya Iyer',
    'Bengaluru',
    5,
    [6, 'Coral House'],
    'pending',
    'We came for the beach and stayed for the breakfast: poi from the baker next door, and papaya from the garden.',
  ],
  [
    'Claire Martin',
    'Lyon, France',
    5,
    [1, 'Lakeside Manor'],
    'featured',
    'The boat was waiting at eleven at night, with tea in it. I have never felt so expected anywhere.',
  ],
  [
    'Rohan Deshmukh',
    'Family of four',
    4,
    [4, 'Cedar Ridge Retreat'],
    'approved',
    'The loft made our holiday. Bring slippers: the stone floor is cold in the morning.',
  ],
  [
    'Imran Qureshi',
    null,
    2,
    [7, 'Deccan Gate'],
    'pending',
    'Good bed, but the lift was out for two days and nobody said so when we booked the eighth floor.',
  ],
  [
    'Sneha Kulkarni',
    'Pune',
    1,
    [9, 'The Grand Arabian Sea Promenade Hotel, Residences & Convention Centre'],
    'rejected',
    'CALL ME for cheap rooms!!! Best price in the city!!!',
  ],
  [
    'Farah Shaikh',
    'Travel agent, Sahyadri Travels',
    5,
    null,
    'featured',
    'My clients see one price and so do I. Quotations that took me an evening now take a phone call.',
  ],
  [
    'Tenzin Dolma',
    null,
    null,
    [11, 'Silver Mist Tea Bungalow'],
    'approved',
    'Mr Joseph in the tasting room knows every bush by name.',
  ],
  [
    'Harpreet Singh',
    'Amritsar',
    3,
    [10, 'Dune & Lantern Camp'],
    'pending',
    'Stars beyond words. The tent was hot until midnight, and a second fan would have cost little.',
  ],
];

function sampleReviews({ startedAt }: World): ReviewRecord[] {
  const today = hotelDate(startedAt);
  const newYearsEve = `${Number(today.slice(0, 4)) - 1}-12-31T20:00:00.000Z`;
  return SAMPLES.map(([name, role, rating, hotel, status, comment], index) => ({
    id: sampleId('review', index + 1),
    name,
    role,
    rating,
    comment,
    hotelId: hotel && sampleId('hotel', hotel[0]),
    hotelName: hotel && hotel[1],
    userId: name === 'Ananya Iyer' ? sampleAccounts.guest.id : null,
    status: status === 'featured' ? 'approved' : status,
    isFeatured: status === 'featured',
    // The one from India's first hours of this year.
    createdAt:
      name === 'Tenzin Dolma'
        ? newYearsEve
        : hotelTime(addDays(today, -1 - index * 3), '19:25').toISOString(),
  }));
}
