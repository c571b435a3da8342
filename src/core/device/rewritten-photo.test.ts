import { rewrittenPhoto } from './rewritten-photo';

jest.mock('expo-file-system', () => ({
  File: class {
    size = 900;
  },
}));

const original = { fileName: 'IMG_1.HEIC', mimeType: 'image/heic', fileSize: 20_000_000 };

test.each([
  ['file:///cache/1.heic', 0.8, { mimeType: 'image/jpeg', fileSize: 900 }],
  ['file:///cache/1.webp', 0.8, { mimeType: 'image/jpeg', fileSize: 900 }],
  ['file:///cache/1.png', 0.8, { mimeType: 'image/png', fileSize: 900 }],
  ['file:///cache/1.heic', 1, original],
])('a photo in %s at quality %d is %j', (uri, quality, expected) => {
  expect(rewrittenPhoto({ uri, ...original }, quality)).toEqual({ uri, ...expected });
});
