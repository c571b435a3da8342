/*
 * Searches the source text for addresses written as literals and checks that each matches a screen
 * file under the routes folder. Paths are relative, so the tests must run from the project root.
 */
import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';

const ROUTES = 'src/app';

const files = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .map((file) => path.posix.join('src', ...file.split(path.sep)))
  .filter((file) => /\.tsx?$/.test(file) && !file.includes('.test.') && !file.includes('/testing/'));

/**
 * Layouts and files starting with "+" are no screens. A trailing "/index" is cut, as the address
 * does not contain it.
 */
const screens = files
  .filter((file) => file.startsWith(`${ROUTES}/`) && !/\/(_layout|\+[^/]*)\.tsx?$/.test(file))
  .map((file) =>
    file
      .slice(ROUTES.length)
      .replace(/(\/index)?\.tsx?$/, '')
      .split('/'),
  );

/**
 * The closing quote must be the same as the opening one; the second group is the address.
 */
const ADDRESS = /(['"`])(\/(?:\(\w+\)|account)(?:[/?][^'"`\n]*)?)\1/g;

/** What an expression gives can be any one segment, or the parameter of a screen. */
const isExpression = (segment: string) => segment.includes('$');

/**
 * Expressions become "$" and the query is cut, so "/(admin)/x/${id}?a=1" is compared as
 * "/(admin)/x/$".
 */
function leadsToScreen(address: string): boolean {
  const segments = address
    .replace(/\$\{[^}]*\}/g, '$')
    .replace(/\?.*/, '')
    .split('/');
  return screens.some(
    (screen) =>
      screen.length === segments.length &&
      screen.every((name, at) => name === segments[at] || isExpression(segments[at] ?? '')),
  );
}

test('every address that the app opens has its screen', () => {
  const addresses = files.flatMap((file) =>
    [...readFileSync(file, 'utf8').matchAll(ADDRESS)].map(([, , address = '']) => ({ file, address })),
  );
  // Without this, a pattern that no longer finds anything would let the test pass on an empty
  // list.
  expect(addresses.length).toBeGreaterThan(100);
  expect(addresses.filter(({ address }) => !leadsToScreen(address))).toEqual([]);
});
