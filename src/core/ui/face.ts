import { StyleSheet } from 'react-native';

/**
 * A control that looks small and is as easy to hit as any other: 48 points can be touched, of which 40 are drawn and take
 * up room. Stretched beside a field, it is drawn as tall as the field. Lines of them need 8 points between them.
 */
export const faceStyles = StyleSheet.create({
  frame: { minHeight: 48, marginVertical: -4, justifyContent: 'center', paddingVertical: 10 },
  /** Lies behind the frame's text. */
  face: { position: 'absolute', top: 4, right: 0, bottom: 4, left: 0, borderWidth: 1 },
});
