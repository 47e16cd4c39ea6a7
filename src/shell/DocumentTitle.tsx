/** Only a browser names its tabs, and by them its history and its bookmarks. */
export const DocumentTitle = () => null;
