// The lands of the map, seen from above, and the things beside the road: content/map/ and content/things/. The upper part of a land reaches
// the horizon, where the game fades out the road.
import fs from 'node:fs';
import sharp from 'sharp';
import { content, render, save } from './lib.mjs';
import { lit } from './landscape/lights.mjs';
import { Kind, Painting, darker, height, lighter, mix, n, width } from './landscape/painting.mjs';
import * as things from './landscape/things.mjs';
import { lightOf } from './landscape/worlds.mjs';

const { tree, pine, cypress, birch, palm, cactus, bush, rock, cottage, windmill, lighthouse, tent, snowman, hut, lantern } = things;

/** The height of the horizon in the picture. */
const horizon = 330;
/** How far the distant part of a land extends to each side, for wide windows. Below it, the ground continues as its own mirror image. */
const beyond = 1350, soft = 390, sidesHigh = 430;

/**
 * For each land: the colours of the ground by place, the drawing on the horizon, and the things beside the road or on an island. `shore` contains
 * further things for places by the sea, which isn't near the road.
 */
export const lands = [
  {
    ground: ['#63c065', '#7cc860', '#9dc457', '#86b657', '#5fb070'],
    far: p => { p.range(horizon + 20, 130, 5, '#7f9fc9', 0.12); hills(p, '#79b86a', '#3f8f72', pine); },
    tall: p => [tree(p, '#3fa25c', 1), tree(p, '#86b94c', 1), tree(p, '#ff9fc0', 1)], low: p => [bush(p, '#4fae58', 1), sheep(p, 1), sheep(p, -1)],
    large: p => [cottage(p, 1), windmill(p, 1)], flowers: ['#ffffff', '#ffe27a', '#ff9dbb'],
  },
  {
    ground: ['#86c763', '#9acb62', '#b3c860', '#8fbb6e', '#74b477'],
    far: p => { p.range(horizon + 6, 80, 5, '#7c9ec6', 0.12); p.water(horizon - 34, horizon + 60, '#2fa0d8', { streaks: 30 }); cape(p, '#8fc26c', lighthouse(p, 0.9)); hills(p, '#8fc26c'); },
    tall: p => [tree(p, '#56a85a', 1), pine(p, '#3f8f72', 1)], low: p => [bush(p, '#6fb35a', 1), rock(p, '#b7a692', 1), sheep(p, 1)],
    large: p => [cottage(p, 1, '#4f86c6')], shore: p => [lighthouse(p, 1)], flowers: ['#ffffff', '#ffe27a', '#9fd6ff'],
  },
  {
    ground: ['#f2c47c', '#f0b86f', '#eeb780', '#e9a36c', '#dba577'],
    far: p => { things.mesas(p, horizon + 30, '#d0885c', 0.28, 2, 0.55); hills(p, '#eec07a'); },
    tall: p => [cactus(p, 1), palm(p, 1)], low: p => [bush(p, '#a9a352', 1), rock(p, '#c98f6a', 1)],
    large: p => [tent(p, 1, '#e2664f'), tent(p, 1, '#3fa7b5')], flowers: ['#fff0c8', '#e07a5f', '#c98f4c'],
  },
  {
    ground: ['#e6f1fb', '#dcebfa', '#e9effa', '#dbe6f5', '#d3e3f4'],
    far: p => { p.range(horizon + 20, 190, 6, '#6f8fc0', 0.2, { snow: 0.5 }); hills(p, '#dcebf8', '#4f8f8a', pine); },
    tall: p => [pine(p, '#3a8f80', 1, true), pine(p, '#4d9f8f', 1, true)], low: p => [rock(p, '#b9cde4', 1), bush(p, '#b5d3e6', 1), snowman(p, 1)],
    large: p => [cottage(p, 1, '#f4f9ff', '#c98f6a')], flowers: ['#ffffff', '#ffffff', '#bcd8f2'],
  },
  {
    ground: ['#d9ab4e', '#c9ab52', '#dba352', '#c79a5a', '#b9a05a'],
    far: p => { p.range(horizon + 20, 120, 6, '#b08a86', 0.18); hills(p, '#d29b4c', '#c8703a', tree); },
    tall: p => [tree(p, '#e8833a', 1), birch(p, '#f0b23e', 1), tree(p, '#cf5a3c', 1)], low: p => [bush(p, '#c9822f', 1), rock(p, '#b59a80', 1), mushroom(p)],
    large: p => [cottage(p, 1, '#8f5a44')], flowers: ['#ffe0a0', '#e8643c', '#ffffff'],
  },
  {
    ground: ['#a58ae0', '#b492de', '#9d92dc', '#b989cf', '#938cd2'],
    far: p => { p.range(horizon + 20, 90, 5, '#8f8fc9', 0.15); hills(p, '#9fbf72', '#5f9a62', cypress); },
    tall: p => [cypress(p, '#5f9a5f', 1), tree(p, '#8fb95a', 1)], low: p => [bush(p, '#8f6bd6', 1), bush(p, '#b184e6', 1)],
    large: p => [cottage(p, 1, '#c9745a', '#fff3df'), windmill(p, 1)], flowers: ['#e9d4ff', '#ffffff', '#7d52cf'],
  },
  {
    ground: ['#f6dc9c', '#f4d48c', '#f2d9a6', '#eccb8c', '#e6c79a'],
    far: p => { p.water(horizon - 40, horizon + 70, '#22b3c4', { streaks: 34 }); p.range(horizon - 22, 74, 4, '#3fa987', 0.45); hills(p, '#f3dca2'); },
    tall: p => [palm(p, 1), palm(p, 1, -1)], low: p => [rock(p, '#b7a692', 1), bush(p, '#4fae6a', 1), boat(p, '#2f9fb5')],
    large: p => [hut(p, 1)], flowers: ['#ff8f9f', '#ffffff', '#58cfc4'],
  },
  {
    ground: ['#3f8f8a', '#478f96', '#4a87a0', '#4f7fa8', '#4b8a90'],
    far: p => { p.range(horizon + 20, 170, 6, '#5f7fbf', 0.25, { snow: 0.4 }); hills(p, '#3f8a84', '#2f7470', pine); },
    tall: p => [pine(p, '#2f8378', 1), pine(p, '#3b9384', 1, true)], low: p => [rock(p, '#8fa9c4', 1), bush(p, '#3f9a86', 1), lantern(p, 1)],
    large: p => [tent(p, 1, '#f0a93f'), cottage(p, 1, '#7d5fc0')], flowers: ['#bfe9ff', '#ffffff', '#ffe58a'],
  },
  {
    ground: ['#df9163', '#d98660', '#dc946c', '#cd7c60', '#c98474'],
    far: p => { things.mesas(p, horizon + 30, '#c9634a', 0.3, 3, 0.62); hills(p, '#db8f62'); },
    tall: p => [pine(p, '#6f9a5a', 1), cactus(p, 1)], low: p => [rock(p, '#b85c44', 1), bush(p, '#a59a4c', 1)],
    large: p => [tent(p, 1, '#f2c14e'), hut(p, 1)], flowers: ['#ffe0a6', '#ffffff', '#f0c060'],
  },
  {
    ground: ['#86c27c', '#7fbf86', '#8abf74', '#7cb58c', '#74ab94'],
    far: p => { things.skyline(p, horizon + 14, 190, ['#b7a2e0', '#9fb4ea', '#e8b4c4'], 0.3, 0.7); hills(p, '#86bd7c', '#5fa57a', tree); },
    tall: p => [tree(p, '#56ad68', 1), tree(p, '#ff9fc0', 1)], low: p => [bush(p, '#5cb268', 1), lantern(p, 1)],
    large: p => [cottage(p, 1, '#7d6fc0'), cottage(p, 1, '#e0705a', '#ffe9c9')], flowers: ['#ffffff', '#ffd95a', '#c7a6ff'],
  },
];

