import { failureLines, openTask } from './board-rules';

test('finished tasks don’t hide the open one behind them', () => {
  const tasks = (['done', 'verified', 'cancelled', 'in_progress', 'open'] as const).map((status) => ({
    status,
    title: status,
  }));
  expect(openTask({ tasks })?.title).toBe('in_progress');
  expect(openTask({ tasks: tasks.slice(0, 3) })).toBeUndefined();
});

test('failures name their rooms', () => {
  expect(
    failureLines([
      { number: '101', failure: 'No network.' },
      { number: '102', failure: 'Not allowed.' },
      { number: '104', failure: 'No network.' },
    ]),
  ).toEqual(['Rooms 101, 104: No network.', 'Room 102: Not allowed.']);
});
