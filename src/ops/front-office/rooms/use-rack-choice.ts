import { useState } from 'react';
import type { Rack } from '../../core/records/rack';
import { NO_CHOICE, recheckChoice, tapRackCell, tapRackTile, withTap } from './rack-selection-rules';

/** The rooms chosen on the rack. `rack` is missing until the shown window has been read. */
export function useRackChoice(rack: Rack | undefined, businessDate: string) {
  const [choice, setChoice] = useState(NO_CHOICE);
  const [checked, setChecked] = useState({ rack, businessDate });
  if (checked.rack !== rack || checked.businessDate !== businessDate) {
    setChecked({ rack, businessDate });
    if (rack) setChoice(recheckChoice(rack, choice, businessDate));
  }

  return {
    choice,
    clear: () => setChoice(NO_CHOICE),
    switchAdding: () => setChoice((now) => ({ ...now, isAdding: !now.isAdding, message: null })),
    // These two stay the same from tap to tap, so that a tap draws only the rows it changes.
    tapNight: (unitId: string, date: string) =>
      setChoice((now) => {
        if (!rack) return now;
        const mode = now.isAdding ? 'add' : 'range';
        return withTap(now, tapRackCell(rack, now.selection, unitId, date, businessDate, mode));
      }),
    tapTile: (unitId: string, date: string) =>
      setChoice((now) =>
        rack ? withTap(now, tapRackTile(rack, now.selection, unitId, date, businessDate)) : now,
      ),
  };
}
