// The Halloween nights: the landscape behind the map and the board, the witch's house, lit and unlit pumpkins, and a ghost.
import { circle, content, random, render, save } from './lib.mjs';
import { around, at, darker, filled, glow, grove, hill, left, lighter, mix, n, near, ridge, ringed, saveLand, tall, top } from './scene.mjs';

const foot = top + tall, night = '#1a0f3f', warm = '#ffc05a';
const chance = random(31), pick = (a, b) => a + (b - a) * chance();

const shade = half => `<ellipse cy="3" rx="${half}" ry="${n(half * 0.2)}" fill="${night}" opacity=".4"/>`;
const tree = (tone, x, y, size) => at(x, y, size, `${shade(36)}<path d="M-6 4Q-2 -20 -5 -46H6Q3 -20 8 4Z" fill="#3b2257"/>${circle(-21, -50, 22, darker(tone, 0.3))}${circle(20, -52, 22, darker(tone, 0.16))}${circle(0, -60, 28, darker(tone, 0.16))}${circle(5, -64, 26, tone)}${circle(22, -58, 17, tone)}${circle(6, -84, 19, tone)}${circle(12, -80, 12, lighter(tone, 0.2), 'opacity=".6"')}`);
const bat = (x, y, size) => at(x, y, size, '<path d="M0 -4Q4 -12 7 -5Q20 -22 40 -12Q30 -8 30 2Q22 -4 16 4Q10 0 0 10Q-10 0 -16 4Q-22 -4 -30 2Q-30 -8 -40 -12Q-20 -22 -7 -5Q-4 -12 0 -4Z" fill="#35206f"/>');

const stone = (x, y, size) => at(x, y, size, `${shade(26)}<path d="M-18 4V-30A18 18 0 0 1 18 -30V4Z" fill="#6d5a9c"/><path d="M-18 4V-30A18 18 0 0 1 2 -48Q-8 -40 -8 4Z" fill="#9483c4"/><path d="M4 -36L7 -29L14 -28L9 -23L10 -16L4 -19L-2 -16L-1 -23L-6 -28L1 -29Z" fill="#4a3a7c"/>`);
const toadstool = (x, y, size) => at(x, y, size, `${shade(20)}<path d="M-6 3Q-3 -10 -5 -20H5Q3 -10 7 3Z" fill="#d9c8f0"/><path d="M-20 -16Q-18 -38 0 -38T20 -16Q0 -10 -20 -16Z" fill="#c9506e"/>${circle(-7, -26, 3.4, '#ffe3ef')}${circle(6, -30, 2.6, '#ffe3ef')}${circle(11, -21, 2.6, '#ffe3ef')}`);

