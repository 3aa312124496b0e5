// The map of the puzzle games: content/journey/. It has sixty flying islands, one for each level, whose animated parts are separate pictures,
// and clouds, a plane, gifts, and the icon and the drawn rules of each game. Units are those of the puzzle games' pages.
import fs from 'node:fs';
import { circle, content, emoji, random, rect, render } from './lib.mjs';
import { lit } from './landscape/lights.mjs';
import { Kind, Painting, darker, lighter, mix, n } from './landscape/painting.mjs';
import { lands } from './map.mjs';
import { rules, signs } from './journey-games.mjs';

const scale = 1.2, haze = '#d3cdfb';
const save = (picture, name) => picture.png({ compressionLevel: 9, palette: true, quality: 95, effort: 7 }).toFile(content(`journey/${name}.png`));

/** The six sections of the journey: the land of the word map whose things they have, and the colours of their turf and rock. */
const sections = [
  { land: 0, turf: ['#7fce62', '#8fd468', '#74c566'], rock: '#b98a86' },
  { land: 1, turf: ['#9bd06a', '#86c978', '#aad46c'], rock: '#c2a48e' },
  { land: 4, turf: ['#e0b552', '#d3b85a', '#e2a755'], rock: '#a9827c' },
  { land: 3, turf: ['#eef6ff', '#e2effc', '#f3f7ff'], rock: '#94a2c8' },
  { land: 5, turf: ['#a7d07a', '#98c884', '#b5d478'], rock: '#a689b4' },
  { land: 6, turf: ['#f3dd9e', '#f0d58e', '#a5d673'], rock: '#c99a80' },
];

/** The plants on the ten islands of a section: kind, number in the land, x and y from the centre as shares of the width (outwards and down), size. */
const gardens = [
  [['large', 0, 0.30, -0.04, 1.25], ['tall', 0, 0.10, -0.12, 1.1]],
  [['tall', 1, 0.32, -0.05, 1.5], ['tall', 0, 0.17, -0.11, 1.15], ['low', 1, 0.34, 0.06, 1]],
  [['tall', 0, 0.34, -0.03, 1.1], ['low', 0, 0.14, -0.12, 1.2]],
  [['large', 1, 0.32, -0.05, 1.15], ['tall', 2, 0.12, -0.13, 1.15]],
  [['tall', 2, 0.33, -0.07, 1.5], ['tall', 1, 0.18, -0.12, 1.2], ['low', 0, 0.02, -0.14, 1]],
  [['low', 2, 0.33, 0.03, 1.2], ['tall', 1, 0.24, -0.1, 1.3]],
  [['tall', 0, 0.36, -0.02, 1.4], ['tall', 2, 0.24, -0.1, 1.3], ['tall', 1, 0.08, -0.13, 1]],
  [['large', 0, 0.28, -0.07, 1.1], ['low', 1, 0.36, 0.04, 1]],
  [['tall', 1, 0.3, -0.07, 1.4], ['low', 2, 0.12, -0.13, 1.1], ['low', 0, 0.36, 0.03, 1]],
  [['tall', 0, 0.34, -0.06, 1.3], ['large', 1, 0.16, -0.12, 0.95]],
];
/** The animal or object on each island. */
const inhabitants = `rabbit rooster pig cow duck goat dog cat horse ram
  crab seal goose otter swan lobster bird poodle dove dodo
  hedgehog chipmunk deer owl badger beaver turkey snail mouse skunk
  penguin sled mammoth ice-skate bison skis eagle curling-stone leopard black-cat
  peacock llama honey-pot ewe baby-chick bouquet water-buffalo tulip hatching-chick basket
  parrot turtle flamingo monkey sloth crocodile lizard elephant tiger orangutan`.split(/\s+/);
const widths = [430, 400, 380, 480, 470, 370, 420, 440, 400, 480], falls = [3, 6];

