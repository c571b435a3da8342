import { CURRENCIES } from '@/core/format/currency';
import { Hint } from '@/core/ui/fields/hint';
import { NameChips } from '@/core/ui/fields/name-chips';
import { canConvert } from '../calendar-edit-rules';

const CHOICES = Object.values(CURRENCIES).map(({ code, flag, symbol }) => ({
  id: code,
  name: `${flag} ${code} (${symbol})`,
}));

/** The currency that a calendar's prices are shown and typed in. Without a rate there is nothing to choose. */
export function CurrencyChoice({ code, onChoose }: { code: string; onChoose: (code: string) => void }) {
  return (
    <>
      {canConvert(code) && (
        <NameChips label="Display Currency" of={CHOICES} chosenId={code} onChoose={onChoose} />
      )}
      <Hint>Display currency: {code}</Hint>
    </>
  );
}
