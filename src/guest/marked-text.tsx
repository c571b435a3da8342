import { Platform, Text, type TextProps } from 'react-native';

interface MarkedTextProps extends TextProps {
  mark: string;
  children: string;
}

/** A text after a small sign that screen readers leave out: they would say "round pushpin" before every place. */
export function MarkedText({ mark, children, ...text }: MarkedTextProps) {
  // A phone reads a text as a whole, a browser its parts.
  const spoken = Platform.OS === 'web' ? undefined : children;
  return (
    <Text {...text} accessibilityLabel={spoken}>
      <Text aria-hidden>{mark} </Text>
      {children}
    </Text>
  );
}