/** Draws a floating island, with the centre of its meadow at 0, 0. Light comes from the left. */
function ground(p, w, grass, rock) {
  const R = p.random, rx = w / 2, ry = w * 0.17, deep = w * (0.42 + 0.12 * R()), lean = 0.24 * (R() - 0.5);
  const xs = [-0.94, -0.72, -0.5, -0.26, 0.02, 0.28, 0.54, 0.76, 0.94], ys = [0.1, 0.42, 0.58, 0.9, 1, 0.74, 0.56, 0.34, 0.1];
  const foot = xs.map((x, i) => [(x + lean * ys[i] * (1 - Math.abs(x))) * rx, ys[i] * deep * (0.88 + 0.24 * R())]), path = points => 'M' + points.map(at => at.map(n).join(' ')).join('L') + 'Z';
  const fill = c => p.down(0, deep, [0, darker(c, 0.12)], [0.35, c], [1, mix(c, haze, 0.5)]);
  const planes = [
    [foot, rock], [[...foot.slice(4), [rx * 0.2, 0], [rx * 0.1, deep * 0.3]], darker(rock, 0.2)], [[foot[3], foot[2], [-rx * 0.42, deep * 0.2], [-rx * 0.24, deep * 0.3]], lighter(rock, 0.18)],
    [[foot[7], foot[6], [rx * 0.4, deep * 0.28], [rx * 0.66, deep * 0.16]], darker(rock, 0.32)],
  ];
  for (const [points, colour] of planes) p.add(`<path d="${path(points)}" fill="${fill(colour)}"/>`);
  // The grass that hangs over the edge.
  const tongues = Math.max(7, Math.round(w / 38)), at = k => [-Math.cos(Math.PI * k / tongues) * rx, Math.sin(Math.PI * k / tongues) * ry];
  let lip = `M${-rx} 0`;
  for (let i = 0; i < tongues; i++) {
    const [ax, ay] = at(i), [bx, by] = at(i + 1), drop = w * (0.05 + 0.05 * R());
    lip += `C${n(ax)} ${n(ay + drop * 1.3)} ${n(bx)} ${n(by + drop * 1.3)} ${n(bx)} ${n(by)}`;
  }
  p.add(`<path d="${lip}Z" fill="${darker(grass, 0.24)}"/>`, `<ellipse rx="${rx}" ry="${ry}" fill="${p.down(-ry, ry, [0, lighter(grass, 0.35)], [1, grass])}"/>`,
    `<ellipse cx="${-rx * 0.14}" cy="${-ry * 0.18}" rx="${rx * 0.7}" ry="${ry * 0.6}" fill="#fbffd0" opacity=".24"/>`);
}

/** Draws a pond and a waterfall over the edge, which turns into mist. */
function waterfall(p, x, y, wide, deep) {
  const water = p.down(y - wide * 0.6, y + deep, [0, '#6cc5f2'], [0.2, '#bfe9ff'], [0.6, '#ffffff', 0.75], [1, '#ffffff', 0]);
  p.add(`<ellipse cx="${x}" cy="${y - wide * 0.62}" rx="${wide * 1.15}" ry="${wide * 0.42}" fill="#dff3a8"/><ellipse cx="${x}" cy="${y - wide * 0.6}" rx="${wide}" ry="${wide * 0.34}" fill="#6cc5f2"/>`,
    `<path d="M${x - wide * 0.5} ${y - wide * 0.5}Q${x - wide * 0.5} ${y} ${x - wide * 0.42} ${y + deep}H${x + wide * 0.46}Q${x + wide * 0.5} ${y} ${x + wide * 0.4} ${y - wide * 0.55}Z" fill="${water}"/>`);
  p.live.things.push({ motion: 'fall', x: n(x), y: n(y + deep * 0.36), w: Math.round(wide * 0.42), h: Math.round(deep * 0.5) });
}

/** Draws the island of a level. Its plants are on the outer side, so that the side towards the centre stays free for the plane. */
function island(level) {
  const section = Math.floor((level - 1) / 10), place = (level - 1) % 10, side = place % 2 ? -1 : 1, { land, turf, rock } = sections[section], { tall, low, large, shore = () => [], flowers } = lands[land];
  const p = new Painting(lit('noon', { sun: { x: 220 }, fog: 0 }), 400 + level, Kind.living), w = widths[(place + section * 3) % 10];
  ground(p, w, turf[(place + section) % turf.length], rock);
  for (let i = 0; i < 12; i++) {
    const a = p.pick(0, 6.28), d = Math.sqrt(p.random()) * 0.86, r = p.pick(2, 4);
    p.add(circle(n(Math.cos(a) * d * w / 2), n(Math.sin(a) * d * w * 0.17), n(r), flowers[i % flowers.length]));
  }
  // On every fifth island, a gift stands in front, so the garden is behind it.
  const garden = gardens[(place % 5 === 4 ? place : (place + section * (place % 5 === 0 ? 5 : 3)) % 10)].filter(([, , , dy]) => place % 5 !== 4 || dy < 0);
  if (falls.includes(place)) waterfall(p, -side * w * 0.3, w * 0.13, w * 0.085, w * 0.36);
  // Palms are tall already, so they are enlarged less.
  const grown = land === 6 ? 0.95 : 1.25;
  const kinds = { tall: tall(p), low: low(p), large: [...shore(p), ...large(p)] };
  for (const [kind, which, dx, dy, size] of garden.toSorted((a, b) => a[3] - b[3])) kinds[kind][(which + section + place) % kinds[kind].length](side * dx * w, dy * w, size * grown);
  const [x, y] = [-side * w * 0.3, falls.includes(place) ? -w * 0.05 : w * 0.03];
  p.add(`<ellipse cx="${n(x)}" cy="${n(y)}" rx="36" ry="8" fill="#1c2158" opacity=".2"/>`, emoji(inhabitants[level - 1], n(x), n(y - 38), 88));
  return { p, w };
}

