// QR Code Model 2 (ISO/IEC 18004): byte mode, error-correction level M.

export interface QrMatrix {
  size: number;
  version: number;
  mask: number;
  /** Rows from the top, each from the left; true is dark. */
  modules: boolean[][];
}

type Mask = 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7;

interface QrOptions {
  minVersion?: number;
  /** -1 chooses the mask that reads best. */
  forceMask?: -1 | Mask;
}

/** Every index in this file lies within its array. */
const at = (values: Uint8Array, index: number): number => values[index] ?? 0;

const TOO_LONG = 'Text too long for a QR code';

// Error correction by version, from version 1.
const CHECK_CODEWORDS_PER_BLOCK = [
  10, 16, 26, 18, 24, 16, 18, 22, 22, 26, 30, 22, 22, 24, 24, 28, 28, 26, 26, 26, 26, 28, 28, 28, 28, 28, 28,
  28, 28, 28, 28, 28, 28, 28, 28, 28, 28, 28, 28, 28,
];
const BLOCKS = [
  1, 1, 1, 2, 2, 4, 4, 4, 5, 5, 5, 8, 9, 9, 10, 10, 11, 13, 14, 16, 17, 17, 18, 20, 21, 23, 25, 26, 28, 29,
  31, 33, 35, 37, 38, 40, 43, 45, 47, 49,
];

interface Layout {
  version: number;
  size: number;
  blocks: number;
  checkLength: number;
  /** All codewords, data and error correction. */
  codewords: number;
  dataLength: number;
}

function layoutOf(version: number): Layout | null {
  const blocks = BLOCKS[version - 1];
  const checkLength = CHECK_CODEWORDS_PER_BLOCK[version - 1];
  if (blocks === undefined || checkLength === undefined) return null;
  let bits = (16 * version + 128) * version + 64;
  if (version >= 2) {
    const alignments = Math.floor(version / 7) + 2;
    bits -= (25 * alignments - 10) * alignments - 55;
  }
  if (version >= 7) bits -= 36;
  const codewords = Math.floor(bits / 8);
  const dataLength = codewords - blocks * checkLength;
  return { version, size: 4 * version + 17, blocks, checkLength, codewords, dataLength };
}

const countBits = (version: number) => (version < 10 ? 8 : 16);

function smallestLayout(byteLength: number, minVersion: number): Layout {
  for (let version = Math.max(1, minVersion); ; version++) {
    const layout = layoutOf(version);
    if (!layout) throw new Error(TOO_LONG);
    if (4 + countBits(version) + 8 * byteLength <= 8 * layout.dataLength) return layout;
  }
}

function dataCodewords(bytes: Uint8Array, { version, dataLength }: Layout): Uint8Array {
  const data = new Uint8Array(dataLength);
  let bit = 0;
  const append = (value: number, length: number) => {
    for (let i = length - 1; i >= 0; i--, bit++) {
      data[bit >> 3] = at(data, bit >> 3) | (((value >> i) & 1) << (7 - (bit & 7)));
    }
  };
  append(0b0100, 4);
  append(bytes.length, countBits(version));
  for (const byte of bytes) append(byte, 8);
  // The terminator and the rest of its byte are zeros, which the array holds already.
  let pad = 0xec;
  for (let index = (bit + 4) / 8; index < dataLength; index++) {
    data[index] = pad;
    pad ^= 0xec ^ 0x11;
  }
  return data;
}

// Powers of 2 in GF(256), twice over so that the sum of two logarithms needs no modulo.
const EXP = new Uint8Array(510);
const LOG = new Uint8Array(256);
for (let power = 0, value = 1; power < 255; power++) {
  EXP[power] = value;
  EXP[power + 255] = value;
  LOG[value] = power;
  value = value < 128 ? value << 1 : (value << 1) ^ 0x11d;
}

