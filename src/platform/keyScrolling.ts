/** Only browsers have keys whose scrolling needs help. */
export {};
