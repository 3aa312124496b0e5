// The postcards: the nine lands of their map with the positions of the levels, the cards, and the paper plane: content/postcards/ and
// content/icons/postcard_*. The backgrounds of the levels are made by backgrounds.mjs.
import fs from 'node:fs';
import sharp from 'sharp';
import { content, random, render } from './lib.mjs';
import { lit } from './landscape/lights.mjs';
import { Kind, Painting, darker, lighter, mix, n } from './landscape/painting.mjs';
import * as things from './landscape/things.mjs';
import { paint } from './landscape/worlds.mjs';
import { lands } from './map.mjs';
import { around, middle as wide, ringed, saveLand } from './scene.mjs';

/** For each place: the land of the word map whose things it has, the colours of its ground and water, and the landscape on the card. */
const places = [
  { land: 1, ground: '#93cf6c', water: '#6cc8e0', seas: 'right', card: [1, 0, lit('spring', { sun: { x: 560 } })] },
  { land: 5, ground: '#b9a2ea', water: '#7fb8ec', rows: '#9a7fd8', card: [5, 0, lit('gold')] },
  { land: 2, ground: '#f4cd84', water: '#58bfc4', dunes: '#e8b566', card: [2, 1, lit('dawn')] },
  { land: 6, ground: '#a6dc7c', water: '#4cc6d2', seas: 'all', card: [6, 2, lit('spring', { sky: ['#2f8ae0', '#8fc4f0', '#ffe0c0'] })] },
  { land: 4, ground: '#e3b052', water: '#5fb0c4', card: [4, 0, lit('morning')] },
  { land: 3, ground: '#e9f2fc', water: '#8cc8ec', card: [3, 1, lit('dawn', { tint: '#f0e0f4' })] },
  { land: 8, ground: '#e3976a', water: '#4fb3b8', dunes: '#cf7d54', card: [8, 1, lit('sunset')] },
  { land: 7, ground: '#37628f', water: '#1f3f74', stars: true, card: [7, 1, lit('night', { sky: ['#08264f', '#0f5f6f', '#4fb09a'], haze: '#3f9a94', tint: '#86c4c0' })] },
  { land: 9, ground: '#9fce94', water: '#74b8e0', streets: '#e6e2ee', card: [9, 3, lit('gold', { sun: { x: 250 } })] },
];

/**
 * Each entry is a function, so a landscape is painted only when it is called with a kind. The seed
 * 500 + i belongs to the position in `places`, so reordering the places changes the pictures.
 */
export const postcards = Object.fromEntries(places.map(({ card: [world, place, light] }, i) => [`postcard_${i + 1}`, kind => paint(world, place, kind, light, 500 + i)]));

/**
 * Distances on the map. `edge` is the height of the part that covers the next land, and `sky` the additional height for things near the upper end.
 */
const edge = 90, sky = 140, step = 172, first = 96, toCard = 214, afterCard = 176, start = 330, forAlbum = 230;
/** The shapes of the road: the x positions of its ten levels and of the next card. */
const bends = [
  [40, 200, 100, -100, -220, -60, 130, 220, 40, -150, 60],
  [-60, -210, -80, 120, 225, 70, -120, -225, -90, 110, -70],
  [120, -40, -215, -110, 90, 220, 110, -80, -210, -40, 110],
];

/** Returns the positions along the road, from its lower end upwards, and the height of the land. */
function road(number) {
  const xs = bends[number % bends.length], stops = [];
  // Heights count upwards from the lower end of the land. The first land starts higher, at 96 +
  // 330 = 426, which leaves room below the road.
  let y = first + (number ? 0 : start);
  for (const [i, x] of xs.entries()) {
    // The straight distance between two levels is kept near 172, but the rise is at least 92. In
    // the first land, x goes from 40 to 200, which would give a rise of 63, so 92 is used; from
    // 200 to 100 the rise is 140. The card, at index 10, has a fixed rise instead.
    if (i === 10) y += toCard;
    else if (i) y += Math.max(92, Math.sqrt(Math.max(0, step ** 2 - (x - xs[i - 1]) ** 2)));
    // Only the stored value is rounded; `y` keeps its fraction, so rounding errors don't add up
    // along the road.
    stops.push([x, Math.round(y)]);
  }
  return { places: stops, height: Math.round(y + afterCard + (number === places.length - 1 ? forAlbum : 0)) };
}

