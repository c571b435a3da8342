import { useState } from 'react';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import { useInFront } from '@/core/navigation/use-in-front';
import type { UploadFile } from '@/core/photos/photo-rules';
import { pickPhotos, type PickedPhotos } from '@/core/photos/pick-photos';
import type { Reading } from '@/core/query/reading';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { useSingleTask } from '@/core/write/use-single-task';
import type { Uploaded } from './photo-uploads';
import { PROPERTY_PHOTO_RULES, uploadReport } from './upload-rules';

/** The banner of a photo screen. Whoever has left it is told by an alert. */
export function useBanner() {
  const [text, setText] = useState<string | null>(null);
  const isInFront = useInFront();
  return {
    text,
    clear: () => setText(null),
    say(message: string) {
      setText(message);
      if (!isInFront()) showAlert('Photos not uploaded', message);
    },
  };
}

interface AddPhotosOptions {
  baseName: string;
  banner: Pick<ReturnType<typeof useBanner>, 'clear' | 'say'>;
  upload: (files: UploadFile[]) => Promise<Uploaded>;
  /** Reads again what shows the photos. Also after a failure: they can arrive late. */
  refresh: () => Promise<unknown>;
  /** What has happened to the photos: "added to the gallery". */
  added: string;
  /** What comes before the reason: "Failed to upload gallery photos". */
  failed: string;
  pickerFailure: (failure: unknown) => string;
}

/** Lets the user pick photos, uploads those that will do, and tells what became of each. */
export function useAddPhotos({
  baseName,
  banner,
  upload,
  refresh,
  added,
  failed,
  pickerFailure,
}: AddPhotosOptions) {
  const { run } = useSingleTask();
  /** How many are on their way. */
  const [uploading, setUploading] = useState(0);

  async function send({ files, refusals }: PickedPhotos) {
    setUploading(files.length);
    const uploaded = await upload(files);
    if (uploaded.failure && uploaded.urls.length === 0) {
      banner.say(`${failed}: ${uploaded.failure}`);
      void refresh();
    } else {
      await refresh();
      showAlert('Photos uploaded', uploadReport(uploaded, files.length, refusals, added));
    }
    setUploading(0);
  }

  const add = () =>
    run(async () => {
      let picked: PickedPhotos | null;
      try {
        picked = await pickPhotos({ ...PROPERTY_PHOTO_RULES, baseName: `${baseName}_${Date.now()}` });
      } catch (failure) {
        banner.say(pickerFailure(failure));
        return;
      }
      if (!picked) return;
      banner.clear();
      if (picked.files.length > 0) await send(picked);
      else banner.say(picked.refusals[0] ?? 'No photo could be uploaded.');
    });

  return { add, uploading };
}

interface RemovePhotoOptions {
  /** What the photos belong to. */
  record: Reading<{ imageUrls: string[] }>;
  question: string;
  remove: (url: string) => Promise<unknown>;
  refresh: () => Promise<unknown>;
  done: string;
  failed: string;
}

/** Removes one photo at a time, after a question. */
export function useRemovePhoto({ record, question, remove, refresh, done, failed }: RemovePhotoOptions) {
  const write = useRecordWrites(record, refresh)('photo');
  const [sent, setSent] = useState<string | null>(null);
  return {
    removing: write.isBusy ? sent : null,
    remove(url: string) {
      const count = (shown?: { imageUrls: string[] }) =>
        shown?.imageUrls.filter((one) => one === url).length ?? 0;
      const send = () => {
        setSent(url);
        return remove(url);
      };
      write.run(send, {
        question: { title: 'Delete Image', message: question, confirmLabel: 'Delete', destructive: true },
        failed: (failure) => readableError(failure, failed),
        onFailed: (reason) => showAlert('Error', reason),
        isDone: (now, before) => count(now) < count(before),
        onDone: () => showAlert('Success', done),
      });
    },
  };
}
