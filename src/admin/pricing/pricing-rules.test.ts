import { percentText } from '@/core/format/number-text';
import { exampleValue, inr, priceExample, toForm, toValues, validate } from './pricing-rules';

test.each([
  [0, 0, '₹5,000', null, '₹0'],
  [10, 0, '₹5,500', null, '₹500'],
  [10, 15, '₹5,882', '17.6', '₹0'],
  [20, 10, '₹6,000', null, '₹444'],
  [25, 20, '₹6,250', null, '₹0'],
  [100, 60, '₹12,500', '150.0', '₹0'],
])('a markup of %d%% and a margin of %d%% sell at %s', (markup, margin, price, idleMarkup, room) => {
  const example = priceExample(markup, margin);
  expect(example && [inr(example.price), example.idleMarkup, inr(example.room)]).toEqual([
    price,
    idleMarkup,
    room,
  ]);
});

test('no price leaves a margin of 100% or more', () => {
  expect(priceExample(10, 100)).toBeNull();
  expect(priceExample(10, 250)).toBeNull();
});

const REQUIRED = 'All platform values are required.';
const POSITIVE = 'Values must be 0 or more.';
test.each([
  ['100', '60', null, null],
  ['10', ' ', REQUIRED, null],
  ['150', '', 'Markup cannot exceed 100%.', 'Markup cannot exceed 100%.'],
  ['150', '70', 'Markup cannot exceed 100%.', 'Markup cannot exceed 100%.'],
  ['10', '60.5', 'Minimum margin cannot exceed 60%.', 'Minimum margin cannot exceed 60%.'],
  ['1.2.3', '5', POSITIVE, POSITIVE],
  ['5', '.', POSITIVE, POSITIVE],
])('%p and %p', (publicMarkupPercent, publicMinMarginPercent, forPlatform, forHotel) => {
  const form = { publicMarkupPercent, publicMinMarginPercent };
  expect([validate(form, false), validate(form, true)]).toEqual([forPlatform, forHotel]);
});

test('a comma is a point, and a blank field follows the platform', () => {
  expect(percentText('-7,5 %')).toBe('7.5');
  const form = { publicMarkupPercent: '07', publicMinMarginPercent: '' };
  expect(toValues(form)).toEqual({ publicMarkupPercent: 7, publicMinMarginPercent: null });
  expect(toForm({ publicMarkupPercent: 10.5, publicMinMarginPercent: null })).toEqual({
    publicMarkupPercent: '10.5',
    publicMinMarginPercent: '',
  });
  expect([exampleValue('', 12), exampleValue('.', 12), exampleValue('')]).toEqual([12, 0, 0]);
});
