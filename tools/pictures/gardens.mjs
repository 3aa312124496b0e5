// The map of the gardens: the common lawn, the greenhouse at the end of each path, and the plants beside it.
import { circle, content, random, render, save } from './lib.mjs';
import { around, at, darker, filled, grove, hill, left, lighter, n, near, ridge, ringed, saveLand, tall, top, wave } from './scene.mjs';

const foot = top + tall;
/**
 * All picks share one running sequence, where 0 becomes a and 1 becomes b. An added, removed or
 * reordered call shifts the values that later picks get, and with them the layout of the rest of
 * the lawn.
 */
const chance = random(77), pick = (a, b) => a + (b - a) * chance();
const shade = half => `<ellipse cx="4" cy="2" rx="${half}" ry="${n(half * 0.2)}" fill="#123f3a" opacity=".2"/>`;

/**
 * The darker circles lie first and further out, so they stay visible as a rim around the lighter
 * crown. The trunk ends near y = 0, which makes x and y the place where the tree stands.
 */
const tree = (tone, x, y, size) => at(x, y, size, `${shade(36)}<path d="M-6 4Q-3 -20 -5 -46H5Q3 -20 7 4Z" fill="#7a5236"/>${circle(-20, -48, 21, darker(tone, 0.2))}${circle(20, -50, 21, darker(tone, 0.16))}${circle(0, -56, 28, darker(tone, 0.16))}
  ${circle(2, -62, 26, tone)}${circle(22, -54, 17, tone)}${circle(-16, -56, 18, tone)}${circle(6, -80, 18, tone)}${circle(12, -72, 13, lighter(tone, 0.2), 'opacity=".6"')}`);

/**
 * The circles are opaque, and land() fades all clouds as one group. With opacity on the single
 * circles, their overlaps would show.
 */
const cloud = (x, y, size) => at(x, y, size, [[-46, -14, 24], [-16, -26, 34], [20, -22, 30], [50, -10, 22]].map(([cx, cy, r]) => circle(cx, cy, r, '#fff')).join('') + '<rect x="-72" y="-24" width="146" height="26" rx="13" fill="#fff"/>');

const shrub = (x, y, size) => at(x, y, size, `${shade(30)}${circle(-16, -11, 14, '#2f8a50')}${circle(17, -11, 13, '#2f8a50')}${circle(0, -17, 18, '#3d9b57')}${circle(-8, -20, 11, '#5bb765')}`);

