/*
 * Hands the native rest notification module to its developer page, or redirects to the root when
 * there is none.
 */
import { Redirect } from 'expo-router';

import { restNotificationNative } from '@/engine/rest/restNotificationService';
import { DevRestNotification } from '@/more/settings/rest-notification/DevRestNotification';

export default function DevRestNotificationRoute() {
  // The early return also narrows the type, so the page below gets a module that is not null.
  if (!restNotificationNative) return <Redirect href="/" />;
  return <DevRestNotification native={restNotificationNative} />;
}
