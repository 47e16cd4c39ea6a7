import type * as AllPages from '@/samples/allPages';

/** A release is built without the pages: the condition must stand here in full, and `require` behind it. */
export const samplePages: typeof AllPages | undefined =
  process.env.NODE_ENV === 'development' || process.env.EXPO_PUBLIC_DEV_SCREENS === '1'
    ? require('@/samples/allPages')
    : undefined;