/** Draws the lawn. Groves and glades with flowers are at the sides, away from the paths. */
function land() {
  // The rectangle covers the whole picture, so nothing is left transparent when gardens() removes
  // the alpha channel. The gradient runs from y = 0 to y = 430.
  let out = filled(fill => `<rect x="${left}" y="${top}" width="${around}" height="${tall}" fill="${fill}"/>`, 0, 430, [0, '#2f8fea'], [0.5, '#6cc0f7'], [1, '#e6f7f2']);
  // The remainders scatter the later clouds without using up random values: for i = 3, 201 % 170
  // gives y = 161, and 9 % 5 gives the size 0.9.
  out += `<g opacity=".5">${cloud(186, 236, 0.8)}${cloud(596, 296, 0.9)}${cloud(300, 150, 0.5)}${cloud(790, 190, 0.6)}${cloud(-70, 130, 0.7)}${[1010, 1250, 1520, 1760, 1990, 2230, 2470, 2700].map((x, i) => cloud(x, 130 + i * 67 % 170, 0.5 + i * 3 % 5 * 0.1)).join('')}</g>`;
  const edges = [left, foot];
  // Appends a hill to the picture and hands back its line, so that something can be set along it.
  // Later shapes cover earlier ones, so the calls go from the farthest hill to the nearest.
  const rise = (line, y, deep, from, to) => { out += hill(line, edges, y, y + deep, [0, from], [1, to]); return line; };
  rise(ridge(372, 20, 1.4, 1), 352, 280, '#a9d8dc', '#9bd3c4');
  const wood = rise(ridge(404, 12, 1.9, 4), 392, 272, '#8fcfae', '#7cc79a');
  // Two rows of round treetops follow the line of the hill just drawn, the paler row 4 units above
  // it and the darker one 6 below and in front. Radii in the first row run from 17 * 0.65 = 11.05
  // to 17 * 1.1 = 18.7.
  for (const [tone, drop, large] of [['#8ccdae', -4, 17], ['#74bf95', 6, 15]])
    for (let x = left; x < left + around; x += 14.4) out += circle(n(x + pick(-5, 5)), n(wood(x) + drop), n(large * pick(0.65, 1.1)), tone);
  // The bump is a bell curve, 44 at x = 384 and about 16 at a distance of 170. This hill is the
  // lawn itself, so it has to come before the waves and plants.
  rise(ridge(446, 8, 1, 2, x => 44 * Math.exp(-(((x - 384) / 170) ** 2))), 438, 828, '#c4ea9f', '#3fa05c');
  // The lawn is mown in waves, with light along the upper edge of each wave.
  for (let i = 0; i < 9; i++) {
    const y = 540 + i * 108;
    // The light has faded out at y + 130 while the shape goes on to y + 150, so its lower edge
    // cannot be seen. The phase i * 2.1 keeps the waves from running parallel.
    out += hill(x => y + wave(x, 0.8, i * 2.1) * 24, [left, y + 150], y - 22, y + 130, [0, '#f4ffc0', 0.34], [1, '#f4ffc0', 0]);
  }
  const tones = ['#3fa25c', '#86b94c', '#ff9fc0'];
  // Rows go from far to near, so that nearer plants cover those behind. near(y) has to stay above
  // zero, or the loops would not end. In each row, x begins 430 units to the right of 360 and
  // stops 430 short of 360 + around.
  for (let y = 500; y < foot; y += 44 * near(y))
    for (let x = 360 + 430; x < around + 360 - 430; x += pick(50, 90) * near(y)) {
      // Three values are taken for every place, even if it stays empty. Changing a threshold below
      // therefore adds or removes plants without moving the others.
      const thick = grove(x, y, 2), size = near(y) * pick(0.9, 1.3), place = [x, y + pick(-16, 16)], chosen = pick(0, 1);
      // Dense places may get a tree, sparse ones a flower bed and those between a shrub; otherwise
      // the result is false. The kind depends mainly on the position, so neighbours tend to match:
      // a bed at x = 1000, y = 600 gets 5.88 + 2.31, rounded down to 8, the blue bell. bed and
      // flowers are declared further down, which works because land() runs only after the whole
      // module has been evaluated.
      const thing = thick > 0.35 ? chosen < 0.5 && tree(tones[Math.floor(x / 340 + chosen * 2.6) % 3], ...place, size)
        : thick < -0.5 ? chosen < 0.42 && at(...place, size * 0.9, bed(flowers[Math.floor(x / 170 + y / 260) % flowers.length]))
        : chosen < 0.1 && shrub(...place, size);
      if (thing) out += x > left + around - 90 ? ringed(thing) : thing;
    }
  return out;
}

/**
 * The order in the string is the order of painting: glass, plants, reflections, white frame,
 * plinth, door and roof ornament. A part that is moved covers, or is covered by, different ones.
 */
