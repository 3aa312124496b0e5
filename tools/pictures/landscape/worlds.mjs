// Ten worlds; each paints five places of its own. `v` (0 to 4) chooses the place, its season and what stands there.
import { Kind, Painting, darker, height, lighter, mix, n, width } from './painting.mjs';
import { lit } from './lights.mjs';
import * as things from './things.mjs';

/**
 * These painters are called by bare name in the scenes below. The rarer ones, such as rows, mesas
 * or hut, stay behind the things prefix, so a new one works either way.
 */
const { tree, pine, cypress, birch, palm, cactus, bush, rock, flowers, grass, cottage, windmill, lighthouse, sailboat, balloon, birds, aurora } = things;

/**
 * Works from the sky down to the foreground, because later shapes cover earlier ones. Every scene
 * function here keeps that order, so moving a call changes what hides what, not just when it is
 * drawn.
 */
function meadow(p, v) {
  // Tables like these are indexed directly by v, so each needs exactly one entry for every place
  // from 0 to 4. A missing entry would pass undefined on as a colour. With v = 3 the grass is
  // '#7fae55' and the leaves are '#c98a3f'.
  const green = ['#58b868', '#6cc05a', '#8cba4a', '#7fae55', '#5aa56a'][v], leaves = ['#3fa05a', '#ff9fc0', '#6fa843', '#c98a3f', '#3d8f62'][v];
  if (v === 1) [p.live.falls, p.live.leaves] = ['petals', ['#ffd0e0', '#ff9fc0', '#ffffff']];
  p.sky();
  p.clouds(v === 4 ? 3 : 6);
  if (v === 1) balloon(p, 0.6, ['#ff7b6b', '#ffd45e'])(170, 520, 0.8);
  p.range(800, 210, 5, '#7f9fc9', 0.12);
  p.land(p.ridge(775, 34, 1.5), mix(green, '#5fa5a0', 0.5), 0.3);
  p.mist(850, 60, 0.45);
  // ridge hands back a function from x to y. The same curve plants the pines, bounds the land and
  // tells the windmill and cottage how high the ground is at their x, so they follow it if the
  // numbers change.
  const far = p.ridge(835, 30, 1.2);
  // The pines go in before the land that shares their ridge, so the fill comes over their feet.
  // The leafy trees further down are added after it and stand on the slope instead.
  p.along(far, 46, pine(p, '#3f8f72', 0.42), { size: [0.3, 0.5] });
  p.land(far, green, 0.5);
  if (v === 0 || v === 3) windmill(p, 0.62)(730, far(730) + 12, 0.85);
  // Place 0 has only the windmill, place 3 has both buildings, and the other three have only the
  // cottage.
  if (v !== 0) cottage(p, 0.62, v === 2 ? '#b9654a' : '#d8674e')(150, far(150) + 22, 0.95);
  p.along(far, 7, tree(p, leaves, 0.56), { drop: 40, size: [0.5, 0.75], from: 210, to: 690 });
  // The bank starts and ends outside the picture at x = -20. Its control point rises a little with
  // v, from y 930 at place 0 to 914 at place 4. The lower edge at 1120 disappears under the near
  // land, whose ridge lies around 1035.
  p.water(935, 1120, '#5cbbe8', { bank: `M-20 960Q200 ${930 - v * 4} 480 942T920 975V1120H-20Z` });
  const near = p.ridge(1035, 26, 0.9);
  // The big trees are kept to the two sides, up to 220 and from 690, which leaves the middle open
  // to the water and the far hill.
  p.along(near, 9, tree(p, leaves, 0.78), { drop: 14, size: [0.9, 1.25], from: -10, to: 220 });
  p.along(near, 8, tree(p, leaves, 0.78), { drop: 14, size: [0.9, 1.25], from: 690, to: 910 });
  p.land(near, green, 0.8);
  p.along(near, 14, bush(p, v === 1 ? '#5fb85e' : mix(leaves, green, 0.5), 0.88), { drop: 90, size: [0.6, 1.1] });
  const front = p.ridge(1215, 24, 1.1);
  p.land(front, mix(green, '#2f8d58', 0.35), 1);
  if (v === 2) things.rows(p, front, height, ['#f3cf58', '#eac048'], '#a3a544', 1, 560, 17);
  flowers(p, [['#ffffff', '#ffd85e', '#ff8fb1'], ['#ff9fc6', '#ffffff', '#c79bff'], ['#ff6a5c', '#ffd85e', '#ffffff'], ['#ffb04f', '#fff1c4', '#ff7d6b'], ['#b6d4ff', '#ffffff', '#ffe9a0']][v], 1235, 1490, 120);
  grass(p, mix(green, '#2f7d46', 0.4));
}

