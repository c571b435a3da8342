import jsQR from 'jsqr';
import { encodeQr, qrRuns, type QrMatrix } from './qr-code';

/** Reads a symbol with an independent decoder, as a camera would see it: two pixels a module, quiet zone included. */
function read({ size, modules }: QrMatrix) {
  const scale = 2;
  const side = (size + 8) * scale;
  const pixels = new Uint8ClampedArray(side * side * 4).fill(255);
  for (let y = 0; y < side; y++) {
    for (let x = 0; x < side; x++) {
      const isDark = modules[Math.floor(y / scale) - 4]?.[Math.floor(x / scale) - 4];
      if (isDark) pixels.fill(0, (y * side + x) * 4, (y * side + x) * 4 + 3);
    }
  }
  const code = jsQR(pixels, side, side, { inversionAttempts: 'dontInvert' });
  return code && { text: new TextDecoder().decode(Uint8Array.from(code.binaryData)), version: code.version };
}

const link = (length: number) => 'https://stay.example/g/'.padEnd(length, 'Ab3-xY9_').slice(0, length);

test('an independent decoder reads the larger versions back', () => {
  for (let version = 11; version <= 39; version++) {
    expect(read(encodeQr(link(14), { minVersion: version }))).toEqual({ text: link(14), version });
  }
});

test('an independent decoder reads every mask back', () => {
  for (const mask of [0, 1, 2, 3, 4, 5, 6, 7] as const) {
    const symbol = encodeQr(link(150), { forceMask: mask });
    expect(symbol.mask).toBe(mask);
    expect(read(symbol)?.text).toBe(link(150));
  }
});

test('the version is the smallest that holds the text in UTF-8, up to its last byte', () => {
  const capacities = [14, 26, 42, 62, 84, 106, 122, 152, 180, 213];
  capacities.forEach((capacity, index) => {
    expect(read(encodeQr(link(capacity)))).toEqual({ text: link(capacity), version: index + 1 });
    expect(encodeQr(link(capacity + 1)).version).toBe(index + 2);
  });
  expect(read(encodeQr(link(2331)))).toEqual({ text: link(2331), version: 40 });
  expect(() => encodeQr(link(2332))).toThrow('Text too long for a QR code');
  expect(() => encodeQr('', { minVersion: 41 })).toThrow('Text too long for a QR code');

  const fourteenBytes = 'é₹🛎 ab12';
  expect(read(encodeQr(fourteenBytes))).toEqual({ text: fourteenBytes, version: 1 });
  expect(encodeQr(`${fourteenBytes}3`).version).toBe(2);
  expect(encodeQr('')).toMatchObject({ version: 1, size: 21 });
});

test('chooses the mask that other encoders choose by the same penalty score', () => {
  const masks = [0, 14, 30, 80, 150, 600].map((length) => encodeQr(link(length)).mask);
  expect(masks).toEqual([3, 4, 2, 6, 2, 6]);
});

test('a row becomes its dark runs', () => {
  const rows = ['####', '....', '#..#', '.##.'];
  const modules = rows.map((row) => [...row].map((module) => module === '#'));
  expect(qrRuns({ size: 4, version: 1, mask: 0, modules })).toEqual([
    [[0, 4]],
    [],
    [
      [0, 1],
      [3, 1],
    ],
    [[1, 2]],
  ]);
});