/** Logarithms of the generator polynomial's coefficients, without the leading 1. */
function generatorLogs(degree: number): Uint8Array {
  const coefficients = new Uint8Array(degree);
  coefficients[degree - 1] = 1;
  for (let root = 0; root < degree; root++) {
    for (let i = 0; i < degree; i++) {
      const coefficient = at(coefficients, i);
      const product = coefficient && at(EXP, at(LOG, coefficient) + root);
      coefficients[i] = product ^ at(coefficients, i + 1);
    }
  }
  return coefficients.map((coefficient) => at(LOG, coefficient));
}

function checkCodewords(data: Uint8Array, generator: Uint8Array): Uint8Array {
  const degree = generator.length;
  const remainder = new Uint8Array(degree);
  for (const byte of data) {
    const factor = byte ^ at(remainder, 0);
    const factorLog = at(LOG, factor);
    for (let i = 0; i < degree; i++) {
      remainder[i] = at(remainder, i + 1) ^ (factor && at(EXP, factorLog + at(generator, i)));
    }
  }
  return remainder;
}

/** Splits the data into blocks, adds their error correction, and deals the codewords out in turn. */
function interleave(data: Uint8Array, { blocks, checkLength, codewords, dataLength }: Layout): Uint8Array {
  const result = new Uint8Array(codewords);
  const generator = generatorLogs(checkLength);
  const shortBlocks = blocks - (codewords % blocks);
  const shortLength = Math.floor(dataLength / blocks);
  for (let block = 0, start = 0; block < blocks; block++) {
    const isLong = block >= shortBlocks;
    const blockData = data.subarray(start, start + shortLength + (isLong ? 1 : 0));
    start += blockData.length;
    for (let i = 0; i < shortLength; i++) result[i * blocks + block] = at(blockData, i);
    if (isLong) result[shortLength * blocks + block - shortBlocks] = at(blockData, shortLength);
    checkCodewords(blockData, generator).forEach((check, i) => {
      result[dataLength + i * blocks + block] = check;
    });
  }
  return result;
}

/** Modules row by row: 1 in `dark` for a dark one, 1 in `free` for one that carries data and is masked. */
interface Grid {
  size: number;
  dark: Uint8Array;
  free: Uint8Array;
}

function setFunctionModule(grid: Grid, x: number, y: number, isDark: boolean) {
  const index = y * grid.size + x;
  grid.dark[index] = isDark ? 1 : 0;
  grid.free[index] = 0;
}

/** A square pattern of rings round a centre, cut off at the symbol's edge. */
function drawRings(
  grid: Grid,
  centreX: number,
  centreY: number,
  radius: number,
  isDark: (ring: number) => boolean,
) {
  const last = grid.size - 1;
  for (let y = Math.max(0, centreY - radius); y <= Math.min(last, centreY + radius); y++) {
    for (let x = Math.max(0, centreX - radius); x <= Math.min(last, centreX + radius); x++) {
      setFunctionModule(grid, x, y, isDark(Math.max(Math.abs(x - centreX), Math.abs(y - centreY))));
    }
  }
}

function alignmentPositions({ version, size }: Layout): number[] {
  if (version === 1) return [];
  const count = Math.floor(version / 7) + 2;
  const step = version === 32 ? 26 : 2 * Math.ceil((4 * version + 4) / (2 * count - 2));
  return Array.from({ length: count }, (_, i) => (i === 0 ? 6 : size - 7 - (count - 1 - i) * step));
}

/** The value followed by the remainder of its division by the generator, as the standard's BCH codes ask. */
function withRemainder(value: number, generator: number): number {
  const degree = 31 - Math.clz32(generator);
  let remainder = value << degree;
  while (remainder >> degree) {
    remainder ^= generator << (Math.clz32(generator) - Math.clz32(remainder));
  }
  return (value << degree) | remainder;
}

function drawFormat(grid: Grid, mask: number) {
  const { size } = grid;
  // The two bits of level M, in front of the mask's three, are zeros.
  const format = withRemainder(mask, 0x537) ^ 0x5412;
  for (let i = 0; i < 15; i++) {
    const isDark = ((format >> i) & 1) === 1;
    // One copy turns the corner at the top left and steps over the timing patterns.
    if (i < 8) setFunctionModule(grid, 8, i < 6 ? i : i + 1, isDark);
    else setFunctionModule(grid, i === 8 ? 7 : 14 - i, 8, isDark);
    // The other is shared out between the two further corners.
    if (i < 8) setFunctionModule(grid, size - 1 - i, 8, isDark);
    else setFunctionModule(grid, 8, size - 15 + i, isDark);
  }
  setFunctionModule(grid, 8, size - 8, true);
}