function coast(p, v) {
  const sea = ['#2fa0d8', '#2b8fd0', '#3a9fc9', '#5a78c4', '#3f6fc0'][v], grassy = ['#6cba62', '#7fbf5c', '#9ab755', '#7da065', '#5f9c72'][v], left = v % 2 === 0;
  // Odd places are built the other way round by sending x positions through this helper: 620 stays
  // 620 in an even place and becomes width - 620 in an odd one. That is separate from the mirrored
  // set further down, which has no entry for this world.
  const x = px => left ? px : width - px, cliff = '#e3c8a4';
  p.sky();
  p.clouds(6, 0.06, 0.36);
  birds(p, x(620), 520, 5);
  p.range(800, 90, 6, '#7c9ec6', 0.12);
  p.water(790, 1260, sea, { streaks: 130 });
  // Even places get two boats and odd ones three. The y values leave remainders 1, 2 and 0 when
  // divided by 3, so boats in one picture differ in sail colour whatever v is. At place 0 the
  // first is '#ffdf8c' and the second '#ff9d8c'.
  for (const [px, py, s] of [[640, 835, 0.45], [520, 905, 0.75], [790, 870, 0.55]].slice(0, 2 + v % 2)) sailboat(p, 0.7, ['#ffffff', '#ffdf8c', '#ff9d8c'][(v + Math.round(py)) % 3], true)(x(px), py, s);
  // A headland with steep sides, and a smaller one behind it.
  const headland = (top, reach, foot, depth) => {
    // Thirteen points run down the cliff from top + 30 to foot. The squared term draws the edge in
    // by up to 13 percent, so a reach of 400 ends near 348 at the foot, and the pick of up to 9
    // either way roughens it.
    const tone = p.shade(cliff, depth), points = Array.from({ length: 13 }, (_, i) => [reach * (1 - (i / 12) ** 2 * 0.13) + p.pick(-9, 9), top + 30 + (foot - top - 30) * i / 12]);
    const edge = points.map(([a, b]) => `L${n(x(a))} ${n(b)}`).join(''), body = `M${x(-30)} ${top - 46}Q${x(reach * 0.5)} ${top - 40} ${x(reach)} ${top + 30}${edge}L${x(-30)} ${foot + 26}Z`;
    p.add(`<path d="${body}" fill="${p.down(top, foot, [0, lighter(tone, 0.15)], [1, darker(tone, 0.28)])}"/>`);
    // The clip is an attribute put into each streak below. The streaks are slanted strips that may
    // start near the edge and run to foot + 20, and without the clip they would stick out over the
    // sea.
    const inside = p.clip(body);
    for (let i = 0; i < 16; i++) {
      const cx = p.pick(0, reach), w = p.pick(12, 40);
      p.add(`<path d="M${n(x(cx))} ${top}L${n(x(cx + w))} ${top}L${n(x(cx + w * 0.7))} ${foot + 20}L${n(x(cx + w * 0.2))} ${foot + 20}Z" fill="${darker(tone, 0.5)}" opacity=".1" ${inside}/>`);
    }
    // The turf is laid after the streaks so that it covers their upper ends. It reaches 3 units
    // beyond the cliff edge, which hides the seam there.
    const g = p.shade(grassy, depth);
    p.add(`<path d="M${x(-30)} ${top - 46}Q${x(reach * 0.5)} ${top - 40} ${x(reach + 3)} ${top + 32}Q${x(reach * 0.86)} ${top + 44} ${x(reach * 0.74)} ${top + 24}T${x(reach * 0.4)} ${top + 22}T${x(-30)} ${top + 20}Z" fill="${p.down(top - 46, top + 40, [0, lighter(g, 0.2)], [1, g])}"/>`,
      `<ellipse cx="${x(reach * 0.45)}" cy="${foot + 22}" rx="${reach * 0.62}" ry="7" fill="#fff" opacity=".5"/>`);
  };
  headland(775, 400, 862, 0.5);
  if (v === 1 || v === 3) cottage(p, 0.6, '#4f86c6')(x(250), 745, 0.6);
  headland(830, 270, 985, 0.75);
  // Place 2 is even, so x() would return these numbers unchanged, and the village and arch can use
  // plain coordinates. In an odd place they would land away from the headland. Of the others,
  // place 1 gets a windmill and 0, 3 and 4 a lighthouse.
  if (v === 2) {
    for (const [px, py, s] of [[60, 790, 0.8], [205, 798, 0.75], [132, 806, 1]]) cottage(p, 0.82, '#e0705a')(px, py, s);
    things.seaArch(p, cliff, 0.62)(690, 905, 1.35);
  } else (v === 1 ? windmill : lighthouse)(p, 0.85)(x(118), 795, 1.15);
  // Mirroring swaps the ends of the range: 10 and 230 become width - 10 and width - 230. Taking
  // the smaller and the larger keeps from below to.
  p.along(() => 800, 5, bush(p, grassy, 0.75), { from: Math.min(x(10), x(230)), to: Math.max(x(10), x(230)), size: [0.4, 0.8], drop: 12 });
  // The beach, with a seam of foam.
  const sand = p.shade('#f5d9a0', 0.95), shore = p.ridge(1150, 26, 0.8);
  // Both foam shapes go in before the sand, which then covers all but a strip above the shoreline:
  // a faint one of 22 units, and a brighter one that waves between 4 and 12.
  p.add(`<path d="${p.outline(px => shore(px) - 22)}" fill="#fff" opacity=".35"/>`, `<path d="${p.outline(px => shore(px) - 8 + 4 * Math.sin(px / 30))}" fill="#fff" opacity=".75"/>`);
  p.land(shore, '#f2d196', 0.95, { deep: 380 });
  for (let i = 0; i < 60; i++) p.add(`<ellipse cx="${n(p.pick(0, 900))}" cy="${n(p.pick(1200, 1490))}" rx="${n(p.pick(2, 7))}" ry="2.500" fill="${darker(sand, 0.25)}" opacity=".35"/>`);
  // x(0) serves as a test of the side. It is 0, and so false, when the headland is on the left,
  // which puts the rocks at 0 to 180. Otherwise it equals width, and they go to 720 to 900, again
  // below the headland.
  p.along(() => 1290, 5, rock(p, '#b7a692', 1), { from: x(0) ? 720 : 0, to: x(0) ? 900 : 180, drop: 90, size: [0.8, 1.7] });
  things.shells(p, 1250, 1480);
  grass(p, '#a9b860', 60);
}

