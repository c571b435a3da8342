import type { FormFile } from './form-file';

export type { FormFile };

export async function appendFile(form: FormData, part: string, { uri, name, type }: FormFile): Promise<void> {
  const content = await (await fetch(uri)).arrayBuffer();
  form.append(part, new File([content], name, { type }));
}
