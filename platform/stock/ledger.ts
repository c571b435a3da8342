import { randomUUID } from 'node:crypto';
import { toPaise } from '../money';
import type { MovementRecord, StockStore } from './stock-types';

// Balances, costs and values are worked out from the movements alone.

/** Decimals of a quantity; more would only be noise of the arithmetic. */
export const toQuantity = (amount: number) => Math.round(amount * 1000) / 1000;

interface Standing {
  onHand: number;
  /** By location. */
  balances: Map<string, number>;
  /** For one counting unit. */
  averageCost: number;
  lastCost: number | null;
}

/** How an item stands after all its movements. */
export function standingOf({ movements }: Pick<StockStore, 'movements'>, stockItemId: string): Standing {
  const standing: Standing = { onHand: 0, balances: new Map(), averageCost: 0, lastCost: null };
  for (const one of movements) {
    if (one.stockItemId !== stockItemId) continue;
    const { quantity, unitCost, locationId } = one;
    // What comes in moves the average; below zero there is nothing to average with.
    if (quantity > 0) {
      const held = Math.max(0, standing.onHand);
      standing.averageCost = (held * standing.averageCost + quantity * unitCost) / (held + quantity);
    }
    if (one.type === 'receipt') standing.lastCost = unitCost;
    standing.onHand = toQuantity(standing.onHand + quantity);
    standing.balances.set(locationId, toQuantity((standing.balances.get(locationId) ?? 0) + quantity));
  }
  return standing;
}

export function balanceAt(store: StockStore, stockItemId: string, locationId: string): number {
  return standingOf(store, stockItemId).balances.get(locationId) ?? 0;
}

export const valueOf = ({ quantity, unitCost }: Pick<MovementRecord, 'quantity' | 'unitCost'>) =>
  toPaise(quantity * unitCost);

/** Where and when something is booked. */
export type Occasion = Pick<MovementRecord, 'hotelId' | 'businessDate' | 'createdAt'>;

type NewMovement = Pick<MovementRecord, 'stockItemId' | 'locationId' | 'type' | 'quantity' | 'ref'> &
  Partial<Pick<MovementRecord, 'unitCost' | 'reason'>>;

/** Adds a line to the ledger, at the average cost unless it brings its own. */
export function book(store: StockStore, occasion: Occasion, movement: NewMovement): MovementRecord {
  const booked: MovementRecord = {
    id: randomUUID(),
    reason: null,
    ...occasion,
    ...movement,
    quantity: toQuantity(movement.quantity),
    unitCost: movement.unitCost ?? standingOf(store, movement.stockItemId).averageCost,
  };
  store.movements.push(booked);
  return booked;
}
