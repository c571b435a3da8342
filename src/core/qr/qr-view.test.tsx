import { render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { Path } from 'react-native-svg';
import { encodeQr } from './qr-code';
import { QrCode } from './qr-view';

const drawnBox = () => {
  const { width, padding } = StyleSheet.flatten(screen.getByRole('img', { name: 'QR code' }).props.style);
  return { width, padding };
};

/** The symbol as rows of "#" and ".", read back from the drawn rectangles. */
function drawnRows(size: number) {
  const rows = Array.from({ length: size }, () => Array.from({ length: size }, () => '.'));
  const path: string = screen.UNSAFE_getByType(Path).props.d;
  for (const [, x, y, length] of path.matchAll(/M(\d+) (\d+)h(\d+)v1h-\d+z/g)) {
    rows[Number(y)]?.fill('#', Number(x), Number(x) + Number(length));
  }
  return rows.map((row) => row.join(''));
}

test('draws the symbol in whole points per module, with its quiet zone inside the wanted width', () => {
  const link = 'https://stay.example/g/'.padEnd(62, 'x');
  render(<QrCode value={link} />);
  expect(drawnBox()).toEqual({ width: 205, padding: 20 });
  const { modules, size } = encodeQr(link);
  expect(drawnRows(size)).toEqual(modules.map((row) => row.map((dark) => (dark ? '#' : '.')).join('')));

  screen.rerender(<QrCode value="" />);
  expect(drawnBox()).toEqual({ width: 203, padding: 28 });
  screen.rerender(<QrCode value={'x'.repeat(2331)} />);
  expect(drawnBox()).toEqual({ width: 370, padding: 8 });
});

test('says so when the text is too long for a symbol', () => {
  render(<QrCode value={'x'.repeat(2332)} fallbackText="Use Share link instead." />);
  expect(screen.getByRole('alert')).toHaveTextContent('Use Share link instead.');
  expect(screen.queryByRole('img')).toBeNull();
});
