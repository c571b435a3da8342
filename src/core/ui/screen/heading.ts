/** A browser tells headings by their level, 1 for the screen's title; a phone knows only one kind. */
export const heading = (level: 1 | 2 | 3) => ({ role: 'heading', 'aria-level': level }) as const;
