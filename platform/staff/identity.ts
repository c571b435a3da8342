/*
 * Stores each member's Aadhaar number and pictures in a map by member ID, separate from the member
 * records. Reads fall back to an empty identity, and saves merge into what is there, so callers
 * send just the parts that change. The rest draws sample pictures as SVG for the starting data.
 */
import type { StaffDocumentKind } from '../../src/ops/core/service/closed-values';
import { sampleId } from '../sample-id';
import { records, type World } from '../world';

/** Proof of who a member is. Kept apart from the member, since few may see it. */
interface Identity extends Partial<Record<StaffDocumentKind, Blob>> {
  aadhaarNumber?: string;
}

/**
 * The sample builder uses drawing, portrait and card, constants declared further down, so it must
 * not run until the module has loaded.
 */
const identityRecords = records(sampleIdentities);

export function identityOf(world: World, memberId: string): Identity {
  return identityRecords(world).get(memberId) ?? {};
}

export function saveIdentity(world: World, memberId: string, changes: Identity): void {
  // Later keys win, and a key sent as undefined overwrites the old value. That is how a picture is
  // removed while the number stays.
  identityRecords(world).set(memberId, { ...identityOf(world, memberId), ...changes });
}

/**
 * A number ending in 3741 shows as "XXXX XXXX 3741"; a missing one gives null.
 */
export const maskedAadhaar = ({ aadhaarNumber }: Identity) =>
  aadhaarNumber ? `XXXX XXXX ${aadhaarNumber.slice(-4)}` : null;

/** Everybody's number but the two newest people's; Sunita's photo and card, and Deepak's photo. */
function sampleIdentities(): Map<string, Identity> {
  const NUMBERS = 13;
  // Indexes 0 to 12 give 284615903741 up to 787748377097, all of 12 digits with a first digit from
  // 2 to 9, as the member routes demand. A larger count or step could break that.
  const identities = new Map<string, Identity>(
    Array.from({ length: NUMBERS }, (_, index) => [
      sampleId('member', index + 1),
      { aadhaarNumber: String(284_615_903_741 + index * 41_927_706_113) },
    ]),
  );
  const [sunita, deepak] = [sampleId('member', 4), sampleId('member', 8)];
  // Spreading the old entry first keeps the number that was just generated.
  identities.set(sunita, {
    ...identities.get(sunita),
    photo: drawing(portrait('#7c2d43', '#f3d9c8', '#2b2024', true)),
    aadhaar: drawing(card('Sunita Meena')),
  });
  identities.set(deepak, {
    ...identities.get(deepak),
    photo: drawing(portrait('#28536b', '#e9edf0', '#1f1a17', false)),
  });
  return identities;
}

const drawing = (content: string) => new Blob([content], { type: 'image/svg+xml' });

/**
 * SVG paints in document order, so the long hair comes before shoulders and face in order to lie
 * behind them.
 */
const portrait = (shirt: string, wall: string, hair: string, hasLongHair: boolean) => `
<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 240 240" width="480" height="480">
  <rect width="240" height="240" fill="${wall}"/>
  ${hasLongHair ? `<path d="M72 104c0-40 20-62 48-62s48 22 48 62v56H72z" fill="${hair}"/>` : ''}
  <path d="M36 240c4-46 38-62 84-62s80 16 84 62z" fill="${shirt}"/>
  <path d="M104 146h32v36c-8 10-24 10-32 0z" fill="#b97f5c"/>
  <ellipse cx="120" cy="112" rx="36" ry="44" fill="#cc9470"/>
  <path d="M82 108c-2-44 16-58 38-58s40 14 38 58c-6-22-16-32-38-32s-32 10-38 32z" fill="${hair}"/>
  <circle cx="106" cy="112" r="3.5" fill="#2b2024"/><circle cx="134" cy="112" r="3.5" fill="#2b2024"/>
  <path d="M106 132c8 8 20 8 28 0" fill="none" stroke="#7a3f34" stroke-width="3.5" stroke-linecap="round"/>
</svg>`;

const card = (name: string) => `
<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 680 430" width="1020" height="645" font-family="sans-serif">
  <rect width="680" height="430" rx="24" fill="#fffdf7"/>
  <path d="M0 24A24 24 0 0 1 24 0h632a24 24 0 0 1 24 24v56H0z" fill="#f0a04b"/>
  <rect y="368" width="680" height="12" fill="#3f8f5b"/>
  <text x="340" y="54" font-size="30" text-anchor="middle" fill="#fff">Sample identity card</text>
  <rect x="40" y="120" width="150" height="190" rx="8" fill="#e6dccb"/>
  <circle cx="115" cy="190" r="36" fill="#b98b70"/>
  <path d="M55 310c4-56 26-70 60-70s56 14 60 70z" fill="#7c2d43"/>
  <text x="230" y="160" font-size="30" fill="#333">${name}</text>
  <text x="230" y="206" font-size="24" fill="#666">Female</text>
  <text x="230" y="290" font-size="38" letter-spacing="3" fill="#222">XXXX XXXX XXXX</text>
</svg>`;
