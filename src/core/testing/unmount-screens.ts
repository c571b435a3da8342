import { cleanupAsync } from '@testing-library/react-native/pure';

// As soon as a test has ended: the library's own hook first lets the screens go on for a moment, with nobody waiting.
afterEach(cleanupAsync);
