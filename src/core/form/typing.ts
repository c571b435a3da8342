let isTyping = false;

/** For whatever takes text from the keyboard: forms tell what was typed in it from what was chosen. */
export function asTyped<Value extends unknown[]>(change: (...value: Value) => void) {
  return (...value: Value) => {
    isTyping = true;
    try {
      change(...value);
    } finally {
      isTyping = false;
    }
  };
}

/** Whether the change that is being made comes from the keyboard. */
export const comesFromTyping = () => isTyping;
