/** A phone's screen reader says by itself that another screen has come. */
export const ScreenAnnouncer = () => null;