/** The closest hills on the horizon, with small trees. */
function hills(p, colour, leaves, kind) {
  const line = p.ridge(horizon + 22, 9, 1.2);
  p.land(line, colour, 0.5, { folds: 0, deep: 160 });
  if (!kind) return;
  for (const [from, to] of [[p.from + 40, 330], [570, p.to - 40]]) p.along(line, Math.round((to - from) / 22), kind(p, leaves, 0.55), { from, to, drop: 16, size: [0.26, 0.42] });
}

/** A rocky cape with something on it. It is placed where neither the sun nor the buttons at the sides of the map cover it. */
function cape(p, colour, stands) {
  const out = -p.side, x = width / 2 + out * 140, y = horizon - 2, stone = rock(p, '#b7a692', 0.8);
  for (const [dx, dy, size] of [[112, 14, 0.42], [92, 12, 0.6], [-66, 15, 0.5]]) stone(x + out * dx, y + dy, size);
  p.add(`<path d="M${x - out * 190} ${y + 44}Q${x - out * 70} ${y + 6} ${x - out * 24} ${y}T${x + out * 62} ${y + 8}Q${x + out * 96} ${y + 20} ${x + out * 60} ${y + 44}Z" fill="${p.down(y, y + 44, [0, lighter(p.shade(colour, 0.5), 0.1)], [1, p.shade(colour, 0.5)])}"/>`);
  stands(x, y + 5, 0.52);
}

