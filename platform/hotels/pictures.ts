/**
 * Pictures drawn by code, so that hotels have something to show without a network or stock photos.
 * Only plain shapes and gradients: phones draw no SVG filters.
 */
export const WIDTH = 1200;
/**
 * Many shapes below have 1200, 800 or 620 written into their coordinates, so changing the two
 * constants alone would not resize the scenes.
 */
export const HEIGHT = 800;

/**
 * The colours of one time of day, shared by all shapes of a scene. `sky` and `water` run from top
 * to bottom, and `sunAt` is a point on the canvas. Colours that go through mix must be written as
 * # and six hex digits, since it reads them by position.
 */
interface Light {
  sky: [string, string, string];
  sun: string;
  sunAt: [number, number];
  haze: string;
  hill: string;
  leaf: string;
  wall: string;
  shade: string;
  roof: string;
  sand: string;
  water: [string, string];
  pane: string;
}

/**
 * The order counts: sky() treats the entry at index 3 as night, outdoor scenes choose among all
 * four by seed, and bedrooms choose among the first three only.
 */
const LIGHTS: [Light, Light, Light, Light] = [
  {
    sky: ['#3f8fc9', '#93c9e6', '#f3ead2'],
    sun: '#fffbe8',
    sunAt: [930, 170],
    haze: '#b9d4df',
    hill: '#4f8a78',
    leaf: '#2f6f4f',
    wall: '#fbf3e3',
    shade: '#dcc7a5',
    roof: '#b5573b',
    sand: '#f1dcb0',
    water: ['#7fc3d4', '#1f7c97'],
    pane: '#4f6f86',
  },
  {
    sky: ['#3b3f78', '#c96f7c', '#ffd08a'],
    sun: '#fff0c2',
    sunAt: [340, 400],
    haze: '#d99a8c',
    hill: '#5d4a72',
    leaf: '#2d3a4f',
    wall: '#f2c49a',
    shade: '#b9806f',
    roof: '#7d3f47',
    sand: '#d9a277',
    water: ['#f0b088', '#4a4478'],
    pane: '#ffe9a3',
  },
  {
    sky: ['#6fa8c7', '#f2c4b3', '#fff0d0'],
    sun: '#ffffff',
    sunAt: [820, 330],
    haze: '#e3c6c0',
    hill: '#6c8496',
    leaf: '#3f6b5f',
    wall: '#fff4e6',
    shade: '#e0bfa6',
    roof: '#c06a4a',
    sand: '#f0d5b4',
    water: ['#f5d3c0', '#5f97a8'],
    pane: '#6d7f93',
  },
  {
    sky: ['#101b3f', '#2c3f78', '#8a7fa8'],
    sun: '#fdf6dc',
    sunAt: [900, 150],
    haze: '#5a6496',
    hill: '#26315c',
    leaf: '#152238',
    wall: '#c9a98c',
    shade: '#7d6a78',
    roof: '#4f3548',
    sand: '#8f7f8c',
    water: ['#5d6596', '#141d40'],
    pane: '#ffd97a',
  },
];

type Random = () => number;

/**
 * A repeatable generator: the same seed gives the same numbers and therefore the same picture. All
 * shapes of a scene draw from one sequence, so adding, dropping or moving a single call to it
 * changes whatever is drawn from it afterwards.
 */
export function randomFrom(seed: number): Random {
  let state = (seed + 1) * 0x9e3779b1;
  return () => {
    state = Math.imul(state ^ (state >>> 15), 0x2c1b3c6d) + 0x6d2b79f5;
    // The unsigned shift turns a possibly negative 32-bit value into 0 to 4294967295, so the
    // quotient can be 0 but stays below 1.
    return ((state ^ (state >>> 13)) >>> 0) / 2 ** 32;
  };
}

function range(count: number): number[] {
  return Array.from({ length: count }, (_, index) => index);
}

/**
 * Calls `shape` in rising order of index, which keeps random shapes repeatable and lets later ones
 * cover earlier ones. A count of 0 gives an empty string.
 */
export function draw(count: number, shape: (index: number) => string): string {
  return range(count).map(shape).join('');
}

/**
 * Blends channel by channel: a share of 0 gives `from`, 1 gives `to`. Black to white at 0.2 is 255
 * * 0.2 = 51, hex 33, so #333333. Channels below 16 are padded to two digits, or the result would
 * be too short to be a colour or to be mixed again. Keep the share between 0 and 1.
 */
export function mix(from: string, to: string, share: number): string {
  const channel = (hex: string, at: number) => parseInt(hex.slice(at, at + 2), 16);
  const mixed = [1, 3, 5].map((at) =>
    Math.round(channel(from, at) + (channel(to, at) - channel(from, at)) * share)
      .toString(16)
      .padStart(2, '0'),
  );
  return `#${mixed.join('')}`;
}

/**
 * `more` goes into the tag as it stands, for attributes such as opacity. SVG paints in document
 * order, so whatever is joined later in a scene lies on top.
 */
