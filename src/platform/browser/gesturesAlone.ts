/** Gestures call plain functions in browsers: there is no second thread for them to run on. */
export const Reanimated = undefined;
export const Worklets = undefined;
