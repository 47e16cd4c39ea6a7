import { memoryDisk } from './memoryDisk';

export type { Disk } from './memoryDisk';

export const disk = memoryDisk();
