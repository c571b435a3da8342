import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { AxiosError, type AxiosResponse } from 'axios';
import { api } from '../../api/api-client';
import { CONFIG } from '../../api/config';
import { queryClient } from '../../api/query-client';
import { ProtectedImage, refreshProtectedImage } from './protected-image';

const ADDRESS = `${CONFIG.API_URL}/ops/properties/p1/staff/s1/documents/aadhaar`;
const getFile = jest.spyOn(api, 'getFile');

beforeEach(() => getFile.mockReset());
afterEach(() => queryClient.clear());

const show = (address = ADDRESS) =>
  render(
    <QueryClientProvider client={queryClient}>
      <ProtectedImage address={address} label="Aadhaar card" style={{ width: 80, height: 80 }} />
    </QueryClientProvider>,
  );

const drawn = async () => {
  const image = await screen.findByLabelText('Aadhaar card');
  const [{ uri }] = image.props.source;
  return { image, content: atob(uri.replace('data:image/jpeg;base64,', '')) };
};

const refused = () => {
  const response = { status: 404 } as AxiosResponse;
  return new AxiosError('gone', undefined, undefined, undefined, response);
};

test('draws the picture from memory, and the new one after an upload', async () => {
  getFile.mockResolvedValueOnce(new Blob(['old card'])).mockResolvedValueOnce(new Blob(['new card']));
  show();
  const { image, content } = await drawn();
  expect(content).toBe('old card');
  expect(image.props.cachePolicy).toBe('none');
  expect(getFile.mock.calls[0]?.[0]).toBe('/ops/properties/p1/staff/s1/documents/aadhaar');

  await act(() => refreshProtectedImage(ADDRESS));
  await waitFor(async () => expect((await drawn()).content).toBe('new card'));

  getFile.mockRejectedValueOnce(refused());
  await act(() => refreshProtectedImage(ADDRESS));
  await screen.findByText(/^Could not load/);
  expect(screen.queryByLabelText('Aadhaar card')).toBeNull();
});

test('a picture that did not load, or is none, can be tried again', async () => {
  getFile.mockRejectedValueOnce(refused()).mockResolvedValue(new Blob(['card']));
  show();
  fireEvent.press(await screen.findByText(/^Could not load/));
  fireEvent((await drawn()).image, 'error', { nativeEvent: { error: 'no picture' } });
  fireEvent.press(await screen.findByText(/^Could not load/));
  expect((await drawn()).content).toBe('card');
});

test('the token goes to no other server', async () => {
  show(`${CONFIG.API_URL}.elsewhere.test/card.jpg`);
  await act(async () => {});
  expect(getFile).not.toHaveBeenCalled();
});
