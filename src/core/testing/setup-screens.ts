// Screens get the facilities that a browser has where a phone's own can't load in a test.
jest.mock('@/core/device/notifications', () => jest.requireActual('@/core/device/notifications.web'));
jest.mock('@/core/device/date-picker', () => jest.requireActual('@/core/device/date-picker.web'));
jest.mock('@/core/device/payment-gateway', () => ({
  setCheckoutCallbacks: jest.fn(),
  removeCheckoutCallbacks: jest.fn(),
  startWebCheckout: jest.fn(),
}));
