import { CONFIG } from '../../api/config';

const IMAGE_BASE = CONFIG.API_URL.replace(/\/+$/, '').replace(/\/api\/v1$/, '');

/** The address to load a stored picture from; nothing when there is no picture. */
export function resolveImageUrl(path: string | null | undefined): string | undefined {
  const stored = path?.trim();
  if (!stored) return undefined;
  if (/^(https?|file|content|data|blob):/i.test(stored)) return stored;
  return stored.startsWith('/') ? `${IMAGE_BASE}${stored}` : `${IMAGE_BASE}/${stored}`;
}
