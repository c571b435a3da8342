import { api } from '@/core/api/api-client';
import { pathSegment } from '@/core/api/path-segment';
import { appendFile } from '@/core/device/form-file';
import { uploadBatches, type UploadFile, type UploadResult } from '@/core/photos/photo-rules';

/**
 * Sends the photos batch after batch and stops at the first that fails. Photos that were stored by then are no failure:
 * they come back with the reason in `error`.
 */
async function uploadInBatches(
  path: string,
  files: readonly UploadFile[],
  prefix: string,
): Promise<UploadResult> {
  const urls: string[] = [];
  let total = 0;
  let count = 0;
  for (const batch of uploadBatches(files)) {
    try {
      const form = new FormData();
      for (const { uri, name, type } of batch) {
        const file = { uri, name: name ?? `${prefix}_${count}.jpg`, type: type ?? 'image/jpeg' };
        await appendFile(form, 'files', file);
        count += 1;
      }
      const { data } = await api.post<Partial<UploadResult> | null>(path, form);
      if (Array.isArray(data?.urls)) urls.push(...data.urls);
      total = data?.total ?? total;
    } catch (error) {
      if (urls.length === 0) throw error;
      return { urls, total, error };
    }
  }
  return { urls, total };
}

const galleryPath = (hotelId: string) => `/storage/hotels/${pathSegment(hotelId)}/gallery`;
const roomPath = (roomId: string) => `/storage/rooms/${pathSegment(roomId)}/images`;

// `imageUrl` is a photo's address as its record holds it, not the one that it is shown by.

export const storageService = {
  /** Takes the place of the cover that there is. */
  async uploadHotelCover(
    hotelId: string,
    uri: string,
    name = 'cover.jpg',
    type = 'image/jpeg',
  ): Promise<unknown> {
    const form = new FormData();
    await appendFile(form, 'file', { uri, name, type });
    return (await api.post<unknown>(`/storage/hotels/${pathSegment(hotelId)}/cover`, form)).data;
  },

  async uploadHotelGallery(hotelId: string, files: readonly UploadFile[]): Promise<UploadResult> {
    return uploadInBatches(galleryPath(hotelId), files, 'hotel_photo');
  },

  async deleteHotelGalleryImage(hotelId: string, imageUrl: string): Promise<unknown> {
    return (await api.delete<unknown>(galleryPath(hotelId), { data: { imageUrl } })).data;
  },

  async uploadRoomImages(roomId: string, files: readonly UploadFile[]): Promise<UploadResult> {
    return uploadInBatches(roomPath(roomId), files, 'room_photo');
  },

  async deleteRoomImage(roomId: string, imageUrl: string): Promise<unknown> {
    return (await api.delete<unknown>(roomPath(roomId), { data: { imageUrl } })).data;
  },
};
