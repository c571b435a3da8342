export { LongListExample as default } from '@/core/ui/gallery/long-list';
