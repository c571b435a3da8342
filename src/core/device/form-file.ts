export type FormFile = { uri: string; name: string; type: string };

/** Adds a file of the phone to a multipart form. */
export async function appendFile(form: FormData, part: string, { uri, name, type }: FormFile): Promise<void> {
  // React Native reads the file itself while it sends the form, which the browser's types of a form don't know.
  const file: unknown = { uri, name, type };
  form.append(part, file as Blob);
}