function drawVersion(grid: Grid, version: number) {
  const bits = withRemainder(version, 0x1f25);
  for (let i = 0; i < 18; i++) {
    const isDark = ((bits >> i) & 1) === 1;
    const near = Math.floor(i / 3);
    const far = grid.size - 11 + (i % 3);
    setFunctionModule(grid, far, near, isDark);
    setFunctionModule(grid, near, far, isDark);
  }
}

function functionPatterns(layout: Layout): Grid {
  const { size, version } = layout;
  const grid = { size, dark: new Uint8Array(size * size), free: new Uint8Array(size * size).fill(1) };
  for (let i = 0; i < size; i++) {
    setFunctionModule(grid, 6, i, i % 2 === 0);
    setFunctionModule(grid, i, 6, i % 2 === 0);
  }
  const isFinderRingDark = (ring: number) => ring !== 2 && ring !== 4;
  drawRings(grid, 3, 3, 4, isFinderRingDark);
  drawRings(grid, size - 4, 3, 4, isFinderRingDark);
  drawRings(grid, 3, size - 4, 4, isFinderRingDark);

  const positions = alignmentPositions(layout);
  const last = size - 7;
  for (const y of positions) {
    for (const x of positions) {
      const isFinderCorner = (x === 6 && y === 6) || (x === 6 && y === last) || (x === last && y === 6);
      if (!isFinderCorner) drawRings(grid, x, y, 2, (ring) => ring !== 1);
    }
  }
  drawFormat(grid, 0);
  if (version >= 7) drawVersion(grid, version);
  return grid;
}

/** Fills the free modules in column pairs from the right, upwards and downwards by turns. */
function placeCodewords({ size, dark, free }: Grid, codewords: Uint8Array) {
  let bit = 0;
  let isUpwards = true;
  for (let right = size - 1; right >= 1; right -= 2) {
    if (right === 6) right = 5; // the timing pattern's column
    for (let step = 0; step < size; step++) {
      const rowStart = (isUpwards ? size - 1 - step : step) * size;
      for (let index = rowStart + right; index >= rowStart + right - 1; index--) {
        if (free[index] === 0) continue;
        // Past the last codeword this reads as 0: the remaining modules stay light.
        dark[index] = (at(codewords, bit >> 3) >> (7 - (bit & 7))) & 1;
        bit++;
      }
    }
    isUpwards = !isUpwards;
  }
}

const MASKS: ((x: number, y: number) => boolean)[] = [
  (x, y) => (x + y) % 2 === 0,
  (x, y) => y % 2 === 0,
  (x) => x % 3 === 0,
  (x, y) => (x + y) % 3 === 0,
  (x, y) => (Math.floor(x / 3) + Math.floor(y / 2)) % 2 === 0,
  (x, y) => ((x * y) % 2) + ((x * y) % 3) === 0,
  (x, y) => (((x * y) % 2) + ((x * y) % 3)) % 2 === 0,
  (x, y) => (((x + y) % 2) + ((x * y) % 3)) % 2 === 0,
];

/** Applied a second time, a mask undoes itself. */
function applyMask({ size, dark, free }: Grid, mask: number) {
  const inverts = MASKS[mask];
  if (!inverts) throw new RangeError(`No such mask: ${mask}`);
  for (let y = 0, index = 0; y < size; y++) {
    for (let x = 0; x < size; x++, index++) {
      if (free[index] === 1 && inverts(x, y)) dark[index] = 1 - at(dark, index);
    }
  }
}

