import { requireOptionalNativeModule } from 'expo';

export function nativeModule<T>(name: string): T | null {
  return requireOptionalNativeModule<T>(name);
}
