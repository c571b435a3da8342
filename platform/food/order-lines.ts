import { z } from 'zod';

/** The dishes of an order, as waiters and guests send them. */
export const orderLines = z
  .array(
    z.object({
      menuItemId: z.string(),
      quantity: z.number().int().min(1).max(50, 'At most 50 of one dish.'),
      modifierOptionIds: z.array(z.string()).default([]),
      notes: z.string().max(255, 'Keep the note to the kitchen shorter.').optional(),
    }),
  )
  .min(1, 'Choose at least one dish.')
  .max(40, 'At most 40 different dishes at a time.');

export const requestKey = z.string().min(1).max(100);
