process.env.EXPO_PUBLIC_PLATFORM_URL = 'http://platform.test';
// A zone with daylight saving and far from UTC, so that a date helper that mixes up calendars is caught.
process.env.TZ = 'America/New_York';
