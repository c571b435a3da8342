import { refused, type BuildResult } from '@/core/domain/build-result';
import { wholeNumber } from '@/core/format/number-text';
import type { ModifierGroupInput } from '../../core/records/menu';
import { parseAmount } from '../money/settlement-rules';

export const MAX_GROUPS = 10;
export const MAX_OPTIONS = 30;

/** A group of a dish's options as typed. Groups and options have an id once they are stored. */
export interface OptionGroupRow {
  id?: string;
  name: string;
  minSelect: string;
  maxSelect: string;
  options: { id?: string; name: string; price: string }[];
}

export function newGroup(): OptionGroupRow {
  return { name: '', minSelect: '0', maxSelect: '1', options: [{ name: '', price: '0' }] };
}

function buildOptions(row: OptionGroupRow, title: string): BuildResult<ModifierGroupInput['options']> {
  const options: ModifierGroupInput['options'] = [];
  for (const option of row.options) {
    const name = option.name.trim();
    if (!name) continue;
    if (name.length > 60) return refused(`"${title}": option names can be up to 60 characters.`);
    const price = parseAmount(option.price.trim() || '0', 100_000);
    if (price === null) return refused(`"${title}": extra prices must be 0-100000.`);
    options.push({ ...(option.id && { id: option.id }), name, price });
  }
  return options.length >= 1 && options.length <= MAX_OPTIONS
    ? { ok: true, value: options }
    : refused(`"${title}" needs 1-30 options.`);
}

function buildGroup(row: OptionGroupRow): BuildResult<ModifierGroupInput> {
  const name = row.name.trim();
  if (!name || name.length > 60) {
    return refused('Every option group needs a name (up to 60 characters).');
  }
  const options = buildOptions(row, name);
  if (!options.ok) return options;
  const count = options.value.length;
  const minSelect = wholeNumber(row.minSelect.trim() || '0', 0, 30);
  const maxSelect = wholeNumber(row.maxSelect.trim() || '1', 1, 30);
  if (minSelect === null || maxSelect === null || minSelect > maxSelect || maxSelect > count) {
    return refused(`"${name}": min must be ≤ max, and max ≤ the number of options (${count}).`);
  }
  return {
    ok: true,
    value: { ...(row.id && { id: row.id }), name, minSelect, maxSelect, options: options.value },
  };
}

export function buildGroups(rows: readonly OptionGroupRow[]): BuildResult<ModifierGroupInput[]> {
  if (rows.length > MAX_GROUPS) return refused('At most 10 option groups per item.');
  const groups: ModifierGroupInput[] = [];
  for (const row of rows) {
    const group = buildGroup(row);
    if (!group.ok) return group;
    groups.push(group.value);
  }
  return { ok: true, value: groups };
}
