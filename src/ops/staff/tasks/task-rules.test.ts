import type { OpsTask } from '../../core/records/task';
import { boardBadges, ownBadges, taskTitle } from './task-rules';

const task: OpsTask = { id: 't1', title: 'Extra towels', status: 'open', priority: 'normal' };

test('the board says what is urgent, who asked and who does it', () => {
  const texts = (part: Partial<OpsTask>) =>
    boardBadges({ ...task, ...part }, 'me').map((line) => line.map(({ text }) => text).join(' '));
  expect(texts({})).toEqual(['Open —', 'Unassigned']);
  expect(texts({ type: 'other', priority: 'low', assignedToUserId: 'ravi', assignedToName: '' })).toEqual([
    'Open Other Low',
    'Assigned to staff',
  ]);
  expect(texts({ type: 'guest_request', source: 'guest', assignedToUserId: 'me' })).toEqual([
    'Open Guest request',
    'Assigned to you',
  ]);
});

test('the own tasks show when they are due or were done', () => {
  const dated = { ...task, dueAt: '2026-12-25T10:00:00Z', completedAt: '2026-12-25T09:00:00Z' };
  const moment = (isDone: boolean) => ownBadges(dated, isDone)[0]?.at(-1);
  expect(moment(false)).toEqual({ text: expect.stringMatching(/^Due 25 Dec/), tone: 'neutral' });
  expect(moment(true)).toEqual({ text: expect.stringMatching(/^Done 25 Dec/), tone: 'success' });
  expect(taskTitle({ ...task, roomNumber: '104' })).toBe('Room 104 · Extra towels');
});
