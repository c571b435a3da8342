import { randomUuid } from '@/core/device/random-uuid';

const randomDigits = () => Math.random().toString(36).slice(2);

const randomPart = () => randomUuid() ?? randomDigits() + randomDigits();

/** Made once per write and kept until it succeeds, so that a repeated attempt is not carried out twice. */
export function newKey(prefix: string, random: () => string = randomPart): string {
  return `${prefix}-${Date.now().toString(36)}-${random()}`.replace(/[^A-Za-z0-9_-]/g, '').slice(0, 100);
}
