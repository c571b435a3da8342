/*
 * Draws the sample dishes as SVG and gives each the path under which an app finds it. Small
 * helpers return pieces of markup that the drawings join into one string, and the order of joining
 * matters: what comes later covers what came before, so shadows and tables come first and garnish
 * last. Scattered shapes take their places from a seeded random source, which keeps a picture the
 * same on every run. A menu gets the path from dishPicture, and drawDishes pairs that same path
 * with the finished picture.
 */
import { draw, HEIGHT, mix, oval, path, randomFrom, rect, stroke, WIDTH } from '../hotels/pictures';
import { sampleId } from '../sample-id';

/** Dishes seen from above, drawn by code like the hotels. */
const [X, Y] = [WIDTH / 2, HEIGHT / 2];

/**
 * "more" goes into the tag as it is, so it has to be written as SVG attributes.
 */
const disc = (x: number, y: number, radius: number, fill: string, more = '') =>
  oval(x, y, radius, radius, fill, more);

/** So many shapes, spread at random but always alike over a round. */
function spread(
  count: number,
  [x, y, radius]: [number, number, number],
  shape: (x: number, y: number, random: number, index: number) => string,
): string {
  // The seed depends only on count and radius. Changing either one moves all the shapes, while
  // moving the centre keeps their arrangement.
  const random = randomFrom(count + radius);
  return draw(count, (index) => {
    // 2.4 radians is about 137.5 degrees, so that neighbours don't line up in rays; the random
    // part loosens the pattern.
    const angle = index * 2.4 + random() * 0.5;
    // The root keeps the density even, where a plain fraction would crowd the middle. Four shapes
    // in a radius of 100 lie about 35, 61, 79 and 94 from the centre. Only centres stay within the
    // radius; the shapes themselves can reach beyond it.
    const distance = radius * Math.sqrt((index + 0.5) / count);
    return shape(x + Math.cos(angle) * distance, y + Math.sin(angle) * distance, random(), index);
  });
}

/**
 * The shape must be drawn around 0,0: it is turned there first and then moved, so it spins about
 * its own middle and not about the picture's corner.
 */
const turned = (x: number, y: number, degrees: number, shape: string) =>
  `<g transform="translate(${x} ${y}) rotate(${degrees})">${shape}</g>`;

/**
 * Planks start every 134 but are 130 high, so the darker ground shows as a gap of 4 between them.
 */
function table(colour: string): string {
  const planks = draw(6, (index) =>
    rect(0, index * 134, WIDTH, 130, mix(colour, index % 2 ? '#ffffff' : '#000000', 0.05)),
  );
  return `${rect(0, 0, WIDTH, HEIGHT, mix(colour, '#000000', 0.2))}${planks}`;
}

/**
 * Each smaller disc leaves only the edge of the one below in sight. At a radius of 330, discs of
 * 313.5 and 306.9 make a dark ring 6.6 wide.
 */
function plate(radius = 330, colour = '#fbf8f1', x = X, y = Y): string {
  return `${disc(x + 10, y + 18, radius, '#000000', 'opacity="0.25"')}${disc(x, y, radius, colour)}
    ${disc(x, y, radius * 0.95, mix(colour, '#b9a88a', 0.25))}${disc(x, y, radius * 0.93, colour)}
    ${disc(x, y, radius * 0.74, mix(colour, '#b9a88a', 0.16))}${disc(x, y, radius * 0.73, mix(colour, '#ffffff', 0.4))}`;
}

/**
 * The food reaches to 0.84 of the radius, which is the room that toppings have: about 265 in a
 * bowl of 316.
 */
function bowl(x: number, y: number, radius: number, food: string, metal = '#c98d4b'): string {
  return `${disc(x + 8, y + 14, radius, '#000000', 'opacity="0.25"')}${disc(x, y, radius, metal)}
    ${disc(x, y, radius * 0.94, mix(metal, '#ffffff', 0.45))}${disc(x, y, radius * 0.86, mix(metal, '#000000', 0.3))}
    ${disc(x, y, radius * 0.84, food)}${disc(x - radius * 0.1, y - radius * 0.12, radius * 0.66, mix(food, '#ffffff', 0.1))}`;
}