const house = `<linearGradient id="glass" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#e9fbff"/><stop offset="1" stop-color="#a4dfe2"/></linearGradient>
  <ellipse cx="8" cy="5" rx="172" ry="13" fill="#1d5a4a" opacity=".3"/>
  <path d="M-150 0V-62Q-146 -98 -104 -104H104Q146 -98 150 -62V0Z" fill="url(#glass)"/><path d="M-62 0V-104Q-62 -176 0 -184Q62 -176 62 -104V0Z" fill="url(#glass)"/>
  <g opacity=".75"><path d="M-36 0V-74M36 0V-78M0 0V-100M-92 0V-30M94 0V-34" stroke="#a98a6a" stroke-width="6" stroke-linecap="round"/>${[
    [-118, -24, 20, '#59b57c'], [-92, -34, 22, '#7ccb7f'], [-72, -18, 18, '#4aa673'], [118, -24, 20, '#59b57c'], [94, -38, 22, '#7ccb7f'], [74, -18, 18, '#4aa673'], [-36, -84, 20, '#6cc386'], [36, -88, 22, '#59b57c'], [0, -112, 25, '#86d38c'],
    [-104, -46, 6, '#ff8fb0'], [-84, -28, 5, '#ffd35c'], [104, -48, 6, '#ffb05c'], [84, -30, 5, '#ff8fb0'], [-12, -118, 6, '#ff8fb0'], [20, -100, 6, '#ffd35c'],
  ].map(leaf => circle(...leaf)).join('')}</g>
  <path d="M-48 -112Q-48 -150 -24 -164Q-38 -142 -38 -112Z" fill="#fff" opacity=".8"/><path d="M-142 -10L-118 -58H-104L-128 -10ZM72 -10L96 -58H104L80 -10Z" fill="#fff" opacity=".38"/>
  <g fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round"><path d="M-150 0V-62Q-146 -98 -104 -104H-62M62 -104H104Q146 -98 150 -62V0"/><path d="M-150 -56H-62M62 -56H150" stroke-width="4"/><path d="M-121 0V-100M-91 0V-104M121 0V-100M91 0V-104" stroke-width="3.500"/>
    <path d="M-62 0V-104Q-62 -176 0 -184Q62 -176 62 -104V0" stroke-width="6"/><path d="M-62 -104H62" stroke-width="6"/><path d="M0 -184Q-34 -160 -32 -104M0 -184Q34 -160 32 -104M0 -184V-104" stroke-width="3.500"/><path d="M-54 -140Q0 -152 54 -140" stroke-width="3.500"/></g>
  <path d="M-156 -16H-30V6H-156ZM30 -16H156V6H30Z" fill="#fff4e2"/><path d="M-156 -2H-30V6H-156ZM30 -2H156V6H30Z" fill="#e5c9a6"/>
  <path d="M-30 2V-48A30 30 0 0 1 30 -48V2Z" fill="#fff"/><path d="M-24 2V-48A24 24 0 0 1 24 -48V2Z" fill="#ff8a80"/><path d="M-24 2V-48A24 24 0 0 1 0 -72V2Z" fill="#f2706d"/>
  <path d="M-17 -28V-48A17 17 0 0 1 -5 -63V-28ZM5 -28V-63A17 17 0 0 1 17 -48V-28Z" fill="#d6f4f5"/>${circle(-6, -14, 2.6, '#ffe08a')}${circle(6, -14, 2.6, '#ffe08a')}
  <path d="M-42 2H42L48 10H-48Z" fill="#fff4e2"/><path d="M-48 10H48V14H-48Z" fill="#dcbf9b"/><path d="M-12 -184H12L8 -200H-8Z" fill="#fff"/><path d="M0 -200V-214" stroke="#f2a93b" stroke-width="4" stroke-linecap="round"/>
  <g transform="translate(0 -224)" fill="#ffbf3d"><path d="M0 4Q-4 -12 -17 -12Q-20 2 -3 4Q-13 6 -9 14Q-2 14 0 5Q2 14 9 14Q13 6 3 4Q20 2 17 -12Q4 -12 0 4Z"/></g>`;

const fountain = `<ellipse cx="6" cy="4" rx="68" ry="13" fill="#123f3a" opacity=".24"/><path d="M-60 -14Q-60 6 0 6Q60 6 60 -14Z" fill="#d9d3e6"/><path d="M-60 -14Q-60 6 -14 6Q-38 2 -40 -14Z" fill="#f4f0fa"/><ellipse cy="-14" rx="60" ry="13" fill="#fffdfa"/><ellipse cy="-13" rx="52" ry="9.500" fill="#56b7ea"/>
  <path d="M-40 -13H-22M8 -8H30M-12 -17H4" stroke="#c9efff" stroke-width="2.500" stroke-linecap="round"/><path d="M-8 -10L-5 -56H5L8 -10Z" fill="#efeaf6"/><path d="M2 -10V-56H5L8 -10Z" fill="#cfc7e0"/>
  <path d="M-31 -60Q-26 -44 0 -44Q26 -44 31 -60Z" fill="#d9d3e6"/><path d="M-31 -60Q-26 -44 -6 -44Q-18 -50 -18 -60Z" fill="#f4f0fa"/><ellipse cy="-60" rx="31" ry="7" fill="#fffdfa"/><ellipse cy="-60" rx="25" ry="4.600" fill="#7fcdf2"/>
  <g fill="none" stroke="#e6f8ff" stroke-width="3.600" stroke-linecap="round"><path d="M0 -62V-86Q-2 -94 -12 -90Q-20 -84 -20 -66M0 -86Q2 -94 12 -90Q20 -84 20 -66"/><path d="M-29 -56Q-37 -48 -37 -20M29 -56Q37 -48 37 -20" stroke-width="3" opacity=".9"/></g>${circle(-37, -14, 4, '#fff', 'opacity=".8"')}${circle(37, -14, 4, '#fff', 'opacity=".8"')}`;

// ---- plants ----

const petals = (count, far, r, paint) => Array.from({ length: count }, (_, i) => { const a = (i + 0.25) * 6.283 / count; return circle(n(Math.cos(a) * far), n(Math.sin(a) * far * 0.9), r, paint(a)); }).join('');
/**
 * Each function draws a head around (0, 0). The keys must match the first entries in flowers,
 * since bed() looks them up without a fallback. Daisy petals are darker where the sine of their
 * angle is above 0.3; as y points down, these are the two lowest of the seven.
 */
