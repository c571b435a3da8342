import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { BackHandler } from 'react-native';

let holds = 0;

/** Asked by whatever lets the user leave: the phone's back button, a header's arrow, the room around a sheet. */
export const mayLeave = () => holds === 0;

/** For whatever closes a sheet, panel or tab. */
export function closeIfFree(close: () => void): void {
  if (mayLeave()) close();
}

/** Keeps the user on the calling screen, and its sheet open, while something runs whose end they have to see. */
export function useStayWhile(isBusy: boolean): void {
  useFocusEffect(
    useCallback(() => {
      if (!isBusy) return;
      holds += 1;
      const subscription = BackHandler.addEventListener('hardwareBackPress', () => true);
      return () => {
        holds -= 1;
        subscription.remove();
      };
    }, [isBusy]),
  );
}
