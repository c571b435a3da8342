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
/** The same for packed modules: one function for both kinds of array would be slow on either. */
const wordAt = (words: Int32Array, index: number): number => words[index] ?? 0;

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
  const remainder = new Uint8Array(data.length + generator.length);
  remainder.set(data);
  for (let start = 0; start < data.length;) {
    const factor = at(remainder, start++);
    if (factor === 0) continue;
    const factorLog = at(LOG, factor);
    for (let i = 0; i < generator.length; i++) {
      remainder[start + i] = at(remainder, start + i) ^ at(EXP, factorLog + at(generator, i));
    }
  }
  return remainder.subarray(data.length);
}

/** Splits the data into blocks, adds their error correction, and deals the codewords out in turn. */
function interleave(data: Uint8Array, { layout, generator }: Template): Uint8Array {
  const { blocks, codewords, dataLength } = layout;
  const result = new Uint8Array(codewords);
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

/** The free modules in the order in which they take the data: column pairs from the right, up and down by turns. */
function dataOrder({ size, free }: Grid): Uint16Array {
  const order: number[] = [];
  let isUpwards = true;
  for (let right = size - 1; right >= 1; right -= 2) {
    if (right === 6) right = 5; // the timing pattern's column
    for (let step = 0; step < size; step++) {
      const rowStart = (isUpwards ? size - 1 - step : step) * size;
      for (const index of [rowStart + right, rowStart + right - 1]) {
        if (free[index] === 1) order.push(index);
      }
    }
    isUpwards = !isUpwards;
  }
  return Uint16Array.from(order);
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

/**
 * All rows and then all columns of a symbol, packed, so that a mask is applied and scored 25 modules at a time. Each
 * word also holds the 2 modules before its 25 and the 5 after them: what is looked for never spans more.
 */
type Lines = Int32Array;

const OWN = 25;
const BEFORE = 2;
const OWN_BITS = ((1 << OWN) - 1) << BEFORE;

const wordsPerLine = (size: number) => Math.ceil(size / OWN);

/** Packs every `step`-th module from `first` on. */
function packLine(
  lines: Lines,
  start: number,
  modules: Uint8Array,
  first: number,
  step: number,
  size: number,
) {
  const words = wordsPerLine(size);
  for (let word = 0, position = 0, index = first; word < words; word++) {
    let own = 0;
    for (let bit = BEFORE; bit < BEFORE + OWN && position < size; bit++, position++, index += step) {
      own |= at(modules, index) << bit;
    }
    lines[start + word] = own;
  }
  for (let word = 0; word + 1 < words; word++) {
    const own = wordAt(lines, start + word);
    const next = wordAt(lines, start + word + 1);
    lines[start + word] = own | (next << OWN);
    lines[start + word + 1] = next | ((own >>> OWN) & 3);
  }
}

function pack(size: number, modules: Uint8Array): Lines {
  const words = wordsPerLine(size);
  const lines = new Int32Array(2 * size * words);
  for (let line = 0; line < size; line++) {
    packLine(lines, line * words, modules, line * size, 1, size);
    packLine(lines, (size + line) * words, modules, line, size, size);
  }
  return lines;
}

/** What all symbols of one version share. */
interface Template {
  layout: Layout;
  generator: Uint8Array;
  /** The function patterns, with the format information of mask 0. */
  patterns: Uint8Array;
  dataOrder: Uint16Array;
  /** What each mask changes, its format information included. */
  masks: Lines[];
  /** The modules of a line at which a pair fits in, and a run of five. */
  pairStarts: Int32Array;
  runStarts: Int32Array;
}

function startsOf(size: number, length: number): Int32Array {
  const starts = new Int32Array(wordsPerLine(size));
  packLine(starts, 0, new Uint8Array(size).fill(1, 0, size - length + 1), 0, 1, size);
  return starts;
}

function makeTemplate(layout: Layout): Template {
  const { size, checkLength } = layout;
  const grid = functionPatterns(layout);
  const patterns = grid.dark.slice();
  const masks = MASKS.map((inverts, mask) => {
    drawFormat(grid, mask);
    const changes = grid.dark.map((module, index) =>
      grid.free[index] === 1
        ? Number(inverts(index % size, Math.floor(index / size)))
        : module ^ at(patterns, index),
    );
    return pack(size, changes);
  });
  return {
    layout,
    generator: generatorLogs(checkLength),
    patterns,
    dataOrder: dataOrder(grid),
    masks,
    pairStarts: startsOf(size, 2),
    runStarts: startsOf(size, 5),
  };
}

const templates = new Map<number, Template>();

function templateFor(layout: Layout): Template {
  const template = templates.get(layout.version) ?? makeTemplate(layout);
  templates.set(layout.version, template);
  return template;
}

function countOnes(word: number): number {
  const pairs = word - ((word >>> 1) & 0x55555555);
  const fours = (pairs & 0x33333333) + ((pairs >>> 2) & 0x33333333);
  return Math.imul((fours + (fours >>> 4)) & 0x0f0f0f0f, 0x01010101) >>> 24;
}

/** Outside the symbol everything is light. */
function isDark(line: Lines, position: number): boolean {
  return (
    position >= 0 && ((wordAt(line, Math.floor(position / OWN)) >> ((position % OWN) + BEFORE)) & 1) === 1
  );
}

/** How many modules of one colour follow each other in the direction of `step`, counted up to `most`. */
function runLength(line: Lines, from: number, step: 1 | -1, dark: boolean, most: number): number {
  let length = 0;
  while (length < most && isDark(line, from + length * step) === dark) length++;
  return length;
}

/** The light beyond the half of a finder pattern that starts at `from`, counted up to what is needed; -1 for no half. */
function lightBeyond(line: Lines, from: number, step: 1 | -1, unit: number): number {
  const isHalf =
    runLength(line, from, step, false, unit + 1) === unit &&
    runLength(line, from + step * unit, step, true, unit + 1) === unit;
  return isHalf ? runLength(line, from + 2 * step * unit, step, false, 4 * unit) : -1;
}

/** What the dark run that begins at `start` costs as the middle of 1:1:3:1:1, which looks like a finder pattern. */
function finderPenalty(line: Lines, start: number): number {
  const length = runLength(line, start, 1, true, Infinity);
  if (length % 3 !== 0) return 0;
  const unit = length / 3;
  const before = lightBeyond(line, start - 1, -1, unit);
  if (before < unit) return 0;
  const after = lightBeyond(line, start + length, 1, unit);
  if (after < unit) return 0;
  return (before === 4 * unit ? 40 : 0) + (after === 4 * unit ? 40 : 0);
}

/** The penalty of a symbol once `mask` is applied. */
function penaltyOf({ layout: { size }, pairStarts, runStarts }: Template, lines: Lines, mask: Lines): number {
  const words = wordsPerLine(size);
  const line = new Int32Array(words);
  let darkCount = 0;
  let blocks = 0;
  let penalty = 0;
  for (let start = 0; start < lines.length; start += words) {
    const isRow = start < size * words;
    for (let word = 0; word < words; word++) {
      const dark = wordAt(lines, start + word) ^ wordAt(mask, start + word);
      const above = wordAt(line, word);
      line[word] = dark;

      // Each bit tells whether its module has the colour of the next one, the next two, the next four.
      const pairs = ~(dark ^ (dark >>> 1));
      const threes = pairs & (pairs >>> 1);
      const fives = threes & (threes >>> 2) & wordAt(runStarts, word);
      penalty += countOnes(fives & OWN_BITS) + 2 * countOnes(fives & ~(fives << 1) & OWN_BITS);

      if (!isRow) continue;
      darkCount += countOnes(dark & OWN_BITS);
      if (start === 0) continue;
      const same = ~(dark ^ above);
      blocks += countOnes(pairs & same & (same >>> 1) & wordAt(pairStarts, word) & OWN_BITS);
    }

    for (let word = 0; word < words; word++) {
      const dark = wordAt(line, word);
      const threes = dark & (dark >>> 1) & (dark >>> 2);
      // The middle of a finder pattern is a run of three between single modules, or a longer one between more.
      const isShort = ~(dark >>> 3) & (dark >>> 4) & ~(dark >>> 5) & (dark << 2);
      const isLong = (threes >>> 3) & ~(dark << 2);
      let middles = threes & ~(dark << 1) & (isShort | isLong) & OWN_BITS;
      while (middles !== 0) {
        const bit = 31 - Math.clz32(middles);
        middles ^= 1 << bit;
        penalty += finderPenalty(line, word * OWN + bit - BEFORE);
      }
    }
  }
  const total = size * size;
  return penalty + 3 * blocks + 10 * (Math.ceil(Math.abs(20 * darkCount - 10 * total) / total) - 1);
}

function maskedRows({ layout: { size }, masks }: Template, lines: Lines, mask: number): boolean[][] {
  const changes = masks[mask];
  if (!changes) throw new RangeError(`No such mask: ${mask}`);
  const modules: boolean[][] = [];
  for (let y = 0, index = 0; y < size; y++) {
    const row: boolean[] = [];
    for (; row.length < size; index++) {
      let own = (wordAt(lines, index) ^ wordAt(changes, index)) >> BEFORE;
      for (let x = 0; x < OWN && row.length < size; x++, own >>= 1) row.push((own & 1) === 1);
    }
    modules.push(row);
  }
  return modules;
}

function bestMask(template: Template, lines: Lines): number {
  const penalties = template.masks.map((mask) => penaltyOf(template, lines, mask));
  return penalties.indexOf(Math.min(...penalties));
}

export function encodeQr(text: string, { minVersion = 1, forceMask = -1 }: QrOptions = {}): QrMatrix {
  // A missing link would otherwise be drawn as the word "undefined".
  if (typeof text !== 'string') throw new TypeError('Only a text can become a QR code');
  const bytes = new TextEncoder().encode(text);
  const template = templateFor(smallestLayout(bytes.length, minVersion));
  const { layout, patterns, dataOrder } = template;
  const { size, version } = layout;

  const codewords = interleave(dataCodewords(bytes, layout), template);
  const dark = patterns.slice();
  let next = 0;
  for (const codeword of codewords) {
    for (let bit = 7; bit >= 0; bit--, next++) dark[dataOrder[next] ?? 0] = (codeword >> bit) & 1;
  }
  const lines = pack(size, dark);
  const mask = forceMask === -1 ? bestMask(template, lines) : forceMask;
  return { size, version, mask, modules: maskedRows(template, lines, mask) };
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
