import type { Hotel } from './hotel';

/** A part that is missing leaves its place empty. */
export const cityAndCountry = ({ city, country }: Hotel) => `${city}, ${country}`;