function desert(p, v) {
  const sand = ['#f2bf74', '#f0b268', '#eeb57c', '#e99b62', '#d9a070'][v];
  p.sky();
  p.veils(v === 4 ? 4 : 9);
  if (v === 0) { balloon(p, 0.6, ['#4fb7c9', '#fff0d0'])(190, 470, 0.75); balloon(p, 0.4, ['#ff8a6b', '#ffe07a'])(770, 600, 0.45); }
  things.mesas(p, 845, ['#cf8458', '#d6805a', '#c98a6a', '#c06a5c', '#a9789a'][v], 0.28, v);
  // Paints one dune with its shade and returns the ridge, so the caller can plant cacti along the
  // same line. Folds are set to 0 because the shading is worked out here instead.
  const dune = (y, swing, depth, waves) => {
    const ridge = p.ridge(y, swing, waves);
    p.land(ridge, sand, depth, { folds: 0, deep: 260 });
    // The shaded side of each dune.
    const tone = darker(p.shade(sand, depth), 0.42), fill = p.down(y - swing, y + 90 + 60 * depth, [0, tone, 0.62], [1, tone, 0]);
    // Looks for crests in steps of 20. As y grows downwards, a crest is a point lower in number
    // than its left neighbour and no higher than its right one. The strict test on one side only
    // means a flat top is counted once: for 800, 790, 790, 800 just the first 790 passes.
    for (let x = 40; x < 860; x += 20) {
      if (!(ridge(x) < ridge(x - 20) && ridge(x) <= ridge(x + 20))) continue;
      // The sign of p.side is turned round, so the shade runs from the crest to the opposite side.
      // Its length grows with depth: 360 units for the front dune at depth 1, about 275 for the
      // one at 0.35.
      const reach = -p.side * (230 + 130 * depth), crest = [], side = [];
      for (let i = 0; i <= 24; i++) {
        // Both cubic factors matter: one makes the shade zero at the crest, the other zero at its
        // far end, so the two edges meet without a step. Halfway along at depth 1 it is 170 *
        // 0.875 * 0.875, about 130 units deep.
        const t = i / 24, px = x + reach * t, deep = (80 + 90 * depth) * (1 - (1 - t) ** 3) * (1 - t ** 3);
        crest.push(`${n(px)} ${n(ridge(px) + 1)}`);
        side.push(`${n(px - reach * 0.16 * Math.sin(t * 3.14))} ${n(ridge(px) + 1 + deep)}`);
      }
      // The outline runs out along the crest line and back along the shade's lower edge, hence the
      // reversal. reverse changes the array in place, which does no harm as both arrays are made
      // anew for every crest.
      p.add(`<path d="M${crest.join('L')}L${side.reverse().join('L')}Z" fill="${fill}"/>`);
    }
    return ridge;
  };
  dune(805, 30, 0.35, 1.6);
  p.mist(880, 50, 0.4);
  // The arch comes before the middle dune, whose ridge lies around 870, so that sand rises over
  // its feet at 925.
  if (v === 2) things.arch(p, '#c9805c', 0.5)(600, 925, 1.9);
  const middle = dune(870, 44, 0.55, 1.1);
  // Odd places get an oasis with palms on both banks, and the right-hand group is passed -1 to
  // turn it the other way. Even places stay dry with cacti on the middle dune, and place 4 adds a
  // tent.
  if (v % 2) {
    p.water(985, 1080, '#3fb4b8', { bank: 'M60 1010Q260 968 520 990T860 1020Q800 1070 470 1072T60 1010Z', streaks: 30 });
    p.along(() => 1000, 4, palm(p, 0.72), { from: 60, to: 240, size: [0.7, 1] });
    p.along(() => 1004, 4, palm(p, 0.72, -1), { from: 680, to: 850, size: [0.7, 1] });
  } else {
    p.along(middle, 9, cactus(p, 0.66), { drop: 70, size: [0.4, 0.75] });
    if (v === 4) things.tent(p, 0.7, '#e8705a')(180, 950, 1);
  }
  const near = dune(1050, 40, 0.8, 0.9);
  p.along(near, 2, cactus(p, 0.9), { from: 10, to: 190, drop: 90, size: [1, 1.7] });
  p.along(near, 2, cactus(p, 0.9), { from: 720, to: 890, drop: 90, size: [1, 1.7] });
  dune(1240, 30, 1, 1.1);
  p.along(() => 1330, 7, rock(p, darker(sand, 0.15), 1), { drop: 150, size: [0.6, 1.4] });
  p.along(() => 1400, 9, bush(p, '#93a862', 1), { drop: 95, size: [0.6, 1.2] });
  grass(p, '#b5a25a', 46);
}