/** The lengths of a line's runs, light and dark by turns. The first and the last are light, and may be empty. */
function runLengths({ size, dark }: Grid, start: number, step: number): number[] {
  const runs: number[] = [];
  let colour = 0;
  let length = 0;
  for (let i = 0, index = start; i < size; i++, index += step) {
    const module = at(dark, index);
    if (module !== colour) {
      runs.push(length);
      colour = module;
      length = 0;
    }
    length++;
  }
  runs.push(length);
  if (colour === 1) runs.push(0);
  return runs;
}

/** The penalty of one row or column: for long runs, and for runs of 1:1:3:1:1 with light beyond, like a finder's. */
function linePenalty(runs: number[], size: number): number {
  let penalty = 0;
  for (const length of runs) if (length >= 5) penalty += length - 2;

  const last = runs.length - 1;
  for (let centre = 3; centre + 3 <= last; centre += 2) {
    const unit = (runs[centre] ?? 0) / 3;
    const isFinderLike = [centre - 2, centre - 1, centre + 1, centre + 2].every((run) => runs[run] === unit);
    if (!isFinderLike) continue;
    // The light area round the symbol lengthens the first run and the last.
    const before = (runs[centre - 3] ?? 0) + (centre - 3 === 0 ? size : 0);
    const after = (runs[centre + 3] ?? 0) + (centre + 3 === last ? size : 0);
    if (after >= 4 * unit && before >= unit) penalty += 40;
    if (before >= 4 * unit && after >= unit) penalty += 40;
  }
  return penalty;
}

function penaltyOf(grid: Grid): number {
  const { size, dark } = grid;
  let penalty = 0;
  for (let line = 0; line < size; line++) {
    penalty += linePenalty(runLengths(grid, line * size, 1), size);
    penalty += linePenalty(runLengths(grid, line, size), size);
  }

  let darkCount = 0;
  for (let y = 0, index = 0; y < size; y++) {
    for (let x = 0; x < size; x++, index++) {
      const module = at(dark, index);
      darkCount += module;
      const isBlock =
        x > 0 &&
        y > 0 &&
        module === dark[index - 1] &&
        module === dark[index - size] &&
        module === dark[index - size - 1];
      if (isBlock) penalty += 3;
    }
  }
  const total = size * size;
  return penalty + 10 * (Math.ceil(Math.abs(20 * darkCount - 10 * total) / total) - 1);
}

function bestMask(grid: Grid): number {
  let best = 0;
  let lowest = Infinity;
  for (let mask = 0; mask < MASKS.length; mask++) {
    applyMask(grid, mask);
    drawFormat(grid, mask);
    const penalty = penaltyOf(grid);
    applyMask(grid, mask);
    if (penalty < lowest) {
      best = mask;
      lowest = penalty;
    }
  }
  return best;
}

export function encodeQr(text: string, { minVersion = 1, forceMask = -1 }: QrOptions = {}): QrMatrix {
  // A missing link would otherwise be drawn as the word "undefined".
  if (typeof text !== 'string') throw new TypeError('Only a text can become a QR code');
  const bytes = new TextEncoder().encode(text);
  const layout = smallestLayout(bytes.length, minVersion);
  const grid = functionPatterns(layout);
  placeCodewords(grid, interleave(dataCodewords(bytes, layout), layout));
  const mask = forceMask === -1 ? bestMask(grid) : forceMask;
  applyMask(grid, mask);
  drawFormat(grid, mask);

  const { size, version } = layout;
  const modules: boolean[][] = [];
  for (let y = 0; y < size; y++) {
    const row: boolean[] = [];
    for (let x = 0; x < size; x++) row.push(grid.dark[y * size + x] === 1);
    modules.push(row);
  }
  return { size, version, mask, modules };
}

/** The dark runs of each row as [start column, length], so that a row is drawn in a few rectangles. */
export function qrRuns({ modules }: QrMatrix): [start: number, length: number][][] {
  return modules.map((row) => {
    const runs: [number, number][] = [];
    for (let x = row.indexOf(true); x !== -1;) {
      const light = row.indexOf(false, x);
      const end = light === -1 ? row.length : light;
      runs.push([x, end - x]);
      x = row.indexOf(true, end);
    }
    return runs;
  });
}