const leaves = (count: number, area: [number, number, number], size = 13) =>
  spread(count, area, (x, y, random) =>
    turned(
      x,
      y,
      random * 360,
      `${oval(0, 0, size, size * 0.5, '#4d8b3b')}${oval(size, 4, size * 0.7, size * 0.4, '#6aa84f')}`,
    ),
  );

/**
 * A single open line, with its width tied to the size, so that a small swirl keeps its
 * proportions.
 */
const cream = (x: number, y: number, size: number) =>
  stroke(
    `M${x - size} ${y}C${x - size} ${y - size} ${x + size} ${y - size} ${x + size} ${y}C${x + size} ${y + size * 0.8} ${x - size * 0.5} ${y + size * 0.8} ${x - size * 0.4} ${y}C${x - size * 0.3} ${y - size * 0.4} ${x + size * 0.4} ${y - size * 0.4} ${x + size * 0.4} ${y}`,
    '#fff4de',
    size * 0.13,
    'opacity="0.9"',
  );

/**
 * Colours go round by index and not at random, so each gets the same share: 420 grains in four
 * colours make 105 of each. Half a turn is enough for an oval, which looks the same after 180
 * degrees.
 */
const rice = (count: number, area: [number, number, number], colours = ['#fffdf6', '#f6ecd2']) =>
  spread(count, area, (x, y, random, index) =>
    turned(x, y, random * 180, oval(0, 0, 15, 5, colours[index % colours.length] ?? '#ffffff')),
  );

/**
 * The dark patches are spread around 0,0 inside the turned group, so they move and turn with the
 * bread.
 */
const naan = (x: number, y: number, degrees: number, size: number) =>
  turned(
    x,
    y,
    degrees,
    `${path(`M0 ${-size}C${size * 0.9} ${-size * 0.8} ${size * 0.8} ${size * 0.6} 0 ${size}C${-size * 0.8} ${size * 0.6} ${-size * 0.9} ${-size * 0.8} 0 ${-size}Z`, '#e9c48a')}
    ${spread(14, [0, 0, size * 0.6], (at, to, random) => oval(at, to, size * 0.05 + random * size * 0.07, size * 0.05, '#a8693a', 'opacity="0.7"'))}
    ${oval(-size * 0.15, -size * 0.3, size * 0.22, size * 0.1, '#fff0c4', 'opacity="0.6"')}`,
  );

/**
 * A square repeats after a quarter turn, so 90 degrees cover every position. Shadow and shine
 * belong to the group and turn along.
 */
const cubes = (count: number, area: [number, number, number], size: number, colour: string) =>
  spread(count, area, (x, y, random) =>
    turned(
      x,
      y,
      random * 90,
      `${rect(-size / 2 + 4, -size / 2 + 6, size, size, '#000000', 'rx="7" opacity="0.2"')}${rect(-size / 2, -size / 2, size, size, colour, 'rx="7"')}
      ${rect(-size / 2 + 5, -size / 2 + 5, size * 0.5, size * 0.3, '#ffffff', 'rx="5" opacity="0.35"')}`,
    ),
  );

/** A drink from the side. */
function glass(drink: string, top: string): string {
  // Painted from back to front: the drink is narrower than the glass, 138 against 150 on either
  // side at their upper edges, and the topping reaches down to 292 to cover the drink's straight
  // edge at 250.
  return `${rect(0, 600, WIDTH, 200, '#8a5a3a')}${rect(0, 592, WIDTH, 14, '#a8754f')}${oval(X, 690, 190, 26, '#000000', 'opacity="0.25"')}
    ${path(`M${X - 150} 170H${X + 150}L${X + 112} 680Q${X} 706 ${X - 112} 680Z`, '#ffffff', 'opacity="0.45"')}
    ${path(`M${X - 138} 250H${X + 138}L${X + 104} 664Q${X} 686 ${X - 104} 664Z`, drink)}
    ${path(`M${X - 138} 250Q${X - 90} 196 ${X - 30} 226Q${X + 30} 180 ${X + 80} 222Q${X + 130} 216 ${X + 138} 250L${X + 134} 292H${X - 134}Z`, top)}
    ${path(`M${X - 112} 300L${X - 86} 640`, 'none', 'stroke="#ffffff" stroke-width="14" stroke-linecap="round" opacity="0.5"')}`;
}

