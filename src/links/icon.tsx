import Svg, { Path } from 'react-native-svg';
import { THEME } from '@/core/ui/theme';

/** Lines on a field of 24 by 24. */
const ICONS = {
  home: 'M3 11.5 12 4l9 7.5M5.5 9.5V20h13V9.5M10 20v-5.5h4V20',
  restaurant: 'M7 3v18M3.8 3v4.5a3.2 3.2 0 0 0 6.4 0V3M17.5 21V3c-2.4 1.2-3.6 3.8-3.6 7.6v3.2h3.6',
  receipt:
    'M5 3v18l2.3-1.6L9.7 21l2.3-1.6 2.3 1.6 2.4-1.6L19 21V3l-2.3 1.6L14.3 3 12 4.6 9.7 3 7.3 4.6zM8.5 9.5h7M8.5 14h7',
  time: 'M12 3.5a8.5 8.5 0 1 0 0 17 8.5 8.5 0 1 0 0-17zM12 7.5V12l3 2',
  sparkles: 'M10 5l1.9 5.1L17 12l-5.1 1.9L10 19l-1.9-5.1L3 12l5.1-1.9zM18.5 3v4M16.5 5h4M18.5 17v4M16.5 19h4',
  water: 'M12 3.5c3.7 4.3 6.2 7.3 6.2 10.7a6.2 6.2 0 0 1-12.4 0C5.8 10.8 8.3 7.8 12 3.5z',
  basket: 'M3 10h18l-2 9.5H5zM7.5 10l3-6M16.5 10l-3-6M9.5 13.5v2.5M14.5 13.5v2.5',
  bed: 'M3 19v-6.5h18V19M3 16.5h18M5 12.5V6h14v6.5M8 12.5V10h8v2.5',
  construct:
    'M20.3 7.3a4.7 4.7 0 0 1-6.3 5.4l-6.7 6.7a2 2 0 0 1-2.8-2.8l6.7-6.7a4.7 4.7 0 0 1 5.4-6.3L14 6.2l.7 3 3 .7z',
  search: 'M10.5 4a6.5 6.5 0 1 0 0 13 6.5 6.5 0 1 0 0-13zM15.3 15.3 20.5 20.5',
  close: 'M6.5 6.5l11 11M17.5 6.5l-11 11',
  bell: 'M6 16.5V11a6 6 0 0 1 12 0v5.5l1.5 2h-15zM10 21h4',
  'chatbubble-ellipses': 'M4 4.5h16v12H10.5L6 20.5v-4H4zM8.5 10.5h.01M12 10.5h.01M15.5 10.5h.01',
};
export type IconName = keyof typeof ICONS;

interface IconProps {
  name: IconName;
  size?: number;
  color?: string;
}

/** Stands beside a text that says the same. */
export function Icon({ name, size = 24, color = THEME.colors.text }: IconProps) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" aria-hidden>
      <Path
        d={ICONS[name]}
        fill="none"
        stroke={color}
        strokeWidth={1.8}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}