const sheep = (p, side) => (x, y, size) => {
  const wool = p.shade('#fdfaf4', 1), dark = '#5b4a5a';
  const ball = ([cx, cy, r], fill = wool) => `<circle cx="${cx}" cy="${cy}" r="${r}" fill="${fill}"/>`;
  p.add(`<g transform="translate(${x} ${y}) scale(${size * side} ${size})"><ellipse cx="-4" cy="3" rx="26" ry="5" fill="#0a1433" opacity=".17"/>
    <path d="M-11 2V-10M-4 3V-10M8 3V-10M14 2V-10" stroke="${dark}" stroke-width="4" stroke-linecap="round"/>
    ${[[-12, -17, 11], [0, -22, 13], [12, -18, 11], [0, -13, 12], [-9, -11, 9], [11, -11, 9]].map(c => ball(c)).join('')}${ball([20, -20, 7.5], dark)}
    <path d="M13 -25Q20 -32 26 -25Q20 -22 13 -25Z" fill="${wool}"/></g>`);
};

/** A boat on the beach, since there is no water beside the road. */
const boat = (p, hull) => (x, y, size) => p.add(`<g transform="translate(${x} ${y}) scale(${size})"><ellipse cx="-3" cy="2" rx="46" ry="7" fill="#0a1433" opacity=".17"/>
  <g transform="rotate(-5)"><path d="M-50 -34Q-42 3 -20 3H22Q42 3 52 -34Q0 -18 -50 -34Z" fill="${hull}"/><path d="M-50 -34Q0 -50 52 -34Q0 -18 -50 -34Z" fill="${darker(hull, 0.45)}"/>
  <path d="M-16 -42L-13 -26H-3L-4 -42ZM16 -42L14 -26H23L27 -41Z" fill="#e8bd8a"/><path d="M-50 -34Q0 -18 52 -34" fill="none" stroke="#fff6e6" stroke-width="5" stroke-linecap="round"/>
  <path d="M-20 -40L40 -8" stroke="#e8bd8a" stroke-width="4.500" stroke-linecap="round"/><ellipse cx="46" cy="-5" rx="13" ry="5.500" transform="rotate(28 46 -5)" fill="#e8bd8a"/></g></g>`);

const mushroom = p => (x, y, size) => p.add(`<g transform="translate(${x} ${y}) scale(${size})"><ellipse cx="-3" cy="4" rx="24" ry="5" fill="#0a1433" opacity=".17"/>
  <path d="M-8 4Q-4 -14 -6 -28H6Q4 -14 8 4Z" fill="#fff3df"/><path d="M-28 -24Q-24 -54 0 -54T28 -24Q0 -16 -28 -24Z" fill="#e2503f"/>
  <circle cx="-9" cy="-38" r="4.500" fill="#fff3df"/><circle cx="8" cy="-44" r="3.500" fill="#fff3df"/><circle cx="15" cy="-31" r="3.500" fill="#fff3df"/></g>`);

const sunHeight = 190;

/** Returns the position, size and colours of the sun or moon, which the game draws. */
function sun(world, place) {
  const { x, r, colour, halo, moon } = lightOf(world, place).sun;
  return { x, y: sunHeight, r: n(r * 0.55), size: 300, colour, halo: halo ?? colour, moon: !!moon };
}

/**
 * Returns the light of a place. Evenings and nights are lighter than behind the board, so that the road stays visible. The sun isn't painted, since a
 * wide window shows the land several times.
 */
function light(world, place) {
  const own = lightOf(world, place), tint = mix(own.tint, '#ffffff', own.dark ? 0.42 : 0.25);
  return { ...own, tint, stars: own.stars && own.stars / 3, sun: { ...own.sun, y: sunHeight, r: 0, moon: false, glow: 1 } };
}