const heads = {
  tulip: c => `<path d="M-8 -9Q-9 6 0 6Q9 6 8 -9L4 -4L0 -11L-4 -4Z" fill="${c}"/><path d="M-8 -9Q-9 6 0 6Q-4 1 -4 -4Z" fill="${lighter(c, 0.36)}"/><path d="M8 -9Q9 6 0 6Q5 1 4 -4Z" fill="${darker(c, 0.13)}"/>`,
  daisy: c => petals(7, 6, 4, a => Math.sin(a) > 0.3 ? darker(c, 0.1) : c) + circle(0, 0, 3.9, '#ffc42e'),
  poppy: c => `<ellipse rx="9.500" ry="8" fill="${darker(c, 0.12)}"/><ellipse cx="-1.500" cy="-1.500" rx="7.600" ry="6.200" fill="${lighter(c, 0.16)}"/>${circle(0.5, 0, 2.9, '#5d3450')}`,
  bell: c => [[0, -8, 3.6], [-4, -3, 4.2], [4, -2, 4.2], [-1, 3, 4.6]].map(([x, y, r], i) => circle(x, y, r, i % 2 ? lighter(c, 0.24) : c)).join(''),
};
/** The flowers in the order of the gardens. Each garden has several successive ones. */
const flowers = [['tulip', '#ff6b7f'], ['daisy', '#ffffff'], ['tulip', '#ffc23d'], ['poppy', '#ff8a5c'], ['daisy', '#ffb3d4'], ['bell', '#9b7bf0'], ['tulip', '#e58be6'], ['daisy', '#ffe07a'], ['bell', '#5aa7f5'], ['poppy', '#f2566b']];

const bed = ([kind, colour]) => `<ellipse cx="4" cy="1" rx="29" ry="6" fill="#123f3a" opacity=".22"/>${circle(-17, -8, 10, '#3d9b57')}${circle(17, -8, 10, '#2f8a50')}${circle(0, -12, 15, '#3d9b57')}${circle(-6, -16, 10, '#5bb765')}
  <path d="M-24 -12Q-31 -18 -31 -27Q-22 -23 -18 -13ZM24 -12Q31 -18 31 -27Q22 -23 18 -13Z" fill="#4aaa5e"/>${[[-11, -34, 0.92], [9, -36, 0.92], [-22, -23, 1], [0, -25, 1.08], [21, -23, 1], [-10, -12, 1.02], [12, -12, 1.02]].map(([x, y, size]) => at(x, y, size, heads[kind](colour))).join('')}`;
const sprout = [[-12, 0, 0.9], [0, -5, 1.1], [12, 0, 0.9]].map(([x, y, size]) => at(x, y, size, '<path d="M0 1V-9" stroke="#4aa25d" stroke-width="2.600" stroke-linecap="round"/><path d="M0 -7Q-10 -8 -11 -17Q-1 -16 0 -7ZM0 -7Q9 -8 11 -17Q1 -16 0 -7Z" fill="#5fb968"/>')).join('');

/** One wing and half the body of a butterfly, in white. The game tints it and adds the mirrored half. */
const wing = '<path d="M0 0Q-5 -21 -20 -18.500Q-26 -3 -4 3Q-19 5.500 -13 16Q-3 16.500 0 5Z" fill="#fff"/><path d="M-4 3Q-19 5.500 -13 16Q-3 16.500 0 5Z" fill="#000" opacity=".1"/><path d="M0 9V-6M0 -6L-4 -13" stroke="#5b4370" stroke-width="2.400" stroke-linecap="round" fill="none"/>';

/**
 * land() takes its values from the module's generator, so a second call in the same process would
 * go on in the sequence and draw a different lawn.
 */
export async function gardens() {
  const draw = (name, shapes, box) => save(render(shapes, box, 2), content(`gardens/${name}.png`));
  await saveLand(render(land(), [left, top, around, tall], 1).removeAlpha(), 'gardens/land', { compressionLevel: 9 });
  await draw('house', house, [-190, -250, 380, 280]);
  await draw('fountain', fountain, [-76, -100, 152, 120]);
  await draw('sprout', sprout, [-26, -28, 52, 32]);
  // The box ends at x = 0 and cuts the stroke of the body down its middle, so the mirrored half
  // can join there.
  await draw('wing', wing, [-26, -24, 26, 48]);
  // The file number is the position plus one, so a flower inserted in the middle renumbers all
  // after it. The length of the list also enters the remainder in land() and so changes the beds
  // on the lawn.
  for (const [i, flower] of flowers.entries()) await draw(`flower${i + 1}`, bed(flower), [-36, -50, 72, 60]);
}
