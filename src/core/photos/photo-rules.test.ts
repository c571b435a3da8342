import {
  checkPickedImage,
  HEIC_HINT,
  pickerErrorMessage,
  uploadBatches,
  uploadErrorText,
  type PhotoRules,
} from './photo-rules';

const RULES: PhotoRules = {
  types: ['image/jpeg', 'image/png', 'image/heic'],
  maxBytes: 1000,
  typeError: 'wrong type',
  sizeError: 'too large',
  baseName: 'dish',
};
const LENIENT = { ...RULES, fallbackType: 'image/jpeg' };
const uri = 'file:///cache/1';

test.each([
  ['a misspelt type', { uri, mimeType: ' IMAGE/JPG ' }, RULES, 'dish.jpg image/jpeg'],
  ['a file name in capitals', { uri, fileName: 'photo.final.PNG' }, RULES, 'dish.png image/png'],
  ['an address with a query', { uri: `${uri}.png?v=2`, fileName: 'photo' }, RULES, 'dish.png image/png'],
  ['HEIC, even when listed', { uri, fileName: 'IMG_1.HEIC' }, RULES, HEIC_HINT],
  ['no known type', { uri, fileName: 'photo.bin' }, RULES, 'wrong type'],
  ['no known type but a fallback', { uri }, LENIENT, 'dish.jpg image/jpeg'],
  ['another type despite a fallback', { uri, mimeType: 'image/gif' }, LENIENT, 'wrong type'],
  ['exactly the limit', { uri, mimeType: 'image/png', fileSize: 1000 }, RULES, 'dish.png image/png'],
  ['a byte more', { uri, mimeType: 'image/png', fileSize: 1001 }, RULES, 'too large'],
  ['no photo', undefined, RULES, 'No photo was chosen.'],
])('a picked photo with %s', (_case, asset, rules, expected) => {
  const result = checkPickedImage(asset, rules);
  expect(result.ok ? `${result.value.name} ${result.value.type}` : result.error).toBe(expected);
});

const MB = 1024 * 1024;

test.each([
  ['by number', Array(12).fill(MB), [10, 2]],
  ['by weight', [9 * MB, 9 * MB, 9 * MB], [2, 1]],
  ['exactly full', [10 * MB, 10 * MB, 1], [2, 1]],
  ['around a file that is too heavy', [MB, 25 * MB, MB], [1, 1, 1]],
  ['with unknown sizes', [undefined, 0, -1], [1, 1, 1]],
  ['of nothing', [], []],
])('upload batches %s', (_case, sizes: (number | undefined)[], expected) => {
  const files = sizes.map((size, index) => ({ uri: String(index), size }));
  const batches = uploadBatches(files);
  expect(batches.map((batch) => batch.length)).toEqual(expected);
  expect(batches.flat()).toEqual(files);
});

test.each([
  [new Error('Missing Permission: READ_MEDIA_IMAGES'), /^Allow photo access/],
  [new Error('No Activity found to handle Intent'), /^This phone has no photo picker/],
  ['boom', /^Could not open your photos/],
])('picker failure %s', (failure, expected) => expect(pickerErrorMessage(failure)).toMatch(expected));

test.each([
  [{ response: { status: 413, data: { message: 'Payload' } } }, /^the photos are too large to send/],
  [{ response: { status: 400, data: { message: ['One', 'Two'] } } }, /^One; Two$/],
  [{ message: 'timeout', response: { status: 400, data: { message: ' ' } } }, /^timeout$/],
  [{ response: { status: 400, data: { message: [] } } }, /^upload failed$/],
  [undefined, /^upload failed$/],
])('upload failure %j', (failure, expected) => expect(uploadErrorText(failure)).toMatch(expected));