function snow(p, v) {
  const white = ['#dcebfa', '#d3e6fb', '#e2e4fb', '#f0dfe8', '#cfe0f7'][v];
  p.sky();
  if (v === 4) aurora(p, ['#58f0b4', '#7fa8ff']);
  p.clouds(v === 4 ? 2 : 5);
  p.range(830, 380, 4, '#6f8fc0', 0.25, { snow: 0.45 });
  p.range(850, 230, 5, '#5f82b8', 0.42, { snow: 0.35 });
  p.mist(840, 70, 0.6);
  const far = p.ridge(850, 26, 1.4);
  p.along(far, 60, pine(p, '#3d7f8c', 0.5, true), { size: [0.35, 0.6] });
  // Place 0 skips both nearer lands below, so this slope has to serve as the whole floor. A deep
  // of 900 from a ridge near 850 carries it past the bottom of the picture, and the river is then
  // laid on top.
  p.land(far, white, v === 0 ? 0.85 : 0.55, { folds: 1, deep: v === 0 ? 900 : 300 });
  if (v !== 1) cottage(p, 0.8, '#8c5a4a', '#b98058')(v % 2 ? 170 : 720, far(v % 2 ? 170 : 720) + 45, 1.15);
  if (v === 1 || v === 3) p.water(950, 1090, '#7fbbe6', { bank: 'M70 1000Q300 950 560 965T850 1010Q760 1066 460 1062T70 1000Z', streaks: 34 });
  // The ridge is needed in place 0 too: its land is left out there, but the two groups of pines
  // still stand along it.
  const near = p.ridge(1035, 30, 1);
  p.along(near, 9, pine(p, '#2f7486', 0.8, true), { from: -20, to: 210, drop: 20, size: [1, 1.7] });
  p.along(near, 9, pine(p, '#2f7486', 0.8, true), { from: 690, to: 920, drop: 20, size: [1, 1.7] });
  if (v === 0) winding(p, far, white, v, '#8fc6ea');
  else p.land(near, white, 0.8);
  if (v === 2) things.snowman(p, 0.95)(120, 1170, 1.1);
  if (v !== 0) p.land(p.ridge(1220, 26, 1.2), white, 1);
  p.along(() => 1360, 6, pine(p, '#2c6c80', 1, true), { from: -40, to: 90, drop: 150, size: [1.6, 2.4] });
  p.along(() => 1380, 6, pine(p, '#2c6c80', 1, true), { from: 810, to: 940, drop: 150, size: [1.6, 2.4] });
  p.live.falls = 'snow';
  // Flakes are drawn into the picture only for Kind.still. For any other kind the condition fails
  // on the first pass, and p.live.falls alone says that snow falls.
  for (let i = 0; i < 130 && p.kind === Kind.still; i++) p.add(`<circle cx="${n(p.pick(0, 900))}" cy="${n(p.pick(0, 1500))}" r="${n(p.pick(1.5, 4.5))}" fill="#fff" opacity="${n(p.pick(0.3, 0.8))}"/>`);
}

/** A river that winds towards the viewer from behind a crest. Wide windows only show its distant bends. */
function winding(p, crest, floor, v, colour = '#4fa3c4') {
  // Sets up a simple perspective in which a point at distance away is drawn at horizon + deep /
  // away. Distance 1 gives y = 1530, just past the bottom. If the crest at x = 450 is 857, top is
  // 860, horizon 826 and deep 704, and the river begins at distance 704 / 34, about 20.7.
  const bend = v % 2 ? 1 : -1, top = crest(450) + 3, horizon = top - 34, deep = 1530 - horizon;
  const river = extra => {
    // Dividing by away shrinks the sway and the width together. The half width is 165 at distance
    // 1 but only about 8 at 20.7, and the sine carries the middle line from side to side on the
    // way. s picks the left bank with -1 and the right with 1.
    const side = s => away => `${n(450 + (bend * Math.sin(0.94 * (away - 1.7)) * (200 + 45 * away) + s * 165 * extra) / away)} ${n(horizon + deep / away)}`;
    // Distances fall by a constant ratio from the farthest to exactly 1, since the exponent goes
    // from 1 to 0. Starting at 20.7, each step is about 3.5 percent nearer, which keeps the
    // distant bends from taking too few points.
    const steps = Array.from({ length: 90 }, (_, i) => (deep / (top - horizon)) ** (1 - i / 89));
    return `M${[...steps.map(side(-1)), ...steps.toReversed().map(side(1))].join('L')}Z`;
  };
  // The same river, 13 percent wider and darker than the floor, goes underneath and shows as a rim
  // along the water, about 21 units on each side at the bottom.
  p.add(`<path d="${river(1.13)}" fill="${darker(p.shade(floor, 0.8), 0.25)}" opacity=".7"/>`);
  p.water(top, 1500, colour, { bank: river(1), streaks: 90 });
}

function autumn(p, v) {
  const leaves = [['#f0a23c', '#e2693a', '#f3c64f'], ['#f3bd45', '#e98a35', '#c9b24a'], ['#d9503f', '#f08a45', '#b8433f'], ['#e8743b', '#c9503f', '#f0b04a'], ['#c97a4a', '#b8566a', '#dca05a']][v];
  p.live.falls = 'leaves';
  p.live.leaves = leaves;
  const floor = ['#c9a648', '#b5b04e', '#c58a48', '#c47c4a', '#a8766a'][v], kind = v % 2 ? birch : tree;
  p.sky();
  p.clouds(5);
  p.range(810, 240, 5, '#8a8fc0', 0.14, { snow: v === 1 ? 0.3 : 0 });
  // Each wooded ridge is finished with its own land and mist before the nearer one starts, so haze
  // lies between the two.
  for (const [y, depth] of [[770, 0.3], [830, 0.48]]) {
    const ridge = p.ridge(y, 32, 1.4);
    // along takes any function of x, y and size, so this one decides anew for each plant: about
    // three in ten are pines, the rest trees in one of the three leaf colours. Sizes follow depth,
    // from 0.395 to 0.57 on the far ridge and 0.44 to 0.642 on the near one.
    p.along(ridge, 70, (x, ty, s) => (p.random() < 0.3 ? pine(p, '#4f8068', depth) : tree(p, leaves[Math.floor(p.random() * 3)], depth))(x, ty + 8, s), { size: [0.32 + depth * 0.25, 0.45 + depth * 0.4] });
    p.land(ridge, mix(floor, leaves[0], 0.3), depth);
    p.mist(y + 70, 46, 0.35);
  }
  const bank = p.ridge(905, 18, 1);
  p.land(bank, floor, 0.62);
  // Places 1 and 4 have a closed lake, the others a river that starts at the crest of bank.
  // winding reads that ridge, so it must be the one just painted.
  if (v === 1 || v === 4) p.water(940, 1200, '#4fa3c4', { bank: 'M90 1000Q190 938 440 944T800 985Q860 1050 700 1105T330 1130Q70 1090 90 1000Z', streaks: 70 });
  else winding(p, bank, floor, v);
  if (v === 2 || v === 4) cottage(p, 0.75, '#7d4d52')(v === 2 ? 730 : 170, 960, 1.05);
  for (const [from, to] of [[-30, 200], [700, 930]]) {
    // Nearer rows are larger and pulled towards the edges by a quarter of their distance below
    // 985. At y = 1230 that is 61.25, so the left group ends at 138.75 and the right one starts at
    // 761.25, which widens the view from 500 to 622.5 units.
    for (const [y, depth, s] of [[985, 0.75, 1], [1090, 0.88, 1.4], [1230, 1, 1.9]])
      p.along(() => y, 5, (x, ty, size) => kind(p, leaves[Math.floor(p.random() * 3)], depth)(x, ty, size), { from: from + (from > 0 ? (y - 985) * 0.25 : 0), to: to - (from < 0 ? (y - 985) * 0.25 : 0), drop: 50, size: [s * 0.85, s * 1.2] });
  }
  for (let i = 0; i < 150; i++) {
    // Fallen leaves grow towards the viewer, from a radius of 2 at y = 1000 to 6.5 at 1495. s has
    // already been through n and is multiplied again below, so whatever n returns must still
    // convert to a number.
    const y = p.pick(1000, 1495), x = p.pick(0, 900), s = n(2 + (y - 1000) / 110);
    p.add(`<ellipse cx="${n(x)}" cy="${n(y)}" rx="${s}" ry="${n(s * 0.55)}" transform="rotate(${n(p.pick(-50, 50))} ${n(x)} ${n(y)})" fill="${p.shade(leaves[i % 3], 1)}" opacity=".9"/>`);
  }
  things.mushrooms(p, 1380, 1480, 6);
  grass(p, mix(floor, '#a5562f', 0.3), 70);
}

