import {
  isOrderQrToken,
  isQuoteToken,
  isStayToken,
  parseQuoteToken,
  parseStayToken,
} from './link-token-rules';

const STAY = 'Abc_def-1234567890123456789012';
const HEX = 'ab01'.repeat(16);

test.each([
  [isStayToken, 'a'.repeat(29), false],
  [isStayToken, 'a'.repeat(30), true],
  [isStayToken, 'a'.repeat(100), true],
  [isStayToken, 'a'.repeat(101), false],
  [isStayToken, `${'a'.repeat(30)}/`, false],
  [isStayToken, `${'a'.repeat(30)}\n`, false],
  [isStayToken, 12, false],
  [isOrderQrToken, HEX, true],
  [isOrderQrToken, HEX.toUpperCase(), false],
  [isQuoteToken, HEX.toUpperCase(), true],
  [isQuoteToken, HEX.slice(1), false],
  [isQuoteToken, undefined, false],
])('%p of %p: %p', (check, value, passes) => {
  expect(check(value)).toBe(passes);
});

test.each([
  [` ${STAY} `, STAY],
  [`https://talvor.example/stay/${STAY}/?from=sms`, STAY],
  [`zizavazuraza:///stay/${STAY}`, STAY],
  [`zizavazuraza://stay/${STAY}#top`, STAY],
  [`Your stay at The Haveli: https://talvor.example/stay/${STAY}\nOnly for you.`, STAY],
  [`HTTPS://talvor.example/stay/${STAY}`, null],
  [`http://talvor.example/stay/${STAY}`, null],
  [`other://stay/${STAY}`, null],
  [`https://talvor.example/stay/${STAY}/more`, null],
  [`https://talvor.example/stay/${STAY.slice(0, 20)}`, null],
  ['', null],
  [undefined, null],
])('the stay token in %p', (pasted, token) => {
  expect(parseStayToken(pasted)).toBe(token);
});

test.each([
  [HEX.toUpperCase(), HEX],
  [`https://talvor.example/quote/${HEX.toUpperCase()}#price`, HEX],
  [`zizavazuraza://quote/${HEX}`, HEX],
  [`Your quotation Q-12: https://talvor.example/quote/${HEX}`, HEX],
  [`https://talvor.example/quote/${HEX.slice(1)}`, null],
  [`https://talvor.example/stay/${HEX}`, null],
])('the quotation token in %p', (pasted, token) => {
  expect(parseQuoteToken(pasted)).toBe(token);
});