/** Draws the sky, the moon and the hills. Objects on the hills are at the sides, where they cover neither the road nor the letters. */
function land() {
  let out = filled(fill => `<rect x="${left}" y="${top}" width="${around}" height="${tall}" fill="${fill}"/>`, 0, 470, [0, '#1c1150'], [0.4, '#44288f'], [0.75, '#8a4bb0'], [1, '#e58a8c']);
  // Multiplying two picks crowds the stars towards the top: their mean depth is 255 * 0.65, about
  // 166, instead of 255. Each star takes five random values, so changing their number also
  // rearranges the trees and stones.
  for (let i = 0; i < 380; i++) out += circle(n(pick(left, left + around)), n(top + pick(0, 510) * pick(0.3, 1)), n(pick(0.7, 2)), '#fff', `opacity="${n(pick(0.3, 0.9))}"`);
  // The gradient limits 146 and 346 are the top and bottom of the moon, 246 - 100 and 246 + 100,
  // and must move with it.
  out += glow(462, 246, 300, '#ffdf9e', 0.7) + filled(fill => circle(462, 246, 100, fill), 146, 346, [0, '#fff6d8'], [1, '#ffd98f']);
  for (const [x, y, r] of [[510, 196, 17], [478, 172, 9], [524, 262, 14], [494, 226, 7]]) out += circle(x, y, r, '#f6c983', 'opacity=".5"');
  // The bump comes last, so a hill that has one must state its depth too. Each call paints over
  // what is already there, which is why the calls below go from far to near.
  const rise = (y, swing, waves, phase, crest, valley, deep = 260, bump) =>
    out += hill(ridge(y, swing, waves, phase, bump), [left, foot], y - swing, y + deep, [0, crest], [1, valley]);
  rise(404, 22, 1.4, 1, '#a55aa9', '#7b4aa5');
  rise(436, 12, 1.9, 4, '#7c48a8', '#5d3a98');
  // The bump is 66 at x = 380 and falls to about 24 at a distance of 130.
  rise(476, 8, 1, 2, '#7a4fb4', '#3a2479', 700, x => 66 * Math.exp(-(((x - 380) / 130) ** 2)));
  // The colours darken step by step until i = 5 and then stay the same, as Math.min stops the
  // share at 1. The band for i = 2 starts around y = 836 and mixes its colours at 0.4.
  for (let i = 0; i < 8; i++) rise(600 + i * 118, 24, 0.8, i * 2.1, mix('#8f63c6', '#5a3a9e', Math.min(i / 5, 1)), mix('#5b3a9a', '#2a1a5e', Math.min(i / 5, 1)), 150);
  out += bat(504, 214, 0.6) + bat(578, 178, 0.42) + bat(262, 214, 0.5) + bat(1080, 190, 0.6) + bat(1500, 250, 0.45) + bat(2360, 220, 0.5) + bat(2700, 170, 0.6);
  // The rows go towards the viewer so that nearer things cover farther ones, and near(y) must be
  // above zero for the loops to end. The range of x leaves 345 units free to the right of 360 and
  // to the left of 360 + around.
  for (let y = 500; y < foot; y += 46 * near(y))
    for (let x = 360 + 345; x < around + 360 - 345; x += pick(60, 110) * near(y)) {
      // The one value in chosen decides whether something stands here and also what it is. In a
      // grove, below 0.5 means a tree, and the value shifts its colour: x = 1000 with 0.3 gives
      // 3.33 + 0.9 = 4.23, and 4 % 3 = 1 is the purple one. Elsewhere, below 0.07 means a stone,
      // and from there to 0.14 a toadstool.
      const thick = grove(x, y, 5), size = near(y) * pick(0.9, 1.3), place = [x, y + pick(-16, 16)], chosen = pick(0, 1);
      const thing = thick > 0.2 ? chosen < 0.5 && tree(['#d9683f', '#9a4692', '#6d49ad'][Math.floor(x / 300 + chosen * 3) % 3], ...place, size)
        : chosen < 0.07 ? stone(...place, size) : chosen < 0.14 && toadstool(...place, size);
      // An empty place yields false, which must be skipped, or the word itself would be added to
      // the SVG.
      if (thing) out += x > left + around - 90 ? ringed(thing) : thing;
    }
  return out;
}

const pane = (x, y) => circle(x, y, 15, '#3b2257') + circle(x, y, 11, '#ffd668') + `<path d="M${x - 11} ${y}H${x + 11}M${x} ${y - 11}V${y + 11}" stroke="#3b2257" stroke-width="3"/>`;
/** The witch's house, whose roof is a witch's hat. */
const house = glow(0, -100, 130, warm, 0.6) + `<ellipse cx="-8" cy="5" rx="70" ry="9" fill="${night}" opacity=".45"/><path d="M-62 4L-70 -84H70L62 4Z" fill="#8d62b9"/><path d="M-62 4L-70 -84H-34L-32 4Z" fill="#6d479f"/>
  <path d="M-104 -72Q-58 -92 -46 -132Q-34 -186 -8 -206Q8 -220 40 -214Q20 -204 26 -178Q34 -110 104 -72Q0 -98 -104 -72Z" fill="#3a2279"/><path d="M-104 -72Q-58 -92 -46 -132Q-34 -186 -8 -206Q-14 -150 -22 -88Q-66 -84 -104 -72Z" fill="#2a175f"/>
  <path d="M-57 -106Q0 -122 58 -106L46 -124Q0 -140 -49 -124Z" fill="#f58a36"/><rect x="-12" y="-132" width="24" height="22" rx="5" fill="none" stroke="#ffe08a" stroke-width="6"/>
  <path d="M-18 4V-34A18 18 0 0 1 18 -34V4Z" fill="#ffca5e"/><path d="M-18 4V-34A18 18 0 0 1 18 -34V4Z" fill="none" stroke="#3b2257" stroke-width="5"/>${glow(-43, -44, 34, warm, 0.7)}${glow(43, -44, 34, warm, 0.7)}${pane(-43, -44)}${pane(43, -44)}`;