/** Saves a part of a drawing as a picture, and returns its centre and size. */
async function cut(name, svg, [x, y, w, h]) {
  await save(render(svg, [x, y, w, h], scale), name);
  return { x: n(x + w / 2), y: n(y + h / 2), w, h };
}

async function islands() {
  const all = [];
  for (let level = 1; level <= 60; level++) {
    const { p, w } = island(level), half = Math.ceil(w / 2 + 60), picture = await cut(`island-${level}`, p.toSvg(), [-half, -300, half * 2, Math.ceil(300 + w * 0.62)]);
    const things = [];
    for (const [i, { motion, x, y, w: tw, h: th, shapes }] of p.live.things.entries()) {
      if (shapes) await save(render(p.turned?.(shapes) ?? shapes, [x - tw, y - th, 2 * tw, 2 * th], scale), `island-${level}-${i}`);
      things.push({ motion, picture: shapes ? `island-${level}-${i}` : '', x: n(x), y: n(y), w: 2 * tw, h: 2 * th });
    }
    all.push({ ...picture, things, lamps: p.live.lamps });
  }
  fs.writeFileSync(content('journey/islands.json'), '[\n' + all.map(one => JSON.stringify(one)).join(',\n') + '\n]\n');
}

/** Draws the upper edge of a bank of clouds. The picture can be tiled horizontally, and the game draws everything below it. */
function bank(seed, size, width) {
  const R = random(seed), count = Math.round(width / size / 0.95), puffs = Array.from({ length: count }, (_, i) => [(i + 0.3 * R()) * width / count, size * (1.1 + 0.3 * R()), size * (0.62 + 0.45 * R())]);
  const heads = [-width, 0, width].flatMap(by => puffs.map(([x, y, r]) => `M${n(x + by - r)} ${n(y)}a${n(r)} ${n(r)} 0 1 0 ${n(2 * r)} 0a${n(r)} ${n(r)} 0 1 0 ${n(-2 * r)} 0`));
  return render(`<path d="${heads.join('')}" fill="#fff"/>`, [0, 0, width, size], 1);
}

/** Saves two pictures: the plane without its propeller, pointing up, and the spinning propeller. */
async function plane() {
  const whole = emoji('small-airplane', 0, 0, 200), body = whole.replace(/<rect[^>]*rx="\.59"[^>]*\/>/, '');
  if (body === whole) throw new Error('The plane has another propeller');
  await save(render(`<g transform="rotate(-45)">${body}</g>`, [-120, -120, 240, 240], 1.5), 'plane');
  await save(render('<ellipse rx="34" ry="7" fill="#4f3962" opacity=".22"/><rect x="-33" y="-3.600" width="66" height="7.200" rx="3.600" fill="#40304c"/>', [-40, -10, 80, 20], 1.5), 'propeller');
}

/** Draws an open gift, with its lid leaning on the box. */
function opened(size) {
  const whole = emoji('wrapped-gift', 16, 16, 32), at = (shapes, more = '') => `<g transform="scale(${size / 32}) translate(-16 -16) ${more}">${shapes}</g>`;
  return `<clipPath id="box"><rect y="13" width="32" height="19"/></clipPath><clipPath id="lid"><rect width="32" height="13"/></clipPath>`
    + at(`<g clip-path="url(#box)">${whole}</g><path d="M4.400 13H27.600L25.600 15.600H6.400Z" fill="#8a4a1c"/>`) + at(`<g clip-path="url(#lid)">${whole}</g>`, 'translate(-3 .6) rotate(-22 4 12)');
}

export async function journey() {
  await islands();
  await save(bank(9, 130, 1080), 'bank');
  await save(bank(4, 96, 1080), 'bank-far');
  await plane();
  const shadow = '<ellipse cy="50" rx="52" ry="11" fill="#1c2158" opacity=".24"/>';
  await save(render(shadow + emoji('wrapped-gift', 0, 0, 116), [-70, -66, 140, 132], 1.5), 'gift');
  await save(render(shadow + opened(110), [-70, -86, 140, 152], 1.5), 'gift-open');
  for (const [game, sign] of Object.entries(signs)) await save(render(sign, [0, 0, 96, 96], 2), `door-${game}`);
  for (const [game, drawing] of Object.entries(rules)) await save(render(drawing, [0, 0, 470, 250], 2), `rules-${game}`);
}
