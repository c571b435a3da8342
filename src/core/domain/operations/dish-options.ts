import { paiseOf } from '../amount';
import type { MenuItem, ModifierGroup, ModifierOption, OptionSelection } from './food';

/** A tap on an option. In a group of one pick it replaces the pick; in a full group it changes nothing. */
export function toggleOption(
  selection: OptionSelection,
  group: ModifierGroup,
  optionId: string,
): OptionSelection {
  const picked = selection[group.id] ?? [];
  const next = () => {
    if (picked.includes(optionId)) return picked.filter((id) => id !== optionId);
    if (group.maxSelect === 1) return [optionId];
    return picked.length < group.maxSelect ? [...picked, optionId] : picked;
  };
  return { ...selection, [group.id]: next() };
}

const pickRange = ({ minSelect, maxSelect }: ModifierGroup) => {
  if (!minSelect) return `up to ${maxSelect}`;
  return minSelect === maxSelect ? String(minSelect) : `${minSelect}-${maxSelect}`;
};

export function groupRule(group: ModifierGroup): string {
  return group.minSelect ? `pick ${pickRange(group)}` : pickRange(group);
}

/** Names the first group with too few or too many picks. */
export function modifierIssue(item: MenuItem, selection: OptionSelection): string | null {
  const wrong = item.modifierGroups?.find((group) => {
    const count = selection[group.id]?.length ?? 0;
    return count < group.minSelect || count > group.maxSelect;
  });
  return wrong ? `Choose ${pickRange(wrong)} from "${wrong.name}"` : null;
}

export function chosenIds(item: MenuItem, selection: OptionSelection): string[] {
  return (item.modifierGroups ?? []).flatMap((group) => selection[group.id] ?? []);
}

/** The dish's options with these ids, in the menu's order. */
export function chosenOptions(item: MenuItem, optionIds: readonly string[]): ModifierOption[] {
  return (item.modifierGroups ?? [])
    .flatMap((group) => group.options)
    .filter((option) => optionIds.includes(option.id));
}

/** What one unit with these options costs. */
export function unitPaise(item: MenuItem, optionIds: readonly string[]): number {
  return chosenOptions(item, optionIds).reduce(
    (sum, option) => sum + paiseOf(option.price),
    paiseOf(item.price),
  );
}