function land(world, place) {
  const { ground: grounds, far } = lands[world], p = new Painting(light(world, place), world * 5 + place + 900, Kind.still, [-beyond, width + beyond]), colour = grounds[place];
  p.sky();
  p.clouds(4 * p.strips, 0.05, 0.16);
  far(p);
  const tone = p.shade(colour, 1), ridge = p.ridge(horizon + 40, 8, 1.2);
  p.add(`<path d="${p.outline(ridge)}" fill="${p.down(horizon + 30, height, [0, mix(lighter(tone, 0.25), p.light.haze, 0.35)], [0.12, lighter(tone, 0.22)], [0.45, tone], [1, darker(tone, 0.14)])}"/>`);
  // Soft hills, wider in the foreground.
  for (let i = 0; i < 9; i++) {
    const y = 440 + i * (104 + i * 4), fold = p.ridge(y, 28, 0.8);
    p.add(`<path d="${p.outline(fold, y + 150)}" fill="${p.down(y - 26, y + 140, [0, '#fffbd8', 0.13], [1, '#fffbd8', 0])}"/>`);
  }
  return p.toSvg();
}

/** Saves two pictures: the land, and the distant parts at its right and its left, whose lower edge is soft. */
async function saveLand(svg, name) {
  const whole = sharp(await render(svg, [-beyond, 0, width + 2 * beyond, height], 1).removeAlpha().png().toBuffer());
  const part = (left, width, height) => whole.clone().extract({ left, top: 0, width, height });
  await save(part(beyond, width, height), content(`map/${name}.png`));
  const fade = `<svg xmlns="http://www.w3.org/2000/svg" width="${2 * beyond}" height="${sidesHigh}"><linearGradient id="f" x1="0" y1="0" x2="0" y2="1"><stop offset="${soft / sidesHigh}"/><stop offset="1" stop-opacity="0"/></linearGradient><rect width="100%" height="100%" fill="url(#f)"/></svg>`;
  const sides = sharp({ create: { width: 2 * beyond, height: sidesHigh, channels: 4, background: '#0000' } }).composite([
    { input: await part(beyond + width, beyond, sidesHigh).png().toBuffer(), left: 0, top: 0 }, { input: await part(0, beyond, sidesHigh).png().toBuffer(), left: beyond, top: 0 },
    { input: Buffer.from(fade), blend: 'dest-in' },
  ]);
  await sides.png({ palette: true, quality: 92, effort: 7 }).toFile(content(`map/${name}-sides.png`));
}

/** A few small things on the ground, such as flowers. */
const drift = colours => p => (x, y, size) => {
  for (let i = 0; i < 15; i++) {
    const a = p.random() * 6.28, d = 62 * Math.sqrt(p.random()), r = i % 4 ? p.pick(1.8, 3) : 4.6;
    const [fx, fy] = [x + Math.cos(a) * d * size, y - 22 + Math.sin(a) * d * 0.34 * size], colour = colours[i % colours.length];
    if (r < 4) p.add(`<circle cx="${n(fx)}" cy="${n(fy)}" r="${n(r)}" fill="${colour}"/>`);
    else p.add([0, 72, 144, 216, 288].map(b => `<circle cx="${n(fx + Math.cos(b / 57.3) * r * 0.75)}" cy="${n(fy + Math.sin(b / 57.3) * r * 0.75)}" r="${n(r * 0.62)}" fill="${colour}"/>`).join(''),
      `<circle cx="${n(fx)}" cy="${n(fy)}" r="${n(r * 0.5)}" fill="#ffd95a"/>`);
  }
};

async function thing(name, paint, seed) {
  const p = new Painting(lit('noon', { sun: { x: 220 }, fog: 0 }), seed);
  paint(p)(0, 0, 1);
  // The game positions a thing by the centre of its lower edge.
  const whole = await render(p.toSvg(), [-110, -212, 220, 226], 2).png().toBuffer();
  await save(sharp(whole).trim({ threshold: 0 }), content(`things/${name}.png`));
}

export async function map() {
  fs.writeFileSync(content('map/suns.json'), JSON.stringify(Object.fromEntries(lands.flatMap((_, world) => [0, 1, 2, 3, 4].map(place => [`${world + 1}_${place + 1}`, sun(world, place)])))) + '\n');
  for (let world = 0; world < lands.length; world++) {
    for (let place = 0; place < 5; place++) await saveLand(land(world, place), `land_${world + 1}_${place + 1}`);
    const { tall, low, large, flowers } = lands[world];
    // The game expects three pictures of each kind. Some of them are the same.
    for (const [kind, paints] of Object.entries({ tall, low, large }))
      for (let i = 0; i < 3; i++) await thing(`${world + 1}_${kind}${i + 1}`, p => { const all = paints(p); return all[i % all.length]; }, world * 31 + i + 1);
    for (let i = 0; i < 3; i++) await thing(`${world + 1}_drift${i + 1}`, drift(flowers), world * 7 + i + 50);
  }
}
