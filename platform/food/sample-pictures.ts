import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { sampleId } from '../sample-id';

export function samplePicture(file: 'payment-1.png' | 'payment-2.png' | 'payment-qr.png'): Blob {
  return new Blob([readFileSync(join(__dirname, 'pictures', file))], { type: 'image/png' });
}

export const SAMPLE_PAYMENT_QR = `/uploads/payment-qr/${sampleId('hotel', 2)}/${sampleId('payment qr', 1)}.png`;
