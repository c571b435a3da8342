import { focusManager } from '@tanstack/react-query';
import { Alert, type AlertButton } from 'react-native';

const { showAlert } = jest.requireActual<typeof import('./alert')>('./alert');

// The phone: it has room for one alert, drops those that come while another app is in front, and tells nobody.
let onScreen: { title: string; buttons: AlertButton[] } | null;
let inFront = true;

jest.spyOn(Alert, 'alert').mockImplementation((title, _message, buttons = []) => {
  if (inFront) onScreen = { title, buttons };
});

function press(text: string) {
  const pressed = onScreen?.buttons.find((button) => button.text === text);
  onScreen = null;
  pressed?.onPress?.();
}

function goTo(place: 'this app' | 'another app') {
  inFront = place === 'this app';
  focusManager.setFocused(inFront);
}

beforeEach(() => {
  onScreen = null;
  goTo('this app');
});

it('shows one alert after the other, until each is answered', () => {
  const answers: string[] = [];
  const question = (title: string) =>
    showAlert(title, '', [
      { text: 'No', style: 'cancel', onPress: () => answers.push(`${title} no`) },
      { text: 'Yes', onPress: () => answers.push(`${title} yes`) },
    ]);

  showAlert('Booking created');
  question('Release?');
  expect(onScreen?.title).toBe('Booking created');
  press('OK');
  const pressedTwice = onScreen;
  question('Delete?');
  press('Yes');
  onScreen = pressedTwice;
  press('Yes');
  goTo('another app');
  goTo('this app');
  press('No');
  expect(answers).toEqual(['Release? yes', 'Delete? no']);
  expect(onScreen).toBeNull();
});

it('loses no alert while the app is away, also one that the phone dropped or closed with the window', () => {
  const onDone = jest.fn();

  goTo('another app');
  showAlert('Booking created', '', [{ text: 'Done', onPress: onDone }]);
  goTo('this app');
  expect(onScreen?.title).toBe('Booking created');

  goTo('another app');
  onScreen = null;
  goTo('this app');
  press('Done');
  expect(onDone).toHaveBeenCalledTimes(1);

  // Already in the background, which the script hasn't heard yet.
  inFront = false;
  showAlert('Payment received');
  expect(onScreen).toBeNull();
  goTo('another app');
  goTo('this app');
  expect(onScreen).toMatchObject({ title: 'Payment received' });
});