function lavender(p, v) {
  const bloom = ['#9b7be0', '#a978dd', '#8f78e6', '#b878cf', '#8a78d8'][v], soil = '#86b06c', tulips = ['#f2566b', '#ffc54a', '#f793b4', '#fff0dc'];
  p.sky();
  p.clouds(5);
  p.range(800, 150, 6, '#8f9fd0', 0.12);
  p.land(p.ridge(775, 30, 1.5), '#8fbf8a', 0.3);
  const far = p.ridge(825, 26, 1.2);
  p.along(far, 26, tree(p, '#5f9f62', 0.42), { size: [0.25, 0.42], drop: 8 });
  p.land(far, '#a5c46f', 0.48);
  // Place 3 uses the four tulip colours here and in the near field, so the two must be changed
  // together. Place 1 turns yellow only in the near rows and keeps its bloom colour in the
  // distance.
  things.rows(p, far, 900, v === 3 ? tulips : [mix(bloom, '#c9a9ff', 0.3)], soil, 0.55, 300 + v * 80, 26);
  // The house stands left in odd places and right in even ones. The balloon of place 2 and the
  // windmill of place 3 have fixed positions on the opposite side, so changing this rule would put
  // them over the house.
  const house = v % 2 ? 190 : 700;
  cottage(p, 0.68, '#d07a52', '#fbe7c4')(house, 905, 1.15);
  // The offsets leave a gap from -72 to 74 around the house, so the cypresses frame it and don't
  // cover it.
  for (const dx of [-95, -72, 74, 98, 120]) cypress(p, '#3f8a60', 0.7)(house + dx, 912, p.pick(0.8, 1.2));
  const near = p.ridge(925, 12, 0.7);
  p.land(near, soil, 0.7, { folds: 0 });
  things.rows(p, near, height, v === 1 ? ['#f5cf4a'] : v === 3 ? tulips : [bloom], soil, 0.95, 330 + v * 60, 17);
  if (v === 2) balloon(p, 0.6, ['#b37bf0', '#ffe39a'])(160, 480, 0.85);
  if (v === 3) windmill(p, 0.66)(720, 880, 0.8);
  flowers(p, v === 1 ? ['#f3d257', '#ffffff'] : ['#ff6a5c', '#ffffff', '#ffd85e'], 1380, 1495, 40);
  grass(p, '#7a8fc9', 80);
}

