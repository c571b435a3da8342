import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { lateAnswer } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { alert, answer, press, ready, type } from '@/core/testing/user';
import { addDays } from '../../../../platform/dates';
import { businessDate } from '../../../../platform/hotels/business-day';
import { roomUnitRecords } from '../../../../platform/hotels/room-units';
import { sampleId } from '../../../../platform/sample-id';

const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;
const unitId = (number: number) => sampleId('room unit', number);

test('housekeeping: a room that was not saved is named until it is, whatever others do', async () => {
  const { platform } = await renderApp('/(ops)/housekeeping', { as: 'housekeeper' });
  await seen('Room 104');
  // Where cards have just moved, a press waits: it could hit another room.
  const markClean = (number: number) => press(`Mark clean, room ${number}`);
  const statusOf = (number: number) =>
    roomUnitRecords(platform.world).units.find(({ id }) => id === unitId(number))?.housekeepingStatus;

  platform.fault({ method: 'PUT', path: `${HAVELI}/rooms/${unitId(104)}/*`, status: 500 });
  await markClean(104);
  await markClean(110);
  await seen(/Saved · Room 110: Clean/);
  await seen('Room 104: Something went wrong on our side.');
  expect([statusOf(104), statusOf(110)]).toEqual(['dirty', 'clean']);

  platform.fault({ method: 'PUT', lose: 'reply' });
  await markClean(104);
  await seen(/Saved · Room 104: Clean/);
  await waitFor(() => expect(screen.queryByText(/^Room 104: /)).not.toBeOnTheScreen());
  expect(statusOf(104)).toBe('clean');

  // Its guest leaves while the supervisor looks at the board.
  await ready('Mark inspected, room 110');
  const room = roomUnitRecords(platform.world).units.find(({ id }) => id === unitId(110));
  if (room) room.housekeepingStatus = 'dirty';
  await press('Mark inspected, room 110');
  await seen('Room 110: Not marked: the room is dirty now.');
  expect(statusOf(110)).toBe('dirty');
});

test('rooms setup: lost replies neither repeat a block nor hold a room back', async () => {
  const { platform } = await renderApp('/(ops)/properties', { as: 'manager' });
  await seen('Rathore Haveli');
  await press('Open Rathore Haveli');
  await seen('Rooms setup');
  await press(/^Rooms setup/);
  await seen('Courtyard Room · 16 numbered / 16 sold');
  const { units, blocks } = roomUnitRecords(platform.world);
  const businessDay = businessDate(platform.world, sampleId('hotel', 2));
  const saved = () =>
    waitFor(() => expect(screen.queryByRole('button', { name: 'Save' })).not.toBeOnTheScreen());
  const room = units.find(({ id }) => id === unitId(102));

  // Both requests are carried out, and only the second answer is lost.
  await press('Edit room 102');
  await ready('Save');
  fireEvent(screen.getByLabelText('Out of service'), 'valueChange', true);
  platform.fault({ method: 'PUT', path: `${HAVELI}/rooms/*/service-status`, lose: 'reply' });
  await press('Save');
  await saved();
  expect(room?.outOfService).toBe(true);
  await press('Edit room 102');
  await ready('Save');
  fireEvent(screen.getByLabelText('Out of service'), 'valueChange', false);
  // A colleague writes something down meanwhile.
  if (room) room.notes = 'Shower drips';
  await press('Save');
  await saved();
  expect(room).toMatchObject({ outOfService: false, notes: 'Shower drips' });

  await press('Take room 102 out of order');
  await ready('Take out of order');
  fireEvent.changeText(screen.getByLabelText('Until (exclusive)'), '2025-02-31');
  await press('Take out of order');
  await seen('Enter dates as YYYY-MM-DD.');
  fireEvent.changeText(screen.getByLabelText('Until (exclusive)'), addDays(businessDay, 2));
  fireEvent.changeText(screen.getByLabelText('Reason'), 'Broken window');
  platform.fault({ method: 'POST', path: `${HAVELI}/rooms/*/blocks`, lose: 'reply' });
  await press('Take out of order');
  await seen(/: Broken window$/);
  expect(alert).toHaveBeenLastCalledWith('Room 102 is out of order', expect.anything(), undefined);
  expect(blocks.filter(({ roomUnitId }) => roomUnitId === unitId(102))).toHaveLength(1);

  await press('Release room 102');
  await answer('Put room 102 back in service?', 'Release');
  await waitFor(() => expect(screen.queryByText(/: Broken window$/)).not.toBeOnTheScreen());
});

test('room rack: an answer for rooms that are no longer chosen leads nowhere', async () => {
  const { platform } = await renderApp('/(ops)/rack', { as: 'staff' });
  const today = businessDate(platform.world, sampleId('hotel', 2));
  const night = (room: number, days: number) => `Room ${room} available ${addDays(today, days)}, tap to book`;
  const QUOTE = { method: 'POST', path: `${HAVELI}/front-desk/reservations/quote` };
  await press(night(102, 0));
  await press(night(102, 1));
  await seen(/ · 2 nights · tap a later night/);
  const quote = lateAnswer(platform, QUOTE);
  await press('Book');
  await press('+ Add room');
  await press(night(107, 0));
  await seen('Rooms 102, 107 · Courtyard Room');
  await quote.comes();
  expect(screen.queryByText('Book from the rack')).toBeNull();

  platform.fault({ ...QUOTE, status: 409, message: 'Room 107 is taken.' });
  await press('Book');
  await waitFor(() =>
    expect(alert).toHaveBeenLastCalledWith('Not available', 'Room 107 is taken.', undefined),
  );
  expect(screen.queryByText('Book from the rack')).toBeNull();

  // No network says nothing about the rooms.
  platform.fault({ ...QUOTE, lose: 'request' });
  await press('Book');
  await seen('Book from the rack');

  // Whoever has booked them comes back to a rack where nothing went wrong.
  await type('First name *', 'Asha');
  await type('Phone *', '98765 11111');
  await press(/^Record booking/);
  await press('Back to the room rack');
  await seen(/^Tap a green night to book that room/);
});
