import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert, type AlertButton } from 'react-native';

// What somebody does with the app in hand. Of several things with one name the last is meant: what a sheet shows stands
// behind what the screen shows.

type Name = string | RegExp;
type Role = 'button' | 'checkbox' | 'radio' | 'tab';

function lastOf<Found>(found: Found[]): Found {
  const last = found.at(-1);
  if (!last) throw new Error('Nothing was found');
  return last;
}

export const button = (name: Name, role: Role = 'button') => lastOf(screen.getAllByRole(role, { name }));

/** Waits until a button takes presses: one that has just changed rests for a moment. */
export const ready = (name: Name, role?: Role) => waitFor(() => expect(button(name, role)).toBeEnabled());

/** Presses a button once it takes presses. */
export async function press(name: Name, role?: Role) {
  await ready(name, role);
  await act(async () => void fireEvent.press(button(name, role)));
}

/** Types into a field once it takes text: it rests while what was typed before is being saved. */
export async function type(label: Name, text: string) {
  const field = () => lastOf(screen.getAllByLabelText(label));
  await waitFor(() => expect(field()).not.toHaveProp('editable', false));
  fireEvent.changeText(field(), text);
}

/** All alerts of the test, answered or not. */
export const alert = jest.spyOn(Alert, 'alert');

let unanswered: { title: string; message?: string; buttons?: AlertButton[] }[] = [];

beforeEach(() => {
  unanswered = [];
  alert.mockReset().mockImplementation((title, message, buttons) => {
    unanswered.push({ title, message, buttons });
  });
});

/** Waits for an alert, which stays open. */
const opened = (title: Name) =>
  waitFor(() => {
    const found = unanswered.findLast((one) =>
      typeof title === 'string' ? one.title === title : title.test(one.title),
    );
    if (found) return found;
    throw new Error(`No alert ${title}, but: ${unanswered.map((one) => one.title).join(', ')}`);
  });

/** The message of an alert that stays open. */
export const asked = async (title: Name) => (await opened(title)).message;

/** Presses a button of an alert and gives the alert's message. */
export async function answer(title: Name, choice = 'OK') {
  const shown = await opened(title);
  const pressed = shown.buttons?.find(({ text }) => text === choice);
  // An alert without buttons of its own has an "OK".
  if (!pressed && (shown.buttons || choice !== 'OK')) throw new Error(`${title} has no "${choice}"`);
  unanswered = unanswered.filter((one) => one !== shown);
  await act(async () => pressed?.onPress?.());
  return shown.message;
}