function islands(p, v) {
  const sea = ['#22b8cf', '#1fb0d6', '#2cb5b8', '#6a8fd8', '#2b8ab8'][v];
  p.sky();
  p.clouds(6, 0.06, 0.46);
  if (v === 2 || v === 3) things.volcano(p, 600 - v * 60, 800, 0.25);
  p.water(800, 1300, sea, { streaks: 130 });
  // Odd places flip only the x of each island: 190 becomes 710, 690 becomes 210 and 330 becomes
  // 570. The outline itself is not flipped. The list goes from far to near, with depth rising from
  // 0.35 to 0.6.
  for (const [x, y, w, tall, depth] of [[190, 812, 130, 95, 0.35], [690, 826, 170, 120, 0.48], [330, 862, 90, 46, 0.6]].map(([x, ...rest]) => [v % 2 ? 900 - x : x, ...rest])) {
    const green = p.shade('#3fae62', depth), sand = p.shade('#fbe3a8', depth);
    p.add(`<ellipse cx="${x}" cy="${y + 6}" rx="${w * 1.2}" ry="11" fill="#fff" opacity=".35"/><ellipse cx="${x}" cy="${y + 2}" rx="${w * 1.08}" ry="9" fill="${sand}"/>`,
      `<path d="M${x - w} ${y}Q${x - w * 0.7} ${y - tall * 0.9} ${x - w * 0.2} ${y - tall}Q${x + w * 0.3} ${y - tall * 0.9} ${x + w * 0.45} ${y - tall * 0.45}Q${x + w * 0.9} ${y - tall * 0.4} ${x + w} ${y}Z" fill="${p.down(y - tall, y, [0, lighter(green, 0.2)], [1, darker(green, 0.2)])}"/>`);
    // Six palms per island, alternating in direction and kept within nine tenths of its half
    // width. The scale rises with depth: at 0.35 it lies between 0.2625 and 0.42.
    for (let i = 0; i < 6; i++) palm(p, depth + 0.05, i % 2 ? 1 : -1)(x + p.pick(-0.9, 0.9) * w, y + 1, p.pick(0.25, 0.4) * (0.7 + depth));
  }
  // Huts stand in a row at places 0 and 4, starting at x = 110 and 560, each a little lower than
  // the last: 945, 952.6 and 960.2. The other three places get a sailboat instead, on the left
  // when v is odd.
  if (v === 0 || v === 4) for (const dx of [0, 95, 190]) things.hut(p, 0.75)((v ? 560 : 110) + dx, 945 + dx * 0.08, 0.8);
  else sailboat(p, 0.75, '#fff2c9')(v % 2 ? 200 : 690, 945, 0.95);
  const shore = p.ridge(1165, 30, 0.7);
  p.add(`<path d="${p.outline(x => shore(x) - 60)}" fill="${lighter(p.shade('#7fe8dc', 0.9), 0.1)}" opacity=".35"/>`, `<path d="${p.outline(x => shore(x) - 10 + 5 * Math.sin(x / 34))}" fill="#fff" opacity=".75"/>`);
  p.land(shore, '#fadf9f', 0.97, { deep: 380 });
  things.shells(p, 1260, 1480);
  const palms = [[[40, 1220, 2.1], [-25, 1330, 2.7], [905, 1230, 2.2]], [[-10, 1240, 2.5], [860, 1200, 1.7], [925, 1330, 2.6]], [[30, 1260, 2.6], [870, 1210, 1.9]], [[15, 1200, 1.8], [85, 1230, 1.4], [900, 1300, 2.8]], [[-15, 1280, 2.7], [850, 1210, 1.6], [910, 1250, 2.1]]][v];
  // A palm left of the middle gets 1 and one on the right gets -1, so the two sides are turned
  // opposite ways. Several stand outside the picture, at x = -25 or 925, and only part of them
  // reaches in.
  for (const [x, y, s] of palms) palm(p, 1, x < 450 ? 1 : -1)(x, y, s);
  p.along(() => 1440, 12, bush(p, '#3fa860', 1), { drop: 70, size: [0.9, 1.8], from: -20, to: 150 });
  p.along(() => 1440, 12, bush(p, '#3fa860', 1), { drop: 70, size: [0.9, 1.8], from: 750, to: 920 });
}

function stars(p, v) {
  const wood = ['#2f5f8f', '#2f7f86', '#5a5aa6', '#7a5a9c', '#3a6f9c'][v];
  p.sky();
  things.milkyWay(p, ['#8fb4ff', '#7ff0d8', '#d3a8ff', '#ffb3d0', '#a8d0ff'][v]);
  if (v === 1) aurora(p, ['#4ff0b8', '#4fc8f0']);
  if (v === 3) aurora(p, ['#ff8fc6']);
  p.veils(4, 0.25, 0.48);
  p.range(840, 330, 5, mix(wood, '#8f9fe0', 0.5), 0.3, { snow: v === 4 ? 0.4 : 0.2 });
  p.mist(840, 60, 0.6);
  const far = p.ridge(850, 22, 1.5);
  p.along(far, 90, pine(p, wood, 0.55, v === 4), { size: [0.4, 0.75] });
  p.land(far, wood, 0.6, { folds: 0 });
  // The water runs down to 1240, below the near ridge around 1200, so the land painted later
  // closes over its lower edge without a gap.
  p.water(890, 1240, mix(wood, '#4f8fe0', 0.5), { streaks: 110 });
  if (v === 2) sailboat(p, 0.8, '#ffe3a0')(250, 985, 0.8);
  const near = p.ridge(1200, 30, 0.9);
  p.along(near, 8, pine(p, wood, 0.85, v === 4), { from: -30, to: 170, drop: 20, size: [1.3, 2.3] });
  p.along(near, 8, pine(p, wood, 0.85, v === 4), { from: 730, to: 930, drop: 20, size: [1.3, 2.3] });
  p.land(near, mix(wood, ['#3f8f72', '#3fa872', '#5a5ac8', '#a8589c', '#f4f8ff'][v], v === 4 ? 0.85 : 0.6), 0.95);
  // The glow is added before the tent so that its light lies behind the canvas and on the ground.
  if (v === 0) { p.glow(170, 1225, 120, '#ffb45a', 0.9); things.tent(p, 0.95, '#ffb35e')(170, 1270, 1.15); }
  if (v === 4) cottage(p, 0.95, '#8c5a4a', '#b98058')(715, 1262, 1.7);
  p.live.falls = 'fireflies';
  // As with the snow, these lights are drawn only into a still picture. Other kinds get the word
  // in p.live.falls and nothing more.
  for (let i = 0; i < 26 && p.kind === Kind.still; i++) p.glow(p.pick(0, 900), p.pick(1050, 1480), p.pick(7, 20), '#fff2a0', 1.2);
  if (v !== 4) grass(p, wood, 100);
}

