import { configure } from '@testing-library/react-native';
import { Alert } from 'react-native';
import type { showAlert } from '@/core/device/alert';

// However busy the machine: what a test waits for comes, or the test fails.
configure({ asyncUtilTimeout: 15_000 });

// React asks for the time again and again, and the preset's mock would remember each call.
performance.now = Date.now;

// Screens get the facilities that a browser has where a phone's own can't load in a test.
jest.mock('@/core/device/notifications', () => jest.requireActual('@/core/device/notifications.web'));
jest.mock('@/core/device/date-picker', () => jest.requireActual('@/core/device/date-picker.web'));
jest.mock('@/core/device/payment-gateway', () => ({
  setCheckoutCallbacks: jest.fn(),
  removeCheckoutCallbacks: jest.fn(),
  startWebCheckout: jest.fn(),
}));

// A test answers the alerts that it is about, and no other waits for the rest.
const openAtOnce: typeof showAlert = (title, message, buttons) => Alert.alert(title, message, buttons);
jest.mock('@/core/device/alert', () => ({ showAlert: openAtOnce }));

// On a phone, native code reads files.
globalThis.FileReader = class {
  result = '';
  onload = () => {};

  async readAsDataURL(file: Blob) {
    const bytes = Buffer.from(await file.arrayBuffer());
    this.result = `data:application/octet-stream;base64,${bytes.toString('base64')}`;
    this.onload();
  }
} as unknown as typeof FileReader;