/**
 * Returns a curve through the midpoints between neighbouring points, with the points themselves as
 * control points. For (0,0), (100,0), (100,100) it runs through (50,0) and (100,50), so it cuts
 * the corner at (100,0). Only the first and last points are certain to be on it.
 */
const smooth = points => points.map(([x, y], i) => {
  if (!i) return `M${n(x)} ${n(y)}`;
  const [px, py] = points[i - 1];
  return `Q${n(px)} ${n(py)} ${n((px + x) / 2)} ${n((py + y) / 2)}`;
}).join('') + `L${n(points.at(-1)[0])} ${n(points.at(-1)[1])}`;

/** Draws a path as a bank of sand with light water around it. */
const bank = (path, width, colour, water) => [[width + 84, lighter(water, 0.14)], [width + 44, lighter(water, 0.3)], [width + 14, '#fdf1cf'], [width - 8, colour]]
  .map(([w, c]) => `<path d="${path}" fill="none" stroke="${c}" stroke-width="${w}" stroke-linecap="round" stroke-linejoin="round"/>`).join('');

/**
 * Returns the distance from a point to the nearest straight segment between neighbouring points,
 * not to the rounded curve of `smooth`. A list with fewer than two points has no segment and gives
 * Infinity, so it passes every test for enough room.
 */