function canyon(p, v) {
  const stone = ['#d9764a', '#dd8a55', '#d0605a', '#c9654f', '#a8628a'][v];
  p.sky();
  p.clouds(v === 4 ? 2 : 4, 0.05, 0.36);
  birds(p, 450, 420, 4);
  things.mesas(p, 830, stone, 0.25, v + 1);
  p.mist(820, 60, 0.5);
  things.mesas(p, 900, darker(stone, 0.04), 0.48, v + 3, 1.25);
  p.land(p.ridge(870, 16, 1.5), mix(stone, '#e8b070', 0.4), 0.55);
  if (v === 2) things.arch(p, stone, 0.62)(700, 930, 1.5);
  if (v === 0) things.arch(p, stone, 0.62)(200, 935, 1.35);
  if (v === 1) things.arch(p, stone, 0.6)(455, 958, 2.5);
  p.along(() => 925, 16, bush(p, '#8fa85a', 0.66), { drop: 30, size: [0.4, 0.7] });
  // The river fills everything from 948 to the bottom, and no near land follows. The walls and
  // bushes painted next are what give it banks.
  p.water(948, 1500, ['#3fb0b8', '#4ab0c8', '#4f9fb8', '#7f8fc0', '#4a78b8'][v], { streaks: 130 });
  // Walls on both sides, getting closer in steps.
  for (const [foot, tall, reach, depth] of [[1065, 190, 265, 0.7], [1230, 250, 185, 0.85], [1540, 330, 115, 1]])
    for (const left of [true, false]) {
      // Both measures are picked again for each wall, so the two sides of a step differ. The
      // farthest, with foot 1065, gets a top between 846.5 and 922.5 and a width from 212 to about
      // 305.
      const top = foot - tall * p.pick(0.75, 1.15), wide = reach * p.pick(0.8, 1.15);
      things.wall(p, mix(stone, '#f0a868', p.pick(0, 0.3)), depth, top, wide, foot, left);
      const plant = left ? cactus(p, depth) : pine(p, '#5a8f5e', depth);
      // Plants stop at 85 percent of the wall's width to stay clear of its broken edge, and they
      // are added after the wall so they stand on its top.
      p.along(() => top + 2, 2, plant, { from: left ? 5 : 900 - wide * 0.85, to: left ? wide * 0.85 : 895, size: [0.55 * depth, 1.1 * depth] });
    }
  for (const from of [-20, 740]) p.along(() => 1470, 6, bush(p, '#8fa85a', 1), { from, to: from + 180, drop: 40, size: [0.9, 1.7] });
  grass(p, '#b59a4f', 50, 0.2);
}

function city(p, v) {
  const walls = [['#f3c9a0', '#e89a86', '#a9c8e0', '#f6e3c0'], ['#bcd6ee', '#dfe8f5', '#9fc0e0', '#f3d9b8'], ['#f0a890', '#d98a9c', '#c9a0c8', '#f6c9a0'], ['#7f86c8', '#9a7fc0', '#6f9ad0', '#b890c8'], ['#5f78b8', '#7a6fb0', '#4f8ab8', '#8f86c0']][v];
  p.sky();
  p.clouds(v > 2 ? 3 : 5, 0.06, 0.34);
  // Fireworks, balloons and the wheel of lights each come before a row of houses, which then hides
  // whatever reaches behind it. The wheel sits between the second and third rows.
  if (v === 4) things.fireworks(p);
  if (v < 2) { balloon(p, 0.5, ['#ff7b8b', '#fff0d0'])(160, 500, 0.6); balloon(p, 0.4, ['#5fb8f0', '#ffe07a'])(760, 420, 0.45); }
  things.skyline(p, 850, 300, walls, 0.22, 0.8);
  p.mist(830, 80, 0.5);
  things.skyline(p, 885, 215, walls, 0.5, 1);
  if (v === 1 || v === 3) things.wheelOfLights(p, 0.6)(v === 1 ? 730 : 180, 890, 1.25);
  things.skyline(p, 915, 110, walls, 0.72, 1.2);
  p.water(912, 1240, ['#5aa8d8', '#4fa8e0', '#8f7fc0', '#5a6fc0', '#3a5aa8'][v], { streaks: 60 });
  // Reflections belong on top of the water but under the bridge and the boat, so they have to stay
  // between those calls. They depend on the light, not on v, so a light passed to paint can switch
  // them on or off.
  if (p.light.dark) things.reflections(p, 918, 1200);
  things.bridge(p, 0.8, v % 2 ? '#d86a5c' : '#f0e6d8', 985);
  sailboat(p, 0.85, '#fff3d8')(v % 2 ? 690 : 210, 1085, 0.7);
  const quay = p.ridge(1190, 10, 0.6), park = ['#7fb862', '#6fc06a', '#b8a050', '#5fb07c', '#4f9f86'][v];
  p.along(quay, 7, tree(p, v === 2 ? '#f0944a' : park, 0.9), { from: -20, to: 170, drop: 20, size: [1.1, 1.6] });
  p.along(quay, 7, tree(p, v === 2 ? '#f0944a' : park, 0.9), { from: 730, to: 920, drop: 20, size: [1.1, 1.6] });
  p.land(quay, park, 0.95);
  for (const [x, y, s] of [[215, 1235, 0.95], [690, 1235, 0.95], [110, 1370, 1.35], [790, 1370, 1.35]]) things.lantern(p, 1)(x, y, s);
  p.along(() => 1440, 14, bush(p, park, 1), { drop: 60, size: [0.9, 1.5] });
  flowers(p, ['#ff8fb1', '#ffffff', '#ffd85e'], 1400, 1495, 50);
}

/** The places that are painted in mirror image, so that neighbours don't share an outline. */
const mirrored = new Set(['0_1', '0_3', '2_1', '2_4', '3_2', '3_4', '4_2', '5_2', '5_4', '7_1', '7_3', '8_1', '8_3', '9_2', '9_3']);

/**
 * worlds is a const declared further down, so this works once the module has finished loading, but
 * not from code that runs above that table. The light is the table's own object, made once and
 * shared by every painting of the place, so callers shouldn't change it.
 */
export const lightOf = (world, place) => worlds[world].lights[place];

/**
 * The default seed gives each place its own number, from 1 for world 0, place 0 to 50 for world 9,
 * place 4. World numbers are positions in the table below, and the mirrored keys use them too, so
 * reordering the table would change seeds and outlines. Passing another light leaves the season
 * and objects as they are, since those follow place.
 */
