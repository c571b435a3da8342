import { isValidBookingMobile } from './patterns';

test.each([
  ['9876543210', true],
  ['09876543210', true],
  ['919876543210', true],
  [' +91 (98765) 432-10 ', true],
  ['+1 212 555 0100', true],
  ['+442079460000', true],
  ['+123456789012345', true],
  ['5876543210', false],
  ['+91 58765 43210', false],
  ['05876543210', false],
  ['12125550100', false],
  ['442079460000', false],
  ['+0012125550100', false],
  ['987654321', false],
  ['+1234567890123456', false],
  ['98765+43210', false],
  ['98765/43210', false],
  ['9876543210x', false],
  ['', false],
  [undefined, false],
])('the mobile number %j is accepted: %j', (value, accepted) => {
  expect(isValidBookingMobile(value)).toBe(accepted);
});
