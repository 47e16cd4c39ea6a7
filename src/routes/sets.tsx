export { SetsLibraryScreen as default } from '@/sets/library/SetsLibraryScreen';
