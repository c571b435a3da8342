// A zone with daylight saving and far from UTC, so that a date helper that mixes up calendars is caught.
process.env.TZ = 'America/New_York';

// Rules, services and storage (*.test.ts) run in plain Node; screens and components (*.test.tsx) run with
// React Native's preset. Both keep the phone's secure storage and its files in memory.
const shared = {
  roots: ['<rootDir>/src', '<rootDir>/platform'],
  moduleNameMapper: {
    '^(?:@/core/device|\\.\\./device|\\.)/secure-store$': '<rootDir>/src/core/testing/memory-secure-store.ts',
    '^@/core/device/drafts$': '<rootDir>/src/core/testing/memory-drafts.ts',
    '^@/(.*)$': '<rootDir>/src/$1',
  },
  setupFiles: ['<rootDir>/src/core/testing/env.ts'],
};

module.exports = {
  // The first test of a file also loads every screen that it opens.
  testTimeout: 90000,
  forceExit: true,
  projects: [
    {
      ...shared,
      displayName: 'rules',
      testEnvironment: 'node',
      testMatch: ['**/*.test.ts'],
      transform: { '\\.[jt]sx?$': 'babel-jest' },
      transformIgnorePatterns: ['/node_modules/(?!expo/virtual/)'],
    },
    {
      ...shared,
      displayName: 'screens',
      preset: 'jest-expo/android',
      testMatch: ['**/*.test.tsx'],
      setupFilesAfterEnv: [
        '<rootDir>/src/core/testing/unmount-screens.ts',
        '<rootDir>/src/core/testing/setup-screens.ts',
      ],
    },
  ],
};
