export { leaveQuestion } from '@/core/form/leave-question';
