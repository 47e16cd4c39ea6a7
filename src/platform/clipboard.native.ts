import { setStringAsync } from 'expo-clipboard';

export const copyText = async (text: string | Promise<string>): Promise<boolean> =>
  setStringAsync(await text).catch(() => false);