export const path = (d: string, fill: string, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`;
export const rect = (x: number, y: number, w: number, h: number, fill: string, more = '') =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" fill="${fill}" ${more}/>`;
export const oval = (x: number, y: number, rx: number, ry: number, fill: string, more = '') =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}" ${more}/>`;
export const stroke = (d: string, colour: string, width: number, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" ${more}/>`;
/**
 * Spreads the colours evenly from top to bottom: three of them stop at 0, 0.5 and 1. It takes at
 * least two, since a single one would divide 0 by 0.
 */
const gradient = (id: string, ...colours: string[]) =>
  `<linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1">${colours
    .map((colour, index) => `<stop offset="${index / (colours.length - 1)}" stop-color="${colour}"/>`)
    .join('')}</linearGradient>`;

/**
 * Besides the sky this defines the gradients `sky`, `water` and `glow`. water() and the lanterns
 * of the desert refer to them by id, so a scene that uses those needs sky() in it as well.
 */
function sky(light: Light, random: Random): string {
  const [x, y] = light.sunAt;
  // Compares the object itself, not its colours: a copy of the night light would get clouds
  // instead of stars. Stars and clouds are both computed whatever the light, which uses up the
  // same 288 random numbers by day and by night.
  const night = light === LIGHTS[3];
  const stars = draw(70, () => {
    const size = 1 + random() * 1.8;
    return oval(random() * WIDTH, random() * 380, size, size, '#fff', `opacity="${0.3 + random() * 0.6}"`);
  });
  const clouds = draw(4, (index) => {
    const left = index * 310 + random() * 160;
    const top = 90 + random() * 190;
    return `<g opacity="0.45">${draw(4, (puff) =>
      oval(left + puff * 48, top - (puff % 3) * 9, 62 - puff * 6, 13 + (puff % 2) * 7, '#fff'),
    )}</g>`;
  });
  return `<defs>${gradient('sky', ...light.sky)}${gradient('water', ...light.water)}
    <radialGradient id="glow"><stop offset="0" stop-color="${light.sun}" stop-opacity="0.8"/>
    <stop offset="1" stop-color="${light.sun}" stop-opacity="0"/></radialGradient></defs>
    ${rect(0, 0, WIDTH, 620, 'url(#sky)')}${night ? stars : clouds}
    ${oval(x, y, 260, 260, 'url(#glow)')}${oval(x, y, 46, 46, light.sun)}`;
}

/**
 * Adds a long and a short wave, each shifted at random, to get an uneven crest. The factor in
 * brackets runs from 0 to 1, so the crest stays between `base - height` and `base`. 61 points at
 * 20 apart reach from 0 to 1200, the full width, and the shape is filled down to the bottom edge.
 */
function ridge(base: number, height: number, fill: string, random: Random): string {
  const [a, b] = [random() * 6, random() * 6];
  const crest = range(61).map((step) => {
    const x = step * 20;
    return `L${x} ${base - height * (0.5 + 0.35 * Math.sin(x / 190 + a) + 0.15 * Math.sin(x / 67 + b))}`;
  });
  return path(`M0 ${HEIGHT}${crest.join('')}L${WIDTH} ${HEIGHT}Z`, fill);
}

/**
 * Three ridges from far to near, each lower on the canvas, flatter and less hazy. With the default
 * base the first has its foot at 460, a height of 150 and the pure haze colour; the last has its
 * foot at 540, a height of 80 and 80% of the hill colour.
 */
function hills(light: Light, random: Random, base = 520): string {
  return draw(3, (index) =>
    ridge(base - 60 + index * 40, 150 - index * 35, mix(light.haze, light.hill, index * 0.4), random),
  );
}

/** Water from `top` down, with what stands at its edge mirrored in it. */
function water(light: Light, random: Random, top: number, mirrored = ''): string {
  // One random depth sets position, length and thickness together, so glints grow towards the
  // viewer. About half of them gather within 130 of the sun's x as its reflection; the others fall
  // anywhere across the width.
  const glints = draw(46, () => {
    const depth = random();
    const x = random() < 0.5 ? light.sunAt[0] + (random() - 0.5) * 260 : random() * WIDTH;
    const half = 12 + depth * 50;
    const y = top + 12 + depth * (HEIGHT - top);
    return stroke(`M${x - half} ${y}H${x + half}`, light.sun, 2 + depth * 3, 'opacity="0.35"');
  });
  // The transform maps y to 1.7 * top - 0.7 * y, which leaves the waterline where it is and
  // squeezes the reflection to 70%. With `top` at 560, a point at 460, 100 above the water, lands
  // at 630, 70 below it. Changing one factor means changing the other, or the reflection parts
  // from the shore.
  return `${rect(0, top, WIDTH, HEIGHT - top, 'url(#water)')}
    <g transform="translate(0 ${top * 1.7}) scale(1 -0.7)" opacity="0.28">${mirrored}</g>${glints}`;
}

/**
 * `x` is the middle and `base` the foot. The sides rise straight for 60% of the height, then two
 * curves lean in and meet in a point at the top.
 */
function arch(x: number, base: number, width: number, height: number, fill: string): string {
  const half = width / 2;
  const spring = base - height * 0.6;
  return path(
    `M${x - half} ${base}V${spring}Q${x - half} ${spring - height * 0.25} ${x} ${base - height}Q${x + half} ${spring - height * 0.25} ${x + half} ${spring}V${base}Z`,
    fill,
  );
}

/**
 * Two mirrored halves, the left one lit and the right one in shade; `sign` flips the curve. The
 * sides bulge beyond `width` before they close at 0.8 of it: a dome 150 wide is 120 tall, with the
 * golden tip above that.
 */
function dome(x: number, base: number, width: number, light: Light): string {
  const half = width / 2;
  const top = base - width * 0.8;
  const side = (sign: number) =>
    `M${x} ${base}H${x + sign * half}C${x + sign * half * 1.3} ${base - width * 0.42} ${x + sign * half * 0.4} ${base - width * 0.58} ${x} ${top}Z`;
  return `${path(side(-1), light.wall)}${path(side(1), light.shade)}
    ${stroke(`M${x} ${top + 3}v${-width * 0.22}`, '#d9a441', Math.max(2, width / 28))}
    ${oval(x, top - width * 0.1, width / 26, width / 26, '#d9a441')}`;
}

/** An open pavilion: a dome on slim pillars. */
function pavilion(x: number, base: number, width: number, light: Light): string {
  // Pillars are 1/9 of the width and start every 1/3.4 of it, so the fourth ends at about 0.99 and
  // the row fills the roof's span. The dome stands on a slab whose top is 6 above the pillars.
  const height = width * 0.7;
  return `${rect(x - width / 2, base - height, width, height, light.shade, 'opacity="0.45"')}
    ${draw(4, (index) => rect(x - width / 2 + index * (width / 3.4), base - height, width / 9, height, light.wall))}
    ${rect(x - width * 0.62, base - height - 6, width * 1.24, 8, light.shade)}${dome(x, base - height - 6, width * 0.9, light)}`;
}

/**
 * `x` is the left edge here, whereas arches, domes and pavilions take their middle. The ledge on
 * top ends 8 above `height`, so whatever stands on an arcade needs its base at `base - height -
 * 8`.
 */
function arcade(x: number, base: number, width: number, height: number, bays: number, light: Light): string {
  const bay = width / bays;
  return `${rect(x, base - height, width, height, light.wall)}${rect(x - 6, base - height - 8, width + 12, 10, light.shade)}
    ${draw(bays, (index) => arch(x + bay * (index + 0.5), base - height * 0.12, bay * 0.56, height * 0.7, light.pane))}`;
}

/**
 * Storeys are stacked by hand around x = 600. The ground floor is 100 high plus 8 for its ledge,
 * hence the pavilions at `base - 108`; the next ends at 208, the top one at 200 + 74 + 8 = 282,
 * where the great dome sits. Changing the height of a storey means moving everything above it.
 */
function palace(light: Light, random: Random): string {
  const base = 560;
  const building = `${arcade(390, base - 100, 420, 100, 9, light)}${arcade(500, base - 200, 200, 74, 5, light)}
    ${dome(600, base - 282, 150, light)}
    ${[525, 675].map((x) => pavilion(x, base - 282, 34, light)).join('')}
    ${[415, 470, 730, 785].map((x) => pavilion(x, base - 208, 42, light)).join('')}
    ${arcade(230, base, 740, 100, 15, light)}
    ${[200, 1000].map((x) => `${arcade(x - 42, base, 84, 160, 1, light)}${pavilion(x, base - 168, 62, light)}`).join('')}
    ${[285, 345, 855, 915].map((x) => pavilion(x, base - 108, 40, light)).join('')}`;
  return `${sky(light, random)}${hills(light, random)}${water(light, random, base, building)}${building}
    ${rect(130, base - 4, 940, 12, light.shade)}`;
}

/**
 * `lean` is how far the crown stands to the side of the foot. Nine fronds fan out over the upper
 * half circle, and the term with `index - 4` lets the outer ones droop. At a height of 500 the
 * reach is 180: the middle tip ends 81 above the crown, the outermost about 78 below it.
 */
function palm(x: number, base: number, height: number, lean: number, light: Light): string {
  const [topX, topY] = [x + lean, base - height];
  const reach = height * 0.36;
  const fronds = draw(9, (index) => {
    const angle = Math.PI * (1.12 + (index / 8) * 0.76) + (index % 2) * 0.08;
    const tipX = topX + Math.cos(angle) * reach * 1.15;
    const tipY = topY + Math.sin(angle) * reach * 0.45 + Math.abs(index - 4) * reach * 0.15;
    const midX = (topX + tipX) / 2;
    const midY = Math.min(topY, tipY) - reach * 0.22;
    return path(
      `M${topX} ${topY}Q${midX} ${midY} ${tipX} ${tipY}Q${midX} ${midY + reach * 0.27} ${topX} ${topY + 5}Z`,
      mix(light.leaf, '#7fae62', (index % 3) * 0.16),
    );
  });
  return `${stroke(`M${x} ${base}Q${x + lean * 0.2} ${base - height * 0.6} ${topX} ${topY}`, mix(light.leaf, '#8a6a4c', 0.6), height / 26)}${fronds}`;
}

function backwater(light: Light, random: Random): string {
  const bank = 500;
  // Built once and used twice, as the trees and as their reflection. Because the palms are random,
  // drawing them a second time would give a reflection that does not match.
  const grove = `${draw(16, (index) => palm(20 + index * 78 + random() * 30, bank + 6, 110 + random() * 110, (random() - 0.5) * 60, light))}
    ${path(`M0 ${bank - 16}Q300 ${bank - 34} 620 ${bank - 14}T1200 ${bank - 20}V${bank + 8}H0Z`, light.leaf)}`;
  const thatch = mix(light.roof, '#d8ab6a', 0.65);
  // The ribs follow the rounded roof: the tops of the outer ones are shifted by 15 towards the
  // middle, and the one at index 5 ends straight above its foot.
  const ribs = draw(11, (index) =>
    stroke(`M${405 + index * 42} 590q-14 -70 ${(5 - index) * 3} -118`, mix(thatch, '#4a2f20', 0.35), 3),
  );
  const boat = `${path('M370 594C376 500 440 468 520 466H740C826 468 880 500 890 594Z', thatch)}${ribs}
    ${path('M560 470C566 420 600 404 650 404C700 404 726 424 730 470Z', mix(thatch, '#ffffff', 0.15))}
    ${rect(392, 590, 486, 44, light.wall)}
    ${draw(7, (index) => rect(412 + index * 66, 540, 46, 50, light.pane, 'rx="20"'))}
    ${path('M190 560C240 624 300 634 380 632H880C960 632 1010 610 1050 548C1046 640 990 688 900 690H350C250 688 204 640 190 560Z', mix(light.leaf, '#3b2418', 0.75))}
    ${stroke('M236 620C300 655 350 652 420 652H860C940 652 980 640 1016 612', '#d9a441', 4)}`;
  return `${sky(light, random)}${hills(light, random, 500)}${water(light, random, bank, grove)}${grove}${boat}
    ${draw(8, (index) => stroke(`M${200 + index * 104} ${696 + (index % 3) * 12}h${70 + random() * 60}`, light.sun, 4, 'opacity="0.5"'))}
    ${palm(70, 830, 520, 90, light)}`;
}

/**
 * `x` and `base` mark the foot of the pole. The canopy is followed by a white stripe on top of it,
 * and a lounger on either side is the same line mirrored by `side`.
 */
function parasol(x: number, base: number, colour: string, light: Light): string {
  return `${stroke(`M${x} ${base}v-120`, '#8a6a4c', 7)}
    ${path(`M${x - 95} ${base - 104}Q${x} ${base - 190} ${x + 95} ${base - 104}Z`, colour)}
    ${path(`M${x - 34} ${base - 104}Q${x - 16} ${base - 168} ${x} ${base - 148}Q${x + 16} ${base - 168} ${x + 34} ${base - 104}Z`, '#fff', 'opacity="0.85"')}
    ${[-1, 1].map((side) => stroke(`M${x + side * 34} ${base + 6}h${side * 66}l${side * 34} -32`, light.wall, 13)).join('')}`;
}

/**
 * Painted from far to near. The sand repeats the outline of the white shape before it, 18 to 24
 * lower, so a strip of white stays visible as surf; the two outlines have to be moved together.
 */
function beach(light: Light, random: Random): string {
  return `${sky(light, random)}${ridge(470, 90, mix(light.haze, light.hill, 0.4), random)}${water(light, random, 450)}
    ${path('M0 620C260 560 520 660 800 610C960 580 1100 590 1200 560V800H0Z', '#fff', 'opacity="0.75"')}
    ${path('M0 638C260 582 520 680 800 630C960 600 1100 612 1200 584V800H0Z', light.sand)}
    ${path('M0 740C300 690 700 770 1200 700V800H0Z', mix(light.sand, light.shade, 0.5))}
    ${path('M640 440l46 -92v92ZM632 440v-70l-34 70Z', light.wall)}${path('M584 444h116l-18 18h-80Z', light.roof)}
    ${parasol(560, 720, '#d9644a', light)}${parasol(850, 690, '#1f8f8a', light)}
    ${palm(130, 760, 470, 120, light)}${palm(40, 790, 380, 40, light)}${palm(1120, 740, 430, -90, light)}`;
}

/**
 * Four tiers from the tip down, each starting 0.2 of the height below the last but 0.3 tall, so
 * they overlap. The lowest ends at 0.9 of the height, and the trunk fills the remaining tenth.
 */
function pine(x: number, base: number, height: number, light: Light): string {
  return `${rect(x - height / 40, base - height * 0.1, height / 20, height * 0.1, '#4a352a')}${draw(
    4,
    (tier) => {
      const top = base - height + tier * height * 0.2;
      const half = height * (0.1 + tier * 0.045);
      return path(
        `M${x} ${top}L${x + half} ${top + height * 0.3}H${x - half}Z`,
        mix(light.leaf, '#0f2a2a', 0.35 - tier * 0.1),
      );
    },
  )}`;
}

/** A house with a pitched roof and a veranda, in the hills. */
function lodge(x: number, base: number, width: number, light: Light): string {
  // `x` is the left edge, and all measures follow from the width. Of the seven openings the middle
  // one is the door: it starts at 0.28 of the wall and is 0.72 tall, which brings it exactly down
  // to the ground.
  const height = width * 0.3;
  const eave = base - height;
  return `${rect(x, eave, width, height, light.wall)}${rect(x + width * 0.6, eave, width * 0.4, height, light.shade, 'opacity="0.5"')}
    ${rect(x + width * 0.74, eave - width * 0.34, width * 0.06, width * 0.2, light.shade)}
    ${path(`M${x - width * 0.07} ${eave + 4}L${x + width * 0.12} ${eave - width * 0.22}H${x + width * 0.88}L${x + width * 1.07} ${eave + 4}Z`, light.roof)}
    ${path(`M${x + width * 0.36} ${eave + 4}L${x + width * 0.5} ${eave - width * 0.2}L${x + width * 0.64} ${eave + 4}Z`, light.wall)}
    ${draw(7, (index) => rect(x + width * (0.06 + index * 0.133), eave + height * 0.28, width * 0.075, height * (index === 3 ? 0.72 : 0.42), light.pane, 'rx="3"'))}
    ${rect(x - width * 0.04, base - height * 0.16, width * 0.46, height * 0.05, light.roof)}${rect(x + width * 0.57, base - height * 0.16, width * 0.47, height * 0.05, light.roof)}`;
}

function mountains(light: Light, random: Random): string {
  const rock = mix(light.haze, light.hill, 0.55);
  const peaks = draw(6, (index) => {
    const x = index * 240 - 20 + random() * 80;
    const top = 190 + random() * 110;
    const half = 230;
    // A point on the snow's edge, `drop` below the summit. Flanks widen by 230 over a fall of 260
    // to 370, at least 0.621 per unit, so 0.62 keeps the snow on the rock even on the steepest
    // peak. A higher summit or a narrower foot would need a smaller factor.
    const snow = (side: number, drop: number) => `L${x + side * drop * 0.62} ${top + drop}`;
    return `${path(`M${x} ${top}L${x + half} 560H${x - half}Z`, rock)}${path(`M${x} ${top}L${x + half} 560H${x + 30}L${x - 16} ${top + 120}Z`, mix(rock, light.hill, 0.5))}
      ${path(`M${x} ${top}${snow(1, 104)}L${x + 30} ${top + 74}L${x + 6} ${top + 118}L${x - 22} ${top + 78}${snow(-1, 112)}Z`, mix('#ffffff', light.haze, 0.15))}`;
  });
  const meadow = mix(light.leaf, '#9cbf72', 0.35);
  // The sandy path starts at x 580 to 628, under the lodge's door at about 584 to 614, so the
  // lodge and the path must be moved together. The large pines come last, as they stand in front.
  return `${sky(light, random)}${peaks}${ridge(560, 110, mix(light.hill, light.leaf, 0.4), random)}
    ${draw(26, (index) => pine(index * 48 + random() * 20, 590 + random() * 20, 90 + random() * 70, light))}
    ${path('M0 600Q600 520 1200 610V800H0Z', meadow)}${lodge(400, 650, 400, light)}
    ${path('M580 650C570 700 470 720 400 800H680C640 730 640 690 628 650Z', light.sand, 'opacity="0.8"')}
    ${[60, 170, 290, 930, 1040, 1150].map((x, index) => pine(x, 730 + (index % 3) * 26, 270 + (index % 2) * 70, light)).join('')}`;
}

function teaHills(light: Light, random: Random): string {
  // Each slope starts 74 lower than the one before and covers its lower part, including most of
  // its rows of tea. The crest swaps sides from slope to slope, and the green comes closer to the
  // leaf colour towards the viewer.
  const slopes = draw(4, (index) => {
    const top = 430 + index * 74;
    const crest = index % 2 ? 700 : 440;
    const green = mix(mix(light.haze, light.leaf, 0.45 + index * 0.16), '#8fc25a', 0.35);
    // `bend` pushes the middle of the curve down, so rows flatten the further they lie below the
    // crest. The ends lie 20 outside the canvas, which keeps the rounded line ends out of sight.
    const curve = (y: number, bend: number) => `M-20 ${y + 70}Q${crest} ${y - 90 + bend} 1220 ${y + 50}`;
    return `${path(`${curve(top, 0)}V800H-20Z`, green)}${draw(9, (row) =>
      stroke(curve(top + 16 + row * 20, row * 5), mix(green, light.leaf, 0.6), 5 + index, 'opacity="0.6"'),
    )}`;
  });
  return `${sky(light, random)}${hills(light, random, 470)}${slopes}${lodge(690, 560, 250, light)}
    ${[650, 980, 1020].map((x) => pine(x, 566, 150, light)).join('')}
    ${[150, 250].map((x) => `${stroke(`M${x} 690v-130`, '#5a4232', 8)}${oval(x, 530, 62, 56, light.leaf)}${oval(x - 18, 512, 36, 30, mix(light.leaf, '#9cc76a', 0.4))}`).join('')}`;
}

function desert(light: Light, random: Random): string {
  const stone = mix(light.wall, '#d99a4e', 0.5);
  const dark = mix(stone, light.roof, 0.45);
  // Nine towers, 72 apart and 70 wide at the foot. The middle one is the tallest, with its top at
  // 330, and each step outwards lowers it by 14, down to 386 at both ends.
  const fort = draw(9, (index) => {
    const x = 300 + index * 72;
    const top = 330 + Math.abs(index - 4) * 14;
    return `${path(`M${x} 520L${x + 8} ${top}H${x + 60}L${x + 70} 520Z`, stone)}${path(`M${x + 42} ${top}H${x + 60}L${x + 70} 520H${x + 46}Z`, dark, 'opacity="0.6"')}
      ${draw(4, (tooth) => rect(x + 8 + tooth * 14, top - 12, 9, 14, stone))}${arch(x + 28, top + 70, 14, 34, light.pane)}`;
  });
  // `size` is half the width, and the ridge stands at 1.25 times that: a tent of size 120 is 240
  // wide and 150 tall.
  const tent = (x: number, base: number, size: number) =>
    `${path(`M${x - size} ${base}L${x - size * 0.8} ${base - size * 0.7}L${x} ${base - size * 1.25}L${x + size * 0.8} ${base - size * 0.7}L${x + size} ${base}Z`, light.wall)}
    ${path(`M${x} ${base - size * 1.25}L${x + size * 0.8} ${base - size * 0.7}L${x + size} ${base}H${x + size * 0.3}Z`, light.shade)}
    ${path(`M${x - size * 0.24} ${base}Q${x - size * 0.2} ${base - size * 0.6} ${x} ${base - size * 0.8}Q${x + size * 0.2} ${base - size * 0.6} ${x + size * 0.24} ${base}Z`, light.pane)}
    ${stroke(`M${x - size * 0.8} ${base - size * 0.7}H${x + size * 0.8}`, light.roof, 6)}`;
  return `${sky(light, random)}${ridge(530, 60, mix(light.haze, light.sand, 0.4), random)}${pavilion(480, 330, 44, light)}${pavilion(700, 330, 44, light)}${rect(310, 390, 630, 180, mix(stone, dark, 0.4))}${fort}
    ${path('M0 540C200 480 420 470 620 530C840 590 980 500 1200 520V800H0Z', light.sand)}
    ${path('M620 530C840 590 980 500 1200 520V800H500C760 700 720 600 620 530Z', mix(light.sand, light.roof, 0.3))}
    ${path('M0 680C260 590 480 640 700 700C900 750 1060 690 1200 660V800H0Z', mix(light.sand, '#ffffff', 0.12))}
    ${tent(230, 690, 100)}${tent(960, 720, 120)}${tent(470, 690, 70)}
    ${[340, 580, 800].map((x) => `${oval(x, 720, 46, 46, 'url(#glow)')}${rect(x - 7, 708, 14, 22, '#ffcf6b', 'rx="4"')}`).join('')}`;
}

function city(light: Light, random: Random): string {
  const block = (x: number, width: number, height: number, fill: string, lit: number) => {
    // Windows are numbered row by row. A block 76 wide and 200 high has 3 columns and 6 rows, so
    // index 7 is the second window of the third row. Each takes one random number, lit or not, so
    // a taller block shifts the numbers of all blocks after it. Anything narrower than 22 gets no
    // windows.
    const columns = Math.floor(width / 22);
    const windows = draw(columns * Math.floor(height / 30), (index) =>
      random() < lit
        ? rect(
            x + 8 + (index % columns) * 22,
            626 - height + Math.floor(index / columns) * 30,
            11,
            16,
            light.pane,
            'opacity="0.7"',
          )
        : '',
    );
    return `${rect(x, 610 - height, width, height, fill)}${windows}`;
  };
  // Blocks are 76 wide at a distance of 84, which leaves gaps of 8 for the sky. Heights run from
  // 130 to just under 340.
  const skyline = draw(15, (index) =>
    block(index * 84 - 10, 76, 130 + random() * 210, mix(light.haze, light.hill, 0.35 + random() * 0.3), 0.5),
  );
  const front = `${rect(440, 190, 320, 430, light.wall)}${rect(680, 190, 80, 430, light.shade)}
    ${draw(40, (index) => rect(462 + (index % 5) * 58, 232 + Math.floor(index / 5) * 40, 40, 24, light.pane, 'rx="2"'))}
    ${rect(424, 176, 352, 18, light.roof)}${rect(540, 130, 120, 46, light.wall)}${rect(350, 540, 500, 80, light.wall)}${rect(338, 528, 524, 16, light.roof)}
    ${draw(9, (index) => arch(382 + index * 54, 620, 34, 62, light.pane))}`;
  // The palms lean by -12, 0 or 12 depending on the remainder of their x by 3, so moving one
  // sideways can also change its lean.
  return `${sky(light, random)}${skyline}${front}${rect(0, 616, WIDTH, 184, mix(light.shade, light.hill, 0.6))}
    ${rect(0, 616, WIDTH, 30, mix(light.sand, light.shade, 0.5))}${draw(9, (index) => rect(30 + index * 140, 716, 80, 8, '#fff', 'opacity="0.6"'))}
    ${[70, 170, 270, 920, 1030, 1140].map((x) => palm(x, 650, 190, (x % 3) * 12 - 12, light)).join('')}
    ${path('M150 706q6 -40 46 -44l28 -28h86l34 30q44 2 46 42Z', '#e9b93a')}${path('M232 660l16 -18h28v18ZM284 642h24l20 18h-44Z', light.pane)}
    ${[206, 334].map((x) => oval(x, 706, 20, 20, '#23242c')).join('')}`;
}

function ghats(light: Light, random: Random): string {
  const shore = 600;
  // Temples always stand on y = 480; the 460 and 436 further down are measured from that line.
  // `height` is the tower alone, and the pole with its flag adds 44.
  const temple = (x: number, height: number, width: number) =>
    `${path(`M${x - width / 2} 480C${x - width / 2} ${480 - height * 0.6} ${x - width * 0.14} ${490 - height} ${x} ${480 - height}C${x + width * 0.14} ${490 - height} ${x + width / 2} ${480 - height * 0.6} ${x + width / 2} 480Z`, mix(light.roof, light.wall, 0.4))}
    ${draw(6, (index) => stroke(`M${x - width * 0.4 + index * 3} ${460 - index * height * 0.13}h${width * 0.8 - index * 6}`, light.roof, 3, 'opacity="0.5"'))}
    ${stroke(`M${x} ${480 - height}v-44`, '#d9a441', 4)}${path(`M${x} ${436 - height}l34 10l-34 12Z`, '#e2682f')}`;
  // Temples come first, then the houses that hide their feet, then the steps. The houses get a
  // copy of the light with another wall colour, so the shared palette stays as it is. Steps are 18
  // apart but 19 tall, which closes the seams, and the last reaches 603, just past the shore at
  // 600. The finished string also serves as the reflection, so its random houses match.
  const town = `${temple(330, 250, 110)}${temple(240, 170, 80)}${temple(900, 220, 100)}
    ${draw(10, (index) => arcade(index * 122 - 8, 500, 112, 90 + random() * 110, 3, { ...light, wall: mix(light.wall, index % 2 ? light.roof : light.sand, 0.3) }))}
    ${draw(6, (step) => rect(0, 494 + step * 18, WIDTH, 19, mix(light.sand, light.roof, 0.08 + step * 0.07)))}
    ${[180, 520, 860].map((x) => `${stroke(`M${x} 570v-60`, '#8a6a4c', 5)}${path(`M${x - 52} 522Q${x} 466 ${x + 52} 522Z`, '#e08a3c')}`).join('')}`;
  const boat = (x: number, y: number, size: number) =>
    `${path(`M${x - size} ${y - size * 0.16}Q${x} ${y + size * 0.14} ${x + size} ${y - size * 0.2}Q${x + size * 0.7} ${y + size * 0.22} ${x} ${y + size * 0.22}Q${x - size * 0.7} ${y + size * 0.22} ${x - size} ${y - size * 0.16}Z`, mix(light.roof, '#2b1a18', 0.4))}
    ${stroke(`M${x - size * 0.8} ${y - size * 0.05}Q${x} ${y + size * 0.16} ${x + size * 0.8} ${y - size * 0.08}`, '#4aa3a0', 6)}`;
  return `${sky(light, random)}${town}${water(light, random, shore, town)}${boat(300, 690, 130)}${boat(760, 660, 100)}${boat(1010, 740, 150)}`;
}

/**
 * The keys are the scene names that picture() accepts. It cuts names at the hyphen, so a key with
 * a hyphen in it could not be reached.
 */
const SCENES: Record<string, (light: Light, random: Random) => string> = {
  palace,
  backwater,
  beach,
  mountains,
  tea: teaHills,
  desert,
  city,
  ghats,
};

const FABRICS = [
  { wall: '#e9e2d6', bed: '#1f5f63', accent: '#d98f4e', wood: '#8a5a3a' },
  { wall: '#dfe5e1', bed: '#8c3f4a', accent: '#e0b04c', wood: '#6f4a34' },
  { wall: '#f1e3d3', bed: '#2f4a7a', accent: '#c9694f', wood: '#9a6a42' },
  { wall: '#e6dde6', bed: '#5a6b3f', accent: '#d4a055', wood: '#7a5038' },
] as const;

/** A bedroom with the hotel's own view from its window. */
function bedroom(scene: string, seed: number): string {
  // A negative or fractional seed finds no entry and falls back to the first set, as it does with
  // the lights.
  const { wall, bed, accent, wood } = FABRICS[seed % 4] ?? FABRICS[0];
  // The remainder by 3 leaves out the night light. With seed 3 the outdoor picture is at night,
  // while the bedroom looks out on the first light. The view brings its own gradients along, and
  // ids count for the whole SVG, so the room's own ids must differ from `sky`, `water` and `glow`.
  const outside = SCENES[scene]?.(LIGHTS[seed % 3] ?? LIGHTS[0], randomFrom(seed)) ?? '';
  const dark = mix(wall, wood, 0.3);
  // The curtains stand at 34 to 118 and 442 to 526, so each covers 18 of the window, which spans
  // 100 to 460.
  const curtain = (x: number) =>
    `${rect(x, 96, 84, 446, mix(accent, wall, 0.45))}${draw(4, (fold) => rect(x + 8 + fold * 21, 96, 8, 446, accent, 'opacity="0.35"'))}`;
  const lamp = (x: number) => `${oval(x, 402, 170, 170, 'url(#lamp)')}${rect(x - 5, 430, 10, 62, '#c99b4a')}
    ${path(`M${x - 26} 376h52l18 58h-88Z`, '#fff3cf')}${rect(x - 56, 492, 112, 118, wood)}${rect(x - 46, 506, 92, 40, mix(wood, '#ffffff', 0.15))}${oval(x, 526, 6, 6, '#e2bd6c')}`;
  const pillow = (x: number, y: number, width: number, fill: string) =>
    rect(x, y, width, 74, fill, 'rx="26"');
  // The view is a whole scene scaled to 672 by 448 and placed from x -62 to 610 and y 110 to 558.
  // That covers the window on all sides, and the clip path cuts off the rest; without it the
  // landscape would spill over the walls. Frame and curtains follow so that they lie in front.
  return `<defs>${gradient('room', mix(wall, '#ffffff', 0.4), dark)}<clipPath id="view"><rect x="100" y="110" width="360" height="420"/></clipPath>
    <radialGradient id="lamp"><stop offset="0" stop-color="#ffe2a0" stop-opacity="0.85"/><stop offset="1" stop-color="#ffe2a0" stop-opacity="0"/></radialGradient></defs>
    ${rect(0, 0, WIDTH, 620, 'url(#room)')}${rect(0, 610, WIDTH, 190, mix(wood, wall, 0.35))}
    ${draw(7, (index) => stroke(`M${index * 200} 616l${(index - 3) * 60} 184`, wood, 3, 'opacity="0.35"'))}${rect(0, 596, WIDTH, 18, mix(wall, '#ffffff', 0.6))}
    <g clip-path="url(#view)"><g transform="translate(-62 110) scale(0.56)">${outside}</g></g>
    <g fill="none" stroke="#fffaf0" stroke-width="12"><rect x="100" y="110" width="360" height="420"/><path d="M280 110V530M100 250H460" stroke-width="7"/></g>
    ${rect(20, 84, 520, 12, wood, 'rx="6"')}${curtain(34)}${curtain(442)}
    ${rect(730, 130, 200, 130, wood)}${rect(740, 140, 180, 110, mix(wall, '#ffffff', 0.6))}${oval(866, 176, 16, 16, accent)}${path('M740 250L800 184L846 226L872 204L920 250Z', bed, 'opacity="0.75"')}
    ${lamp(556)}${lamp(1108)}
    ${path('M630 610V370Q630 310 700 310H964Q1034 310 1034 370V610Z', mix(bed, wood, 0.3))}${draw(5, (index) => stroke(`M${688 + index * 72} 330v150`, mix(bed, '#ffffff', 0.25), 3, 'opacity="0.5"'))}
    ${pillow(660, 452, 164, '#ffffff')}${pillow(842, 452, 164, '#ffffff')}${pillow(712, 480, 106, accent)}${pillow(848, 480, 106, mix(bed, '#ffffff', 0.2))}
    ${path('M640 530Q832 506 1026 530L1084 716H584Z', '#fffdf8')}${path('M622 590Q832 566 1044 590L1084 716H584Z', bed)}${path('M616 610Q832 586 1050 610L1056 632Q832 606 610 632Z', accent)}
    ${path('M584 716H1084V752H584Z', mix(bed, '#000000', 0.3))}
    ${path('M120 720Q320 664 520 720Q320 786 120 720Z', mix(accent, wall, 0.4))}${path('M176 720Q320 682 464 720Q320 764 176 720Z', bed, 'opacity="0.5"')}
    ${rect(170, 560, 210, 90, mix(bed, '#ffffff', 0.35), 'rx="30"')}${rect(150, 604, 250, 74, bed, 'rx="22"')}${[176, 368].map((x) => rect(x, 676, 9, 34, wood)).join('')}`;
}

/** The picture as SVG text, or nothing when there is no such scene. "palace-room" is a bedroom of the palace. */
export function picture(name: string, seed: number): string | undefined {
  // Any text after the hyphen asks for the bedroom; with nothing after it, as in "palace-", the
  // outdoor scene is drawn. Further parts are ignored.
  const [scene = '', room] = name.split('-');
  // Only the table's own keys count. A plain lookup of a name such as "constructor" would find
  // what every object inherits and call it as a scene.
  const paint = Object.hasOwn(SCENES, scene) ? SCENES[scene] : undefined;
  if (!paint) return undefined;
  const drawing = room ? bedroom(scene, seed) : paint(LIGHTS[seed % 4] ?? LIGHTS[0], randomFrom(seed));
  // Decimals are cut after the second, not rounded, so 12.34567 becomes 12.34, which keeps the
  // text short. Line breaks and indentation can go because the templates break only between
  // elements; a break between two attributes would glue them together.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}">${drawing}</svg>`
    .replace(/(\.\d\d)\d+/g, '$1')
    .replace(/\s*\n\s*/g, '');
}