/** Draws a pumpkin. The face of a lit one shines and throws light on the ground. */
function pumpkin(lit) {
  // The three colours go from the middle segment to the outer ones. The segments are painted the
  // other way round, outer ones first, so that the middle one lies in front.
  const [a, b, c] = lit ? ['#ff9a3c', '#f47b2a', '#d95a22'] : ['#a5577a', '#8b4573', '#6f3468'], face = lit ? '#fff0a6' : '#43205a';
  return `${lit ? `<g transform="scale(1 .42)">${glow(0, 0, 84, warm, 0.8)}</g>` : ''}${shade(34)}<path d="M-3 -46Q-4 -58 6 -62L11 -56Q5 -53 6 -45Z" fill="#5f8a4a"/>
    <ellipse cx="-17" cy="-22" rx="17" ry="22" fill="${c}"/><ellipse cx="17" cy="-22" rx="17" ry="22" fill="${c}"/><ellipse cx="-9" cy="-23" rx="15" ry="24" fill="${b}"/><ellipse cx="9" cy="-23" rx="15" ry="24" fill="${b}"/><ellipse cy="-23" rx="11" ry="25" fill="${a}"/>
    <path d="M-17 -25L-10.500 -35L-4 -25ZM4 -25L10.500 -35L17 -25ZM-19 -17Q0 -9 19 -17Q14 0 0 0T-19 -17Z" fill="${face}"/>${lit ? glow(0, -20, 46, '#fff0a6', 0.5) : ''}`;
}
/**
 * The hem is at y = 0 and the shadow at y = 16, so the ghost seems to float. Its face is off
 * centre, towards the right.
 */
const ghost = `<ellipse cx="0" cy="16" rx="24" ry="5" fill="${night}" opacity=".4"/><path d="M-26 0V-44A26 28 0 0 1 26 -44V0Q19 -9 13 0T0 0T-13 0T-26 0Z" fill="#f3ecff"/><path d="M-26 0V-44A26 28 0 0 1 -4 -71Q-14 -50 -13 0Q-19 -9 -26 0Z" fill="#cbb8ee"/>
  <ellipse cx="2" cy="-44" rx="4" ry="6" fill="#3b2257"/><ellipse cx="17" cy="-44" rx="4" ry="6" fill="#3b2257"/><path d="M5 -33Q10 -26 15 -33" fill="none" stroke="#3b2257" stroke-width="3" stroke-linecap="round"/>${circle(-5, -35, 4, '#ffadc4')}${circle(22, -35, 3.5, '#ffadc4')}`;

export async function halloween() {
  await saveLand(render(land(), [left, top, around, tall], 1).removeAlpha(), 'halloween/land', { compressionLevel: 9 });
  // The glow reaches 130 units from (0, -100), exactly to the top and bottom of this box, -230 and
  // 30.
  await save(render(house, [-150, -230, 300, 260], 2), content('halloween/house.png'));
  // The lit and the unlit pumpkin share one box, so one can replace the other without a shift. The
  // lit one sets the size: its light on the ground has a radius of 84, within the 90 at each side.
  await save(render(pumpkin(true), [-90, -80, 180, 120], 2), content('halloween/pumpkin-lit.png'));
  await save(render(pumpkin(false), [-90, -80, 180, 120], 2), content('halloween/pumpkin.png'));
  await save(render(ghost, [-34, -82, 68, 108], 2), content('halloween/ghost.png'));
}
