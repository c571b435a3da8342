process.env.EXPO_PUBLIC_PLATFORM_URL = 'http://platform.test';
