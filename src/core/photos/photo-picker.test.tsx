import { act, renderHook } from '@testing-library/react-native';
import { showAlert } from '@/core/device/alert';
import { openPhotoLibrary, type PickedAsset } from '@/core/device/photo-library';
import { usePhotoPicker } from './photo-picker';
import type { PickedImage } from './photo-rules';

jest.mock('@/core/device/alert', () => ({ showAlert: jest.fn() }));
jest.mock('@/core/device/photo-library', () => ({ openPhotoLibrary: jest.fn() }));

const open = jest.mocked(openPhotoLibrary);
const image: PickedImage = { uri: 'file:///1', name: 'staff.jpg', type: 'image/jpeg' };

beforeEach(() => jest.clearAllMocks());

function picker(check: Parameters<typeof usePhotoPicker>[0] = () => ({ ok: true, value: image })) {
  return renderHook(() => usePhotoPicker(check, { title: 'Photo' })).result;
}

test('a second tap opens no second library, and the picker can be used again afterwards', async () => {
  let finish: (assets: PickedAsset[]) => void = () => undefined;
  open.mockReturnValueOnce(new Promise((resolve) => (finish = resolve)));
  const result = picker();
  const { pick } = result.current;
  let first: Promise<PickedImage | null> | undefined;
  await act(async () => {
    first = pick();
    expect(await pick()).toBeNull();
  });
  expect(open).toHaveBeenCalledTimes(1);
  expect(result.current.picking).toBe(true);

  await act(async () => finish([{ uri: image.uri }]));
  expect(await first).toEqual(image);
  expect(result.current.picking).toBe(false);

  open.mockResolvedValueOnce([]);
  await act(async () => expect(await result.current.pick()).toBeNull());
  expect(open).toHaveBeenCalledTimes(2);
  expect(showAlert).not.toHaveBeenCalled();
});

test('a refused photo and a library that does not open are explained', async () => {
  open.mockResolvedValueOnce([{ uri: image.uri }]).mockRejectedValueOnce(new Error('Missing permission'));
  const result = picker(() => ({ ok: false, error: 'Use a JPEG.' }));
  await act(async () => expect(await result.current.pick()).toBeNull());
  expect(showAlert).toHaveBeenLastCalledWith('Photo', 'Use a JPEG.');
  await act(async () => expect(await result.current.pick()).toBeNull());
  expect(showAlert).toHaveBeenLastCalledWith('Photo', expect.stringContaining('Allow photo access'));
  expect(result.current.picking).toBe(false);
});
