import { randomUUID } from 'expo-crypto';

export function randomUuid(): string | undefined {
  return randomUUID();
}
