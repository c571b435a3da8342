import { appLinkPath } from '@/links/app-link-rules';

/** The router asks here, on the phone only, before it opens a link. */
export function redirectSystemPath({ path }: { path: string }): string {
  try {
    return appLinkPath(path);
  } catch {
    return '/';
  }
}