function distance([x, y], points) {
  let nearest = Infinity;
  for (let i = 1; i < points.length; i++) {
    const [ax, ay] = points[i - 1], [bx, by] = points[i], dx = bx - ax, dy = by - ay;
    // `t` is the position of the closest point on the segment, limited to its two ends. The `|| 1`
    // avoids dividing by zero when both ends are the same; `t` is then 0.
    const t = Math.max(0, Math.min(1, ((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy || 1)));
    nearest = Math.min(nearest, Math.hypot(x - ax - t * dx, y - ay - t * dy));
  }
  return nearest;
}

const wavelet = (x, y, colour) => `<path d="M${n(x)} ${n(y)}q9 -10 18 0t18 0t18 0" fill="none" stroke="${colour}" stroke-width="4" stroke-linecap="round" opacity=".75"/>`;

/** Draws a land from above, like a paper map. The road is in the central part. The upper edge covers the next land. */
function land(number) {
  // `pick` takes its numbers from one seeded sequence, so a land looks the same in each run.
  // Adding, removing or reordering a call changes everything that is picked after it.
  const place = places[number], { places: stops, height } = road(number), chance = random(number + 300), pick = (a, b) => a + (b - a) * chance();
  const p = new Painting(lit(place.stars ? 'dusk' : 'noon', { sun: { x: 220 }, fog: 0, tint: place.stars ? '#b9c8f0' : '#ffffff' }), number + 40);
  // `at` turns a road position, with x from the centre and y upwards, into a picture position with
  // y downwards. The card is 176 below the top of its land, so it ends up at y = 90 + 176 = 266,
  // except in the last land, which is 230 higher. `strips` scales the counts below, so that the
  // density doesn't depend on the width.
  const top = edge, bottom = edge + height, at = ([x, y]) => [x + wide / 2, bottom - y], way = stops.map(at), strips = around / wide;
  const { ground, water } = place, sea = place.seas === 'all';
  // The picture continues at its other side, so shapes that may cross the right edge go through
  // `ringed`. Callers must pass an x near the right end of the picture only for such shapes, and
  // must not let a shape cross the left edge.
  const inside = [], lay = (x, shape) => inside.push(x > around - 320 ? ringed(shape) : shape);
  // Tells whether a point is on water, at least `room` away from the shore. On a land that is all
  // sea it is true everywhere and ignores `room`; a coast replaces it below.
  let isWet = () => sea;
  // Soft folds of the ground.
  for (let i = 0; i < 9 * strips; i++) {
    const y = pick(0, bottom), x = pick(0, around);
    // The centre is moved by 300, the largest radius, so a fold can't cross the left edge, which
    // `lay` doesn't check.
    if (!sea) lay(x + 300, `<ellipse cx="${n(x + 300)}" cy="${n(y)}" rx="${n(pick(150, 300))}" ry="${n(pick(40, 90))}" fill="${i % 2 ? lighter(ground, 0.3) : darker(ground, 0.12)}" opacity=".28"/>`);
  }
  if (place.seas === 'right') {
    // The coast doesn't touch the road. Another coast is far in the distance.
    const coast = [], beyond = [], xAt = y => { const i = Math.max(1, way.findIndex(stop => stop[1] < y)), [ax, ay] = way[i - 1], [bx, by] = way[i]; return ax + (bx - ax) * Math.max(-0.4, Math.min(1, (y - ay) / (by - ay || 1))); };
    for (let y = -40; y <= bottom + 60; y += 95) {
      // The rightmost position of the road within 60 above and below counts, so that a bend
      // between two coast points doesn't run into the water.
      coast.push([Math.max(xAt(y - 60), xAt(y), xAt(y + 60)) + pick(116, 190), y]);
      // The far coast is collected from bottom to top, against the direction of the near one, so
      // that both joined together go once around the water.
      beyond.unshift([pick(1480, 1640), y]);
    }
    // Both extend below the picture, so that their border isn't visible there.
    coast.push([coast.at(-1)[0], bottom + 160]);
    beyond.unshift([beyond[0][0], bottom + 160]);
    const near = (points, y) => points.filter(point => Math.abs(point[1] - y) < 100).map(point => point[0]);
    // A positive `room` asks for a place well inside the water, a negative one includes a strip of
    // land. With coasts at 700 and 1500, a room of 200 accepts x from 900 to 1300, and -40 accepts
    // 660 to 1540.
    isWet = ([x, y], room) => x > Math.min(...near(coast, y)) + room && x < Math.max(...near(beyond, y)) - room;
    // The second curve starts with a line instead of a move, so that both form one closed area.
    // The sand below uses the curves unjoined, so it doesn't run along the upper and lower ends.
    const [line, other] = [smooth(coast), smooth(beyond)], shape = `${line}${other.replace('M', 'L')}Z`;
    inside.push(`<path d="${shape}" fill="${water}" stroke="${lighter(water, 0.3)}" stroke-width="64"/><path d="${shape}" fill="${water}"/><path d="${line}${other}" fill="none" stroke="#fdf1cf" stroke-width="20"/>`);
  }
  if (place.rows) for (let i = 0; i < 12 * strips; i++) {
    const [x, y] = [pick(0, around), pick(40, bottom)], w = pick(180, 300);
    for (let r = 0; r < 6; r++) lay(x, `<path d="M${n(x + r * 9)} ${n(y + r * 22)}q${n(w / 2)} -26 ${n(w)} 0" fill="none" stroke="${r % 2 ? place.rows : lighter(place.rows, 0.25)}" stroke-width="12" stroke-linecap="round" opacity=".8"/>`);
  }
  if (place.dunes) for (let i = 0; i < 26 * strips; i++) {
    const x = pick(0, around);
    lay(x, `<path d="M${n(x)} ${n(pick(30, bottom))}q${n(pick(40, 80))} ${n(pick(-34, -20))} ${n(pick(120, 200))} 0" fill="none" stroke="${place.dunes}" stroke-width="7" stroke-linecap="round" opacity=".7"/>`);
  }
  if (place.streets) {
    const blocks = 20, lines = [];
    for (let i = 0; i < 7; i++) {
      // Five heights are used in turn for eight points. Parts 0 and 5, the left and right edges,
      // both take `ys[0]`, and the points beyond them repeat too, so the street meets itself.
      const y = 70 + i * (bottom / 7) + pick(-20, 20), ys = [y, ...[1, 2, 3, 4].map(() => y + pick(-40, 40))];
      // The street goes on beyond both edges, where the picture continues on its other side. Otherwise its ends don't meet there.
      lines.push(`M${[-1, 0, 1, 2, 3, 4, 5, 6].map(part => `${part * around / 5} ${n(ys[(part + 5) % 5])}`).join('L')}`);
    }
    for (let i = 0; i < blocks; i++) lines.push(`M${n(60 + i * around / blocks)} -10l${n(pick(-60, 60))} ${bottom + 20}`);
    inside.push(`<path d="${lines.join('')}" fill="none" stroke="${place.streets}" stroke-width="20" stroke-linejoin="round" opacity=".85"/>`);
  }
  const ponds = [];
  // The number of attempts is limited, since a land may not have room for all ponds. The islets
  // and the things below work in the same way.
  if (!place.seas) for (let i = 0; i < 40 * strips && ponds.length < 3 * strips; i++) {
    // This `at` is a position and hides the function of the same name inside the loop. A pond
    // reaches 46 + 64 = 110 sideways, so with a margin of 120 it never crosses an edge.
    const at = [pick(120, around - 120), pick(160, bottom - 140)];
    if (distance(at, way) < 190 || ponds.some(([x, y]) => Math.abs(y - at[1]) < 330 && Math.abs(x - at[0]) < 640)) continue;
    ponds.push(at);
    const [x, y] = at, path = `M${n(x - 46)} ${n(y)}Q${n(x)} ${n(y + pick(-30, 30))} ${n(x + 46)} ${n(y + pick(-14, 14))}`;
    for (const [w, c] of [[128, mix(ground, '#fdf1cf', 0.6)], [108, lighter(water, 0.25)], [84, water]]) inside.push(`<path d="${path}" fill="none" stroke="${c}" stroke-width="${w}" stroke-linecap="round"/>`);
  }
  // Where the road leads over water, it goes from island to island.
  const dry = [];
  if (sea) for (let i = 0; i < stops.length;) {
    // An island carries one or two levels. The limit 10 - i keeps the card on an island of its
    // own, and the card needs its own case, because 10 - 10 = 0 would never end the loop.
    const many = i === 10 ? 1 : Math.min(10 - i, 1 + Math.floor(pick(0, 1.8)));
    dry.push(way.slice(i, i + many));
    i += many;
  }
  const islets = [];
  if (place.seas) for (let i = 0; i < 200 * strips && islets.length < 9 * strips; i++) {
    const at = [pick(120, around - 120), pick(120, bottom - 60)];
    if (isWet(at, 200) && distance(at, way) > 215 && !islets.some(([x, y]) => Math.hypot(x - at[0], y - at[1]) < (sea ? 230 : 340))) islets.push(at);
  }
  // A single position has no length, so it becomes a short line of 60, which the round ends turn
  // into an oval island.
  const islands = dry.map(points => { const path = points.length > 1 ? smooth(points) : `M${n(points[0][0] - 30)} ${n(points[0][1])}h60`; return [path, points.length > 1 ? 190 : 176]; }).concat(islets.map(([x, y]) => [`M${n(x - 26)} ${n(y)}h52`, 84]));
  // All islands are drawn layer by layer, from the light water to the ground. Otherwise the wide
  // water ring of one island would cover the sand of its neighbour. This relies on `bank`
  // returning exactly four paths in that order.
  for (const [i, layer] of [0, 1, 2, 3].entries()) for (const [path, width] of islands) inside.push(bank(path, width, ground, water).split('<path').slice(1)[layer].replace(/^/, '<path'));
  for (let i = 0; i < (place.seas ? 46 * strips : 0); i++) {
    const spot = [pick(0, around), pick(40, bottom)];
    if (isWet(spot, 130) && distance(spot, way) > 170 && !islets.some(([x, y]) => Math.hypot(x - spot[0], y - spot[1]) < 110)) inside.push(wavelet(...spot, lighter(water, 0.55)));
  }
  if (place.stars) for (let i = 0; i < 150 * strips; i++) inside.push(`<circle cx="${n(pick(0, around))}" cy="${n(pick(0, bottom))}" r="${n(pick(1, 3))}" fill="#dff4ff" opacity="${n(pick(0.2, 0.8))}"/>`);
  // The border has 31 points for 26 swings and begins two points before the left edge. Points 2
  // and 28, at x = 0 and x = `around`, share a swing, so the torn edge fits together at the sides.
  const swings = Array.from({ length: 26 }, () => pick(-26, 26)), border = smooth(Array.from({ length: 31 }, (_, i) => [(i - 2) * around / 26, top - 24 + swings[i % 26]]));
  p.add(`<g ${p.clip(`${border}V${bottom + 2}H-300Z`)}><rect x="-10" width="${around + 20}" height="${bottom + 2}" fill="${sea ? water : ground}"/>${inside.join('')}</g>`, `<path d="${border}" fill="none" stroke="#ffffff" stroke-width="12" opacity=".95"/>`);

  // Things must not cover the road or the cards.
  const { tall, low, large, shore = large } = lands[place.land], own = { tall: tall(p), low: low(p), large: large(p) }, spots = [];
  // Boats are on the water.
  if (sea) own.low.pop();
  // With the two tents of this land, the pyramids make up half of the large things to choose from.
  if (number === 2) own.large = [pyramid(p), pyramid(p), ...own.large];
  const card = at(stops[10]), firstCard = number ? null : [wide / 2 - 130, bottom - 175];
  // Islets get their things first and without any test, so that the later candidates keep away
  // from them.
  for (const [i, [x, y]] of islets.entries()) spots.push([i % 6 === 1 ? shore(p)[0] : own.tall[i % own.tall.length], [x + pick(-14, 14), y + 10], 1.05]);
  for (let i = 0; i < 900 * strips && spots.length < 74 * strips; i++) {
    const kind = i % 11 === 0 ? 'large' : i % 3 === 0 ? 'low' : 'tall', spot = [pick(0, around), pick(90, bottom - 6)], size = kind === 'large' ? pick(0.95, 1.2) : pick(0.75, 1.1);
    // Things stand upwards from their position, so a second point higher up is tested too.
    // Otherwise a tree below the road could cover it with its crown.
    const room = kind === 'large' ? 130 : 92, up = [spot[0], spot[1] - (kind === 'low' ? 20 : 80) * size];
    if (distance(spot, way) < room || distance(up, way) < room - 10) continue;
    // The area kept free reaches further below a card than above it, 230 against 130, because
    // things below it extend upwards.
    if ([card, firstCard].some(c => c && Math.abs(c[0] - spot[0]) < 215 && spot[1] > c[1] - 130 && spot[1] < c[1] + 230)) continue;
    // The negative room counts 40 units of the shore as water, so that nothing stands on the edge
    // of the coast.
    const wet = isWet(spot, -40);
    // Vertical distances count 1.4 times, so things may stand closer behind each other than side
    // by side: 54 apart sideways, but about 39 in height.
    if (spots.some(([, [x, y], s]) => Math.hypot(x - spot[0], (y - spot[1]) * 1.4) < (kind === 'large' || s > 1.15 || wet ? 120 : 54))) continue;
    if (ponds.some(([x, y]) => Math.abs(x - spot[0]) < 130 && Math.abs(y - spot[1] + 14) < 78)) continue;
    // Most candidates on water are dropped, so that boats stay rare. The others must be clear of
    // the road, the shore and the islets.
    if (wet && (i % (sea ? 19 : 5) || distance(spot, way) < 190 || !isWet(spot, 110) || islets.some(([x, y]) => Math.hypot(x - spot[0], y - spot[1]) < 130))) continue;
    spots.push([wet ? boat(p) : own[kind][Math.floor(pick(0, own[kind].length))], spot, wet ? size * 0.8 : size]);
  }
  // Tall things must not cover the start of the road in the next land either.
  const onward = [way.at(-1), ...number + 1 < places.length ? road(number + 1).places.slice(0, 2).map(([x, y]) => at([x, height + y])) : []];
  // The next land's first level is at y = 90 - 96 = -6, just above this one, so tall things are
  // tested at three heights. Sorting by y draws the lower things last, in front of those behind
  // them.
  const seen = spots.filter(([, [x, y], size]) => [0, 70, 140].every(up => distance([x, y - up * size], onward) >= 66)).sort((a, b) => a[1][1] - b[1][1]);
  for (const [thing, [x, y], size] of seen) {
    const before = p.shapes.length;
    thing(x < 150 ? x + around : x, y, size);
    // A thing near the left edge was drawn at the right edge instead, as `ringed` expects. Its
    // shapes are taken out of the painting again and put back as one ringed shape.
    if (x < 150 || x > around - 150) p.add(ringed(p.shapes.splice(before).join('')));
  }
  // The folds of the paper. Between the streets of the city, they look like mistakes.
  if (!place.streets) {
    for (let y = bottom - 320; y > top; y -= 320) p.add(`<path d="M0 ${y}H${around}" stroke="#fff" stroke-width="3" opacity=".22"/><path d="M0 ${y + 3}H${around}" stroke="#0a1433" stroke-width="2" opacity=".06"/>`);
    for (const x of [0, 1, 2, 3]) p.add(`<path d="M${wide / 2 + x * around / 4} ${top}V${bottom}" stroke="#fff" stroke-width="3" opacity=".2"/>`);
  }
  return { svg: p.toSvg(), stops, height, tall: bottom };
}

const boat = p => (x, y, size) => p.add(`<g transform="translate(${n(x)} ${n(y)}) scale(${n(size)})"><ellipse cy="2" rx="40" ry="8" fill="#ffffff" opacity=".35"/>
  <path d="M-30 -13H32Q25 2 11 2H-14Q-25 2 -30 -13Z" fill="#c4614a"/><path d="M2 -18V-80Q38 -46 31 -18Z" fill="#fffaf0"/><path d="M-3 -18V-72Q-28 -44 -25 -18Z" fill="#ffd98c"/></g>`);
const pyramid = p => (x, y, size) => p.add(`<g transform="translate(${n(x)} ${n(y)}) scale(${n(size * 1.25)})"><ellipse cy="3" rx="74" ry="9" fill="#0a1433" opacity=".16"/>
  <path d="M-70 2L0 -96L70 2Z" fill="#f6d48a"/><path d="M0 -96L70 2H18Z" fill="#d9a558"/><path d="M-54 -20H10M-38 -42H6M-22 -64H3" stroke="#e3ba6c" stroke-width="4"/></g>`);

/** Saves a card: a photograph with a white border. If it was sent, it has a stamp and its full colours. */
async function card(number, sent) {
  // The photo area is 300 - 28 = 272 by 180 units. The part of the landscape has the same
  // proportions, and the scale makes it 544 by 360 pixels, to match the frame drawn at twice its
  // size.
  const w = 300, h = 208, inner = 14, painted = render(postcards[`postcard_${number + 1}`](Kind.still).toSvg(), [40, 560, 820, 820 * (h - 2 * inner) / (w - 2 * inner)], (w - 2 * inner) * 2 / 820).removeAlpha();
  // A card that wasn't sent is pale: after the colours are weakened, black becomes 104 and white
  // about 244.
  const photo = await (sent ? painted : painted.modulate({ saturation: 0.25, brightness: 1.12 }).linear(0.55, 104)).png().toBuffer();
  const frame = `<rect x="16" y="20" width="${w}" height="${h}" rx="12" fill="#0a1433" opacity=".10"/><rect x="12" y="15" width="${w}" height="${h}" rx="12" fill="#0a1433" opacity=".14"/><rect x="10" y="10" width="${w}" height="${h}" rx="10" fill="#fffdf6"/>`;
  const teeth = Array.from({ length: 7 }, (_, i) => [[0, i], [6, i], [i, 0], [i, 6]]).flat().map(([x, y]) => `<circle cx="${x * 8}" cy="${y * 8}" r="2.600" fill="#fffdf6"/>`).join('');
  const stamp = `<g transform="translate(246 22) rotate(3)"><rect width="48" height="48" fill="#fffdf6"/><rect x="5" y="5" width="38" height="38" fill="#9fdcf0"/><path d="M5 34L18 18L27 28L34 21L43 32V43H5Z" fill="#4fa87a"/><circle cx="33" cy="14" r="5" fill="#ffd95a"/>${teeth}</g>
    <g fill="none" stroke="#2a3f78" stroke-width="2.600" opacity=".75"><circle cx="232" cy="62" r="19"/><circle cx="232" cy="62" r="12"/><path d="M160 50q9 -7 18 0t18 0t14 0M158 60q9 -7 18 0t18 0t16 0M160 70q9 -7 18 0t18 0t14 0"/></g>`;
  const [fw, fh] = [w + 24, h + 28];
  const picture = sharp(await render(frame, [0, 0, fw, fh], 2).png().toBuffer())
    .composite([{ input: photo, left: (10 + inner) * 2, top: (10 + inner) * 2 }, ...sent ? [{ input: await render(stamp, [0, 0, fw, fh], 2).png().toBuffer() }] : []]);
  // The composed picture is encoded once before it is reduced to a palette. The name with `_b` is
  // the card that wasn't sent.
  await sharp(await picture.png().toBuffer()).png({ palette: true, quality: 94, effort: 7 }).toFile(content(`icons/postcard_${number + 1}${sent ? '' : '_b'}.png`));
}

/** A paper plane, folded from a letter and pointing up. */
const plane = `<path d="M4 -52L46 40L12 26Z" fill="#0a1433" opacity=".12" transform="translate(5 8)"/><path d="M0 -54L-44 38L-10 22Z" fill="#ffffff"/><path d="M0 -54L44 38L12 22Z" fill="#f3f6fd"/><path d="M0 -54L-10 22L0 48L12 22Z" fill="#b9c8e4"/><path d="M0 -54L0 48L12 22Z" fill="#d8e2f4"/>
  <g stroke-width="7" fill="none"><path d="M-2 -50L-42 34" stroke="#fff"/><path d="M-2 -50L-42 34" stroke="#e8546a" stroke-dasharray="11 22"/><path d="M-2 -50L-42 34" stroke="#4f8fe0" stroke-dasharray="11 22" stroke-dashoffset="-16.500"/>
  <path d="M2 -50L42 34" stroke="#fff"/><path d="M2 -50L42 34" stroke="#e8546a" stroke-dasharray="11 22"/><path d="M2 -50L42 34" stroke="#4f8fe0" stroke-dasharray="11 22" stroke-dashoffset="-16.500"/></g>`;

export async function travel() {
  const made = places.map((_, i) => land(i));
  // The picture starts 140 above the land, since things near its upper end extend beyond it.
  for (const [i, { svg, tall }] of made.entries()) await saveLand(render(svg, [0, -sky, around, sky + tall], 1), `postcards/land_${i + 1}`, { palette: true, quality: 92, effort: 7 });
  // The stops are saved in road positions, upwards from the lower end of the land, not in picture
  // positions. `dark` is left out for lands without stars, because JSON.stringify skips undefined
  // values.
  fs.writeFileSync(content('postcards/lands.json'), `[\n${made.map(({ stops, height }, i) => `  ${JSON.stringify({ height, dark: places[i].stars, stops })}`).join(',\n')}\n]\n`);
  for (let i = 0; i < places.length; i++) { await card(i, true); await card(i, false); }
  await render(plane, [-60, -64, 120, 124], 2).png({ compressionLevel: 9 }).toFile(content('postcards/plane.png'));
}
