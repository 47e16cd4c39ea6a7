export { requireOptionalNativeModule as nativeModule } from 'expo';
