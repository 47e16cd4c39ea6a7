/*
 * Renders the package-update samples when `samplePages` is set, and otherwise redirects to the
 * root.
 */
import { Redirect } from 'expo-router';

import { samplePages } from '@/samples/samplePages';

export default function DevApkUpdateRoute() {
  return samplePages ? <samplePages.ApkUpdatePage /> : <Redirect href="/" />;
}