/**
 * Each drawing is a function, so nothing is drawn until drawDishes asks for it. The order of the
 * keys counts too, since the paths are numbered by it.
 */
const DRAWINGS = {
  // The small bowls stand 52 degrees apart. As y grows downwards, -90 is the top and the angles
  // run clockwise to 118, which leaves the left side free for the breads. Number and String are
  // there because the pairs mix both types.
  thali: () => `${table('#7d4a35')}${plate(356, '#d5d8db')}${rice(190, [X, Y + 6, 96])}
    ${[
      ['#d9962f', -90],
      ['#8c3b22', -38],
      ['#e8c75a', 14],
      ['#5f7a35', 66],
      ['#f7f2e4', 118],
    ]
      .map(([food, degrees]) => {
        const angle = (Number(degrees) * Math.PI) / 180;
        return bowl(X + Math.cos(angle) * 232, Y + Math.sin(angle) * 232, 84, String(food), '#b9bdc2');
      })
      .join('')}
    ${naan(X - 220, Y + 10, 20, 96)}${naan(X - 176, Y - 124, 60, 84)}${leaves(7, [X, Y, 70])}`,
  // Cube centres stay within 190, and half a cube's diagonal adds 58, so the corners end at 248,
  // inside the bowl's food.
  paneer: () => `${table('#3f5a52')}${bowl(X, Y, 316, '#d8692a')}${cubes(13, [X, Y, 190], 82, '#fff1d4')}
    ${cream(X, Y, 120)}${leaves(9, [X + 10, Y - 10, 170], 17)}${naan(1090, 170, 30, 150)}`,
  dal: () => `${table('#6a4a3d')}${bowl(X, Y, 316, '#5a2f22', '#8d9299')}
    ${spread(70, [X, Y, 230], (x, y, random) => oval(x, y, 17, 12, mix('#3b1d17', '#8a4a35', random)))}
    ${cream(X, Y, 140)}${rect(X + 20, Y - 66, 70, 50, '#ffe08a', 'rx="12"')}${leaves(6, [X - 40, Y + 40, 130], 17)}`,
  // Grains reach at most 236 + 15 = 251, just inside the plate's inner round of 255.5.
  biryani: () => `${table('#4b3a58')}${plate(350, '#efe3cf')}
    ${rice(420, [X, Y, 236], ['#fffaf0', '#f4c95a', '#f7e6bd', '#e99a3a'])}
    ${spread(9, [X, Y, 165], (x, y, random) => turned(x, y, random * 180, `${oval(4, 8, 52, 34, '#000000', 'opacity="0.2"')}${oval(0, 0, 52, 34, '#7d3f22')}${oval(-10, -8, 26, 12, '#b06a3c')}`))}
    ${leaves(12, [X, Y, 200], 17)}`,
  naan: () => `${table('#8b5e3f')}${plate(340, '#f3eadb')}${naan(X - 90, Y - 10, -24, 215)}${naan(X + 70, Y + 10, 18, 220)}
    ${rect(X + 60, Y - 40, 66, 48, '#ffe9a3', 'rx="12"')}${leaves(8, [X + 50, Y + 30, 130])}`,
  // The pieces follow the slope of their skewer: from the first to the fifth they rise from 8
  // below the row's middle to 8 above it. Adding the row to the index gives each skewer other
  // tilts.
  tikka: () => `${table('#2f3a3f')}${plate(346, '#3c4247')}
    ${[-96, 0, 96]
      .map(
        (dy, row) =>
          `${stroke(`M${X - 290} ${Y + dy + 12}L${X + 290} ${Y + dy - 12}`, '#d8b98a', 9)}
        ${draw(5, (index) => turned(X - 176 + index * 88, Y + dy + 8 - index * 4, (index + row) * 13 - 20, `${rect(-37, -35, 74, 70, '#b9431f', 'rx="16"')}${rect(-28, -27, 46, 18, '#e2803a', 'rx="9"')}${oval(16, 18, 14, 6, '#3a1a12', 'opacity="0.7"')}`))}`,
      )
      .join('')}
    ${leaves(10, [X, Y, 220], 15)}${disc(X + 250, Y + 190, 66, '#e9f0c2')}${disc(X + 250, Y + 190, 54, '#6f9a3d')}`,
  // The bowl comes after the dumplings and hides those that would lie under it.
  dumplings: () => `${table('#7a5a43')}${plate(350)}
    ${spread(8, [X - 60, Y, 190], (x, y) => `${disc(x + 5, y + 10, 62, '#000000', 'opacity="0.2"')}${disc(x, y, 62, '#c98f4e')}${disc(x - 12, y - 14, 36, '#e3b374')}${stroke(`M${x - 30} ${y}L${x + 30} ${y}M${x} ${y - 30}L${x} ${y + 30}`, '#8a5526', 6, 'opacity="0.6"')}`)}
    ${bowl(X + 190, Y + 30, 120, '#dca13a')}${leaves(5, [X + 190, Y + 30, 60])}`,
  soup: () => `${table('#a3a89a')}${plate(346, '#ffffff')}${bowl(X, Y, 250, '#d9472b', '#f4f1ea')}${cream(X, Y, 110)}
    ${cubes(7, [X + 10, Y + 10, 120], 42, '#d9a55a')}${leaves(6, [X, Y, 90], 20)}`,
  pasta: () => `${table('#5c6b73')}${plate(350)}
    ${spread(46, [X, Y, 205], (x, y, random) => turned(x, y, random * 180, `${rect(-44, -13, 88, 26, '#e6a840', 'rx="10"')}${rect(-40, -10, 80, 8, '#ffd98a', 'rx="4"')}${oval(44, 0, 6, 11, '#8a4f1c')}`))}
    ${spread(20, [X, Y, 180], (x, y, random) => disc(x, y, 16 + random * 16, '#c9341f', 'opacity="0.85"'))}${leaves(8, [X, Y, 120], 24)}`,
  // Three cuts through the middle make six slices. They come last to run over the toppings, and at
  // 340 they end within the crust's 346.
  pizza:
    () => `${table('#6f5544')}${disc(X + 10, Y + 18, 346, '#000000', 'opacity="0.3"')}${disc(X, Y, 346, '#c98a45')}${disc(X, Y, 304, '#cf4a26')}${disc(X, Y, 290, '#f6d27a')}
    ${spread(16, [X, Y, 235], (x, y, random) => stroke(`M${x - 30} ${y}Q${x} ${y - 44} ${x + 30} ${y}`, random > 0.5 ? '#3f8a45' : '#c8322a', 15))}
    ${spread(12, [X + 14, Y + 8, 215], (x, y) => `${disc(x, y, 19, '#2f2a33')}${disc(x, y, 8, '#f6d27a')}`)}${leaves(9, [X, Y, 190], 20)}
    ${[0, 60, 120].map((degrees) => turned(X, Y, degrees, stroke('M-340 0H340', '#8a5a2c', 5, 'opacity="0.45"'))).join('')}`,
  // The zeros only satisfy the type, as every entry has three numbers. The sticks lie in rows of
  // four: index 5 is in column 1 of row 1, at X + 176 and Y + 100.
  sandwich: () => `${table('#8d9b8a')}${plate(350)}
    ${[
      [X - 130, Y - 70, -8],
      [X + 60, Y - 110, 14],
      [X - 60, Y + 110, -20],
    ]
      .map(([x = 0, y = 0, degrees = 0]) =>
        turned(
          x,
          y,
          degrees,
          `${path('M-120 80L0 -100L120 80Z', '#000000', 'opacity="0.2" transform="translate(6 10)"')}${path('M-120 80L0 -100L120 80Z', '#b9763a')}${path('M-98 68L0 -78L98 68Z', '#f1cf98')}
        ${path('M-120 80H120L112 100H-112Z', '#5f9a45')}${path('M-112 100H112L106 116H-106Z', '#d6452f')}${path('M-106 116H106L100 134H-100Z', '#e0a85f')}`,
        ),
      )
      .join('')}
    ${draw(12, (index) => turned(X + 150 + (index % 4) * 26, Y + 60 + Math.floor(index / 4) * 40, index * 37, rect(-52, -9, 104, 18, index % 2 ? '#f2c14e' : '#e3a935', 'rx="5"')))}`,
  jamun: () => `${table('#55324a')}${bowl(X, Y, 300, '#e2a24a', '#d9dce0')}
    ${[
      [X - 96, Y - 10],
      [X + 92, Y + 14],
    ]
      .map(
        ([x = 0, y = 0]) =>
          `${disc(x + 4, y + 10, 98, '#000000', 'opacity="0.2"')}${disc(x, y, 98, '#6e2f17')}${disc(x - 22, y - 28, 50, '#a3552c', 'opacity="0.8"')}${oval(x - 34, y - 44, 18, 10, '#ffffff', 'opacity="0.6"')}`,
      )
      .join('')}
    ${spread(14, [X, Y, 130], (x, y, random) => turned(x, y, random * 180, rect(-12, -4, 24, 8, '#7ea64b', 'rx="4"')))}`,
  // The handle is drawn before the cup, which covers its inner part; it ends at 304, still on the
  // saucer of 310.
  chai: () => `${table('#9c6b48')}${plate(310, '#f6efe2')}${disc(X + 230, Y, 74, '#c9653f')}${disc(X + 230, Y, 44, '#f0e7d8')}
    ${disc(X, Y, 212, '#c9653f')}${disc(X, Y, 194, '#fff5e6')}${disc(X, Y, 180, '#b97a45')}${disc(X - 24, Y - 26, 130, '#cc9059', 'opacity="0.7"')}
    ${spread(12, [X - 10, Y + 10, 140], (x, y, random) => disc(x, y, 5 + random * 8, '#e3b684'))}
    ${turned(X - 410, Y + 120, 30, `${rect(-70, -14, 140, 28, '#7a4522', 'rx="14"')}${rect(-62, -8, 124, 6, '#a86a3c', 'rx="3"')}`)}`,
  // The glass is seen from the side, so the round of nuts is pressed to a fifth of its height: one
  // that is 80 below the middle ends up only 16 below it.
  lassi:
    () => `${rect(0, 0, WIDTH, HEIGHT, '#e8b77d')}${disc(X, 380, 330, '#f3d0a0')}${glass('#fff8e8', '#fffdf6')}
    ${spread(10, [X, 232, 90], (x, y, random) => turned(x, 226 + (y - 232) * 0.2, random * 180, rect(-13, -5, 26, 9, random > 0.5 ? '#7ea64b' : '#e39a2d', 'rx="4"')))}`,
};
export type DishPicture = keyof typeof DRAWINGS;

const FOLDER = sampleId('dish pictures', 1);
/**
 * A drawing's place in this list becomes its number in the path. A new one at the end leaves the
 * other paths alone, while one in between shifts all that follow.
 */
const names = Object.keys(DRAWINGS) as DishPicture[];

/** Its path is one of an uploaded photo: the app takes no other when a dish is saved again. */
export const dishPicture = (name: DishPicture) =>
  `/uploads/menu/${FOLDER}/${sampleId('dish picture', names.indexOf(name) + 1)}.webp`;

export function drawDishes(): [path: string, picture: Blob][] {
  return names.map((name) => {
    // The namespace is needed because the SVG stands alone as an image and not inside a page.
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}">${DRAWINGS[name]()}</svg>`;
    // The blob's type tells that this is SVG; the ending of the path does not.
    return [dishPicture(name), new Blob([svg], { type: 'image/svg+xml' })];
  });
}
