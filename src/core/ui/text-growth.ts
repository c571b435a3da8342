import { createContext, use } from 'react';

/** How far the phone's text size may enlarge the labels of buttons and pills in a place that can't grow. */
export const TextGrowth = createContext<number | undefined>(undefined);

export const useTextGrowth = () => use(TextGrowth);