export function paint(world, place, kind, light = worlds[world].lights[place], seed = world * 5 + place + 1) {
  const painting = new Painting(light, seed, kind);
  // The scene is painted in its unmirrored coordinates, and the flag is set only afterwards, so
  // scene code can't rely on it.
  worlds[world].paint(painting, place);
  painting.mirrored = mirrored.has(`${world}_${place}`);
  return painting;
}

/** Per world: how it is painted, and the light of its five places. */
const worlds = [
  { paint: meadow, lights: [lit('morning'), lit('spring'), lit('gold'), lit('sunset'), lit('night')] },
  { paint: coast, lights: [lit('noon'), lit('mist', { sky: ['#2c93c4', '#6cc4d4', '#c8ecda'] }), lit('gold', { sun: { x: 560 } }), lit('sunset', { sun: { x: 330 } }), lit('dusk', { sun: { x: 640 } })] },
  { paint: desert, lights: [lit('morning', { haze: '#f5d9ae', sky: ['#2f92cf', '#7cc4d0', '#f5e0b0'] }), lit('noon', { haze: '#f3dcb4', sky: ['#1f86c9', '#59b9d4', '#d9e6c4'] }), lit('dawn'), lit('sunset', { sky: ['#7a3f7f', '#d0566c', '#f58a55', '#ffc86a'], haze: '#f09a68' }), lit('dusk', { sky: ['#1c2a66', '#4f4f9f', '#a873ac', '#f0a088'] })] },
  { paint: snow, lights: [lit('cool', { sky: ['#3f8ad6', '#7ab4e8', '#b9dbf2'] }), lit('noon', { tint: '#eaf4ff', sky: ['#2a76cf', '#5ca6e8', '#a5d2f2'] }), lit('dawn', { tint: '#f3dcf0', haze: '#d9b4d6', sky: ['#5a74cf', '#a08ad6', '#eaa8c0', '#ffd0b0'] }), lit('sunset', { tint: '#f0c4d2', haze: '#d88fb0', sky: ['#43489c', '#8a5aa8', '#e07f9c', '#ffbf94'] }), lit('night', { sky: ['#0b1d4d', '#174a78', '#3a80a0'], haze: '#3d7ba4', tint: '#86a8d8', sun: { x: 190, y: 190, r: 38 } })] },
  { paint: autumn, lights: [lit('gold'), lit('morning', { sky: ['#3a8fdc', '#7fbfe6', '#e3e6c4'], haze: '#d9dcc4' }), lit('mist', { sky: ['#5f94a8', '#a0b8a8', '#f0d0a0'], haze: '#e3c8a4', tint: '#fff0e0' }), lit('sunset'), lit('dusk')] },
  { paint: lavender, lights: [lit('morning', { sky: ['#4f8fe8', '#8fb8f5', '#d6d9f8'], haze: '#cdd2f5' }), lit('noon'), lit('spring', { sky: ['#6a86e8', '#b49ae8', '#f5b8d0'] }), lit('sunset', { sky: ['#4f4aa8', '#a860b0', '#f08a94', '#ffcf8c'], haze: '#d98ab0' }), lit('night', { sky: ['#1a1a58', '#3a3a90', '#7a62b8'], haze: '#6a5cae', tint: '#8a8ad0' })] },
  { paint: islands, lights: [lit('noon', { sky: ['#0f8ad8', '#3fbdea', '#a8ecec'], haze: '#a8e6ea' }), lit('spring', { sky: ['#3f9ae6', '#8fc4ee', '#ffd8c4'], haze: '#f0d6cf', sun: { x: 640 } }), lit('gold', { sky: ['#1f8fc0', '#6fc4b8', '#f3d880', '#ffdf90'] }), lit('sunset', { sky: ['#3f4aa0', '#b0589c', '#ff7f6a', '#ffc46a'], sun: { x: 300 } }), lit('night', { sky: ['#08264f', '#0f4f7f', '#2f90a0'], haze: '#2f86a0', tint: '#7c9cd0' })] },
  { paint: stars, lights: [lit('night'), lit('night', { sky: ['#062a3f', '#0d4f63', '#2f8a86'], haze: '#2f8088', tint: '#78b8b8', sun: { x: 200, y: 200, r: 34 } }), lit('night', { sky: ['#1d1450', '#432c8a', '#8a5cb8'], haze: '#7a56b0', tint: '#a08fdc', sun: { x: 250, y: 330, r: 88 } }), lit('dusk', { sky: ['#2a1650', '#6a2f80', '#c4588f', '#f59a90'], stars: 150, sun: { x: 660, y: 260, r: 34 } }), lit('night', { sky: ['#0f2450', '#2f5a9a', '#8ab0d8'], haze: '#7fa4d0', tint: '#9ab4dc', sun: { x: 620, y: 420, r: 70 } })] },
  { paint: canyon, lights: [lit('noon', { haze: '#cfd8dc', sky: ['#1f80d0', '#4fb0e6', '#bfe6ea'] }), lit('morning', { haze: '#f0d8c0', sky: ['#3f9ad8', '#8fcce0', '#f8e2c4'] }), lit('gold', { sky: ['#2f8ab8', '#8fb8b0', '#f8c070', '#ffd488'] }), lit('sunset', { sky: ['#5a2f7a', '#b8486a', '#f5704a', '#ffb458'], haze: '#e8805a' }), lit('night', { sky: ['#141a50', '#2f3f8f', '#6a68b0'], haze: '#5f64a8', tint: '#8a8cc8', sun: { x: 230 } })] },
  { paint: city, lights: [lit('dawn', { sun: { x: 620 } }), lit('noon'), lit('gold', { sun: { x: 250 } }), lit('dusk'), lit('night', { sky: ['#0a1440', '#1f2f7a', '#5a4fa0'], haze: '#4a4a98', tint: '#7f8ac8', sun: { x: 180, y: 230, r: 40 } })] },
];
