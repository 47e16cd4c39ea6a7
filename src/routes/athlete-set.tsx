export { IssueSetScreen as default } from '@/coach/assign/issuing/IssueSetScreen';
