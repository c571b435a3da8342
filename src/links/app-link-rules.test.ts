import { appLinkPath, guestLinkForQr, linkDecision, opensInApp } from './app-link-rules';

const STAY = 'Abc_def-1234567890123456789012';
const OTHER_STAY = STAY.toLowerCase();
const HEX = 'ab01'.repeat(16);
const UPPER = HEX.toUpperCase();

test.each([
  ['', '/'],
  ['  ', '/'],
  // The platform's own web host.
  [`https://platform.test/stay/${STAY}`, `/stay/${STAY}`],
  [`HTTPS://WWW.Platform.test:443/stay/${STAY}/?from=sms`, `/stay/${STAY}`],
  ['https://platform.test/stay', '/stay'],
  ['https://platform.test/stay/short', '/stay/invalid-link'],
  ['https://platform.test/stays', '/'],
  [`https://platform.test/order/${UPPER}`, `/order/${HEX}`],
  ['https://platform.test/order', '/order/invalid-link'],
  [`https://platform.test/quote/${HEX}`, '/'],
  ['https://platform.test', '/'],
  ['https://platform.test/account/delete', '/'],
  // Anybody else's.
  [`http://platform.test/stay/${STAY}`, '/'],
  [`https://platform.test:8443/stay/${STAY}`, '/'],
  [`https://platform.test.evil.example/stay/${STAY}`, '/'],
  [`https://platform.test@evil.example/stay/${STAY}`, '/'],
  // The app's scheme.
  [`zizavazuraza://quote/${UPPER}`, `/quote/${HEX}`],
  [`ZIZAVAZURAZA:///stay/${STAY}?a=1`, `/stay/${STAY}`],
  [`zizavazuraza://stay/${STAY}/more`, '/stay/invalid-link'],
  ['zizavazuraza://', '/'],
  ['zizavazuraza://login?next=1', '/login'],
  // Paths.
  [`/stay/${STAY}?from=push`, `/stay/${STAY}`],
  ['/quote/', '/quote'],
  [`/quote/${HEX.slice(1)}`, '/quote/invalid-link'],
  ['/search?city=Goa#top', '/search?city=Goa#top'],
  ['search', 'search'],
])('%p opens %p', (link, route) => {
  expect(appLinkPath(link)).toBe(route);
});

test.each([
  [null, STAY, 'open'],
  ['not a token', STAY, 'open'],
  [STAY, STAY, 'same'],
  [STAY, OTHER_STAY, 'confirm-replace'],
  [STAY, 'invalid-link', 'invalid'],
])('with %p open, the link of %p: %s', (open, incoming, decision) => {
  expect(linkDecision(open, incoming)).toBe(decision);
});

test('the front desk shows only whole stay links as a QR code', () => {
  const link = `https://hotel.example/stay/${STAY}`;
  expect(guestLinkForQr(` ${link} `)).toBe(link);
  const others = [
    `${link}?a=1`,
    link.slice(0, -11),
    link.replace('https', 'HTTPS'),
    'https://a.example',
    null,
  ];
  expect(others.map(guestLinkForQr)).toEqual(others.map(() => null));

  expect(opensInApp(`https://WWW.PLATFORM.TEST/stay/${STAY}`)).toBe(true);
  expect(opensInApp(`https://platform.test:443/stay/${STAY}`)).toBe(false);
  expect(opensInApp(link)).toBe(false);
});
