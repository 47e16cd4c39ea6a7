import { createMemoryDisk } from './memoryDisk';

export type { Disk } from './memoryDisk';

export const disk = createMemoryDisk();
