// Things in a landscape. Each function paints one of them with its base at x, y. Size 1 is about 100 pixels high.
import { darker, lighter, mix, n } from './painting.mjs';

/**
 * Wraps shapes drawn in local units, with the base at 0, 0 and upwards negative. A flip of -1
 * mirrors them left to right only: size 0.8 gives scale(-0.8 0.8). The scale keeps three decimals,
 * because n would turn a size of 0.85 into 0.9.
 */
const at = (x, y, size, shapes, flip = 1) => `<g transform="translate(${n(x)} ${n(y)}) scale(${Math.round(size * flip * 1000) / 1000} ${Math.round(size * 1000) / 1000})">${shapes}</g>`;
/** The shadow at the base of a thing. */
const foot = (half, y = 4) => `<ellipse cx="-4" cy="${y}" rx="${half}" ry="${n(half * 0.17 + 1)}" fill="#0a1433" opacity=".17"/>`;
/**
 * Writes its numbers unrounded, so callers with computed coordinates pass them through n first.
 * `more` takes finished attributes.
 */
const disc = (x, y, r, fill, more = '') => `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" ${more}/>`;

/**
 * Returns a function with the signature that Painting.along expects for `place`, so colour and
 * depth are set once and each call paints one tree. The random draw happens in each call. It gives
 * each tree its own hue, and an extra draw here would shift all later random numbers of the
 * painting.
 */
export const tree = (p, colour, depth, trunk = '#7a5236') => (x, y, size) => {
  // The yellow, up to 14 percent, is mixed in before shade, so that the tint and haze of the scene
  // also apply to it.
  const tone = p.shade(mix(colour, '#ffe08a', p.random() * 0.14), depth), dark = darker(tone, 0.24), light = lighter(tone, 0.2);
  // The crown is built from dark discs, then middle tones, then highlights, so the order matters.
  // The highlights sit at positive x, and passing p.side as the flip turns them towards the light.
  p.add(at(x, y, size, `${foot(34)}<path d="M-6 4Q-3 -20 -5 -46H5Q3 -20 7 4Z" fill="${p.shade(trunk, depth)}"/>
    ${disc(-20, -48, 21, dark)}${disc(20, -50, 21, dark)}${disc(0, -56, 28, dark)}
    ${disc(2, -62, 26, tone)}${disc(22, -54, 17, tone)}${disc(-16, -56, 18, tone)}${disc(6, -80, 18, tone)}
    ${disc(12, -72, 13, light, 'opacity=".6"')}${disc(25, -58, 8, light, 'opacity=".5"')}`, p.side));
};

export const pine = (p, colour, depth, snow) => (x, y, size) => {
  // Snow is shaded as if it were 0.2 nearer, so haze dims it less than the needles. The cap at 1
  // is needed because shade raises 1 - depth to the power 1.3: a depth of 1.1 would give a
  // negative base, NaN and a broken colour.
  const tone = p.shade(mix(colour, '#1d6b7a', p.random() * 0.2), depth), dark = darker(tone, 0.2), white = p.shade('#ffffff', Math.min(1, depth + 0.2));
  // One layer of branches with its left part darkened. The snow's lower corners lie on the sloping
  // edges: 0.74 of the half width goes with 1 - 0.26 of the height, and half of the width with
  // half of the height. Change these numbers in pairs.
  const tier = (top, bottom, half) => `<path d="M0 ${top}L${half} ${bottom}Q0 ${bottom + 9} ${-half} ${bottom}Z" fill="${tone}"/>
    <path d="M0 ${top}L${-half} ${bottom}Q${-half * 0.4} ${bottom + 7} ${-half * 0.1} ${bottom + 4.5}Z" fill="${dark}"/>
    ${snow ? `<path d="M0 ${top}L${half * 0.74} ${bottom - (bottom - top) * 0.26}Q${half * 0.45} ${bottom - 16} ${half * 0.2} ${bottom - 8}Q${-half * 0.1} ${bottom - 20} ${-half * 0.5} ${bottom - (bottom - top) * 0.5}Z" fill="${white}"/>` : ''}`;
  // The layers go from bottom to top, so that each hem covers the tip of the layer below: the
  // second ends at -34, while the first begins at -62.
  p.add(at(x, y, size, `${foot(30)}<path d="M-5 -14H5V4H-5Z" fill="${p.shade('#6b4a35', depth)}"/>${tier(-62, -8, 34)}${tier(-88, -34, 28)}${tier(-112, -62, 21)}`, p.side));
};

export const cypress = (p, colour, depth) => (x, y, size) => {
  // No random number is drawn here, so cypresses of one call differ only in place and size.
  const tone = p.shade(colour, depth);
  // The second path repeats the right edge of the first exactly, so the lit half ends where the
  // tree does. Both need the same change if the outline changes.
  p.add(at(x, y, size, `${foot(14, 2)}<path d="M0 -120C14 -84 17 -36 10 2H-10C-17 -36 -14 -84 0 -120Z" fill="${darker(tone, 0.15)}"/>
    <path d="M0 -120C14 -84 17 -36 10 2H2C8 -40 8 -80 0 -120Z" fill="${lighter(tone, 0.1)}"/>`, p.side));
};

export const birch = (p, colour, depth) => (x, y, size) => {
  const tone = p.shade(mix(colour, '#ff9d3d', p.random() * 0.3), depth), bark = p.shade('#f3ede2', depth), mark = p.shade('#5b4a44', depth);
  // The marks alternate between the right half of the trunk, from 0 to 4, and the left half, from
  // -4 to 0.
  const marks = [-22, -38, -57, -74].map((my, i) => `<path d="M${i % 2 ? -4 : 0} ${my}h4" stroke="${mark}" stroke-width="2.500"/>`).join('');
  p.add(at(x, y, size, `${foot(18)}<path d="M-5 4L-3 -110H3L5 4Z" fill="${bark}"/>${marks}
    ${disc(-12, -96, 19, darker(tone, 0.16))}${disc(13, -90, 18, darker(tone, 0.12))}${disc(0, -112, 23, tone)}${disc(10, -124, 15, lighter(tone, 0.16))}${disc(14, -98, 10, lighter(tone, 0.16))}`, p.side));
};

/**
 * The caller's flip decides which way the trunk leans, where most other things here use p.side.
 */
export const palm = (p, depth, flip = 1) => (x, y, size) => {
  const leaf = p.shade('#2f9e4f', depth), bark = p.shade('#a5774c', depth);
  // Angles are in degrees, and negative ones point up because y grows downwards. Each frond runs
  // from the crown at 30, -168 to its tip and back along a curve whose control point is lower,
  // which gives the leaf its width. The added 30 makes the tips droop: at 6 degrees the tip lies
  // about 78 to the right and 35 below the crown.
  const fronds = [-172, -140, -100, -62, -28, 6, 40].map((angle, i) => {
    const a = angle * Math.PI / 180, tx = Math.cos(a) * 78, ty = Math.sin(a) * 46 + 30, mx = Math.cos(a) * 46, my = Math.sin(a) * 50 - 18;
    return `<path d="M30 -168Q${n(30 + mx)} ${n(-168 + my)} ${n(30 + tx)} ${n(-168 + ty)}Q${n(30 + mx * 0.8)} ${n(-168 + my + 24)} 30 -168Z" fill="${i % 2 ? lighter(leaf, 0.12) : darker(leaf, 0.14)}"/>`;
  }).join('');
  p.add(at(x, y, size, `${foot(30, 6)}<path d="M-9 6Q-4 -90 25 -168L33 -166Q12 -90 11 6Z" fill="${bark}"/><path d="M3 6Q6 -90 30 -167L33 -166Q12 -90 11 6Z" fill="${darker(bark, 0.2)}"/>
    ${fronds}${disc(27, -162, 6, darker(bark, 0.15))}${disc(36, -160, 6, darker(bark, 0.3))}`, flip));
};

export const cactus = (p, depth) => (x, y, size) => {
  // The trunk and both arms are open lines that get their thickness from the stroke, so one path
  // serves for the shaded and the lit layer.
  const tone = p.shade('#3f9a62', depth), arms = 'M0 4V-88M-26 -66V-52Q-26 -38 0 -38M26 -78V-60Q26 -46 0 -46';
  // The narrower stroke is shifted by 3 and leaves an uneven dark rim. On the trunk the dark
  // stroke covers -9.5 to 9.5 and the bright one -2.5 to 8.5, so 7 units of shade remain on the
  // left and 1 on the right.
  p.add(at(x, y, size, `${foot(26, 10)}<g fill="none" stroke-linecap="round"><path d="${arms}" stroke="${darker(tone, 0.2)}" stroke-width="19"/>
    <path d="${arms}" stroke="${tone}" stroke-width="11" transform="translate(3 0)"/><path d="M4 0V-86" stroke="${lighter(tone, 0.25)}" stroke-width="2.500"/></g>`, p.side));
};

export const bush = (p, colour, depth) => (x, y, size) => {
  const tone = p.shade(mix(colour, '#f3e27a', p.random() * 0.12), depth);
  p.add(at(x, y, size, `${foot(38, 8)}${disc(-20, -8, 17, darker(tone, 0.2))}${disc(18, -9, 18, darker(tone, 0.16))}${disc(0, -17, 21, tone)}${disc(9, -23, 12, lighter(tone, 0.14))}`, p.side));
};

export const rock = (p, colour, depth) => (x, y, size) => {
  const tone = p.shade(colour, depth);
  p.add(at(x, y, size, `${foot(46, 6)}<path d="M-34 6Q-36 -14 -18 -24Q-2 -36 14 -26Q34 -20 36 6Z" fill="${darker(tone, 0.14)}"/><path d="M-6 -27Q6 -33 14 -26Q30 -20 32 -4Q14 -8 8 -16Q2 -24 -6 -27Z" fill="${lighter(tone, 0.16)}"/>`, p.side));
};

/**
 * Unlike the functions that return a placer, this paints at once, scattering flowers between two
 * heights over the picture's width.
 */
export const flowers = (p, colours, top, bottom, count) => {
  for (let i = 0; i < count; i++) {
    // t is 0 at the far edge and 1 at the near one, and the square keeps distant flowers small. At
    // t = 0.5 the radius is 2.85 plus less than 1, so it stays a plain dot below the limit of 4.
    // At t = 0.8 it is at least 4.48 and gets petals.
    const t = p.random(), y = top + (bottom - top) * t, x = p.random() * 900, r = 1.8 + 4.2 * t * t + p.random();
    const colour = p.shade(colours[i % colours.length], 0.95), [px, py] = [n(x), n(y)];
    if (r < 4) { p.add(disc(px, py, n(r), colour)); continue; }
    // The stem comes first so that the petals cover its upper end, and the heart comes last.
    // Dividing by 57.3 turns degrees into radians.
    p.add(`<path d="M${px} ${py}v${n(r * 2.6)}" stroke="${p.shade('#2f7d46', 1)}" stroke-width="1.500"/>`,
      ...[0, 72, 144, 216, 288].map(a => disc(n(x + Math.cos(a / 57.3) * r * 0.75), n(y + Math.sin(a / 57.3) * r * 0.75), n(r * 0.62), colour)),
      disc(px, py, n(r * 0.5), p.shade('#ffd95a', 1)));
  }
};

/** Blades of grass that frame the lower edge, thick at the corners. */
export const grass = (p, colour, count = 90, reach = 0.5) => {
  for (let i = 0; i < count; i++) {
    // The power pushes `edge` towards 0, and half of the blades are mirrored, so they crowd at
    // both corners. Blades shrink inwards: an edge of 0.1 gives 170, times 0.5 to 1. A reach of at
    // most 2/3 keeps the height from becoming negative.
    const edge = p.random() ** 1.7 * reach, x = (p.random() < 0.5 ? edge : 1 - edge) * 900, tall = (200 - edge * 300) * p.pick(0.5, 1), lean = p.pick(-30, 30);
    const tone = darker(p.shade(mix(colour, '#c8e26b', p.random() * 0.25), 1), p.pick(0.1, 0.4));
    // The roots lie at 1505, below the picture's height of 1500, so no gap shows at the lower
    // edge.
    p.add(`<path d="M${n(x - 5)} 1505Q${n(x)} ${n(1500 - tall * 0.6)} ${n(x + lean)} ${n(1500 - tall)}Q${n(x + 7)} ${n(1500 - tall * 0.5)} ${n(x + 6)} 1505Z" fill="${tone}"/>`);
  }
};

/**
 * `panes` replaces the colour of the windows. Without it they are warm yellow in a dark scene and
 * a shaded blue otherwise.
 */
export const cottage = (p, depth, roof = '#d8674e', wall = '#fbeed9', panes) => (x, y, size) => {
  const w = p.shade(wall, depth), r = p.shade(roof, depth), lit = panes ?? (p.light.dark ? '#ffd978' : p.shade('#7fb6d6', depth));
  // The glow is added before the house and therefore lies behind it. It is outside the scaled
  // group, so its offset and radius are multiplied by size here.
  if (p.light.dark) p.glow(x, y - 22 * size, 90 * size, '#ffc55a', 0.6);
  // These are the two windows and the door, whose arch peaks at -22. They repeat the coordinates
  // of the drawing below and need the same flip, or the lamps would miss the windows. With side
  // -1, the first one is centred at x - 30.5 * size.
  for (const pane of [[26, -26, 9, 11], [-32, -24, 11, 12], [6, -22, 14, 26]]) p.window(x, y, size, p.side, pane);
  p.add(at(x, y, size, `${foot(54)}<path d="M20 -72h12v26h-12z" fill="${darker(r, 0.3)}"/><path d="M-40 4V-36H40V4Z" fill="${w}"/><path d="M-40 4V-36H-12V4Z" fill="${darker(w, 0.12)}"/>
    <path d="M-50 -34L-28 -68H32L50 -34Z" fill="${r}"/><path d="M-50 -34L-28 -68L-8 -34Z" fill="${darker(r, 0.18)}"/>
    <path d="M6 4V-18Q13 -26 20 -18V4Z" fill="${darker(r, 0.35)}"/><rect x="26" y="-26" width="9" height="11" rx="2" fill="${lit}"/><rect x="-32" y="-24" width="11" height="12" rx="2" fill="${lit}"/>`, p.side));
};

export const windmill = (p, depth) => (x, y, size) => {
  const w = p.shade('#fdf1e0', depth), r = p.shade('#c95f4d', depth), sail = p.shade('#ffffff', depth), wood = p.shade('#8a5d42', depth);
  const sails = [20, 110, 200, 290].map(a => `<g transform="rotate(${a} 0 -112)"><path d="M0 -112V-184" stroke="${wood}" stroke-width="4"/><path d="M2 -126h15v-56h-15z" fill="${sail}"/><path d="M2 -140h15M2 -154h15M2 -168h15" stroke="${wood}" stroke-width="1.200" opacity=".5"/></g>`).join('');
  p.add(at(x, y, size, `${foot(40)}<path d="M-28 4L-19 -104H19L28 4Z" fill="${w}"/><path d="M-28 4L-19 -104H-5L-8 4Z" fill="${darker(w, 0.14)}"/><path d="M-23 -102Q0 -142 23 -102Z" fill="${r}"/>
    <path d="M-8 4V-20Q0 -30 8 -20V4Z" fill="${wood}"/><rect x="-5" y="-70" width="10" height="13" rx="4" fill="${p.light.dark ? '#ffd978' : wood}"/>`));
  // The tower is drawn without a flip, so the window is registered with 1 and not with p.side.
  p.window(x, y, size, 1, [-5, -70, 10, 13]);
  // The sails are kept apart from the tower so that a living picture can leave them to the game.
  // Their axis is 112 above the base. They reach about 72 from it, so a half size of 78 holds them
  // at every angle. In the other kinds they are added here, in front of the tower.
  p.move('turn', [x, y - 112 * size], [78 * size, 78 * size], at(x, y, size, `${sails}${disc(0, -112, 5, wood)}`));
};

export const lighthouse = (p, depth) => (x, y, size) => {
  const w = p.shade('#fffaf2', depth), r = p.shade('#e2564f', depth);
  // Glow and beam start from the middle of the lamp room, 176 above the base, and are added first
  // so that the tower stands in front of them.
  if (p.light.dark) {
    p.glow(x, y - 176 * size, 190 * size, '#ffe9a0', 1);
    // The beam points away from the light of the scene. Its length of 700 pixels does not depend
    // on size, but its spread does.
    p.add(`<path d="M${n(x)} ${n(y - 176 * size)}L${n(x - p.side * 700)} ${n(y - 250 * size)}V${n(y - 100 * size)}Z" fill="#fff1b8" opacity=".13"/>`);
  }
  p.window(x, y, size, p.side, [-11, -186, 22, 20]);
  p.add(at(x, y, size, `${foot(34, 6)}<path d="M-25 6L-15 -160H15L25 6Z" fill="${w}"/><path d="M-23 -30L-21 -62H21L23 -30ZM-19.200 -92L-17.300 -124H17.300L19.200 -92Z" fill="${r}"/>
    <path d="M-25 6L-15 -160H-4L-7 6Z" fill="#20305a" opacity=".16"/><rect x="-20" y="-166" width="40" height="7" rx="3" fill="${darker(r, 0.45)}"/>
    <rect x="-11" y="-186" width="22" height="20" fill="${p.light.dark ? '#fff0ae' : p.shade('#9fd4ea', depth)}"/><path d="M-15 -185Q0 -208 15 -185Z" fill="${r}"/>`, p.side));
};

/** A boat only moves if it is `free`: nothing may be in front of it. */
export const sailboat = (p, depth, colour = '#ffffff', free = false) => (x, y, size) => p[free ? 'move' : 'add'](...free ? ['rock', [x, y], [48 * size, 100 * size]] : [], at(x, y, size,
  `<path d="M-34 -8H36Q28 8 12 8H-16Q-28 8 -34 -8Z" fill="${p.shade('#b4573f', depth)}"/><path d="M2 -14V-96Q44 -52 36 -14Z" fill="${p.shade(colour, depth)}"/>
  <path d="M-3 -14V-84Q-32 -48 -28 -14Z" fill="${darker(p.shade(colour, depth), 0.14)}"/><ellipse cx="2" cy="13" rx="42" ry="4" fill="#fff" opacity=".25"/>`));

export const balloon = (p, depth, colours) => (x, y, size) => {
  // Two colours are needed: the first for the envelope, the second for its middle panel.
  const [a, b] = colours.map(c => p.shade(c, depth));
  // The drawing spans -130 to 15, so its middle is about 57 above the base. The half height of 76
  // leaves a small margin around the 72.5 that it needs.
  p.move('float', [x, y - 57 * size], [58 * size, 76 * size], at(x, y, size, `<path d="M0 -130C42 -130 58 -98 50 -70C44 -46 22 -30 14 -14H-14C-22 -30 -44 -46 -50 -70C-58 -98 -42 -130 0 -130Z" fill="${a}"/>
    <path d="M0 -130C18 -130 26 -98 22 -70C19 -46 9 -30 6 -14H-6C-9 -30 -19 -46 -22 -70C-26 -98 -18 -130 0 -130Z" fill="${b}"/>
    <path d="M0 -130C-42 -130 -58 -98 -50 -70C-44 -46 -22 -30 -14 -14H-8C-18 -36 -34 -60 -34 -84C-34 -110 -20 -126 0 -130Z" fill="#1a2450" opacity=".14"/>
    <path d="M-12 -14L-8 2M12 -14L8 2" stroke="${p.shade('#6b4a35', depth)}" stroke-width="2"/><rect x="-10" y="1" width="20" height="14" rx="4" fill="${p.shade('#a8744a', depth)}"/>`));
};

export const birds = (p, x, y, count) => {
  const flock = [];
  for (let i = 0; i < count; i++) {
    const bx = n(x + p.pick(-70, 70)), by = n(y + p.pick(-30, 30)), s = n(p.pick(7, 13));
    // Both wings are one line that meets at the body. Its colour comes from the second sky colour,
    // so the light needs at least two.
    flock.push(`<path d="M${n(bx - s)} ${n(by - s * 0.35)}Q${n(bx - s * 0.4)} ${n(by - s * 0.6)} ${bx} ${by}Q${n(bx + s * 0.4)} ${n(by - s * 0.6)} ${n(bx + s)} ${n(by - s * 0.35)}" fill="none" stroke="${darker(p.light.sky[1], 0.45)}" stroke-width="2.200" stroke-linecap="round" opacity=".7"/>`);
  }
  // The flock moves as one. The half width of 90 covers the largest offset of 70 plus a wing of
  // 13.
  p.move('fly', [x, y], [90, 50], ...flock);
};

/** Curtains of northern light. */
export const aurora = (p, colours) => colours.forEach((colour, i) => {
  const y = 250 + i * 90, a = p.random() * 6, line = x => y + Math.sin(x / 900 * 6 + a) * 60 + Math.sin(x / 900 * 13 + a) * 22;
  // The curtain consists of upright strips 9 pixels apart and 9.4 wide. The small overlap hides
  // the seams between them.
  for (let x = -10; x < 900; x += 9) {
    // The height swings between 60 and 240, so it never becomes negative. Each strip ends 30 below
    // the wavy line.
    const tall = 150 + 90 * Math.sin(x / 47 + a) * Math.sin(x / 113), ly = line(x);
    p.add(`<rect x="${x}" y="${n(ly - tall)}" width="9.400" height="${n(tall + 30)}" fill="url(#aurora${i})" opacity="${n(0.42 + 0.2 * Math.sin(x / 31 + a * 2))}"/>`);
  }
  // The gradient may follow the strips that use it, because SVG resolves ids over the whole
  // document. It is relative to each strip's own box, so tall and short strips both fade at their
  // ends. The id depends only on the index, not on p.ids, so a second aurora in the same document
  // would clash.
  p.add(`<linearGradient id="aurora${i}" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="${colour}" stop-opacity="0"/><stop offset=".75" stop-color="${colour}" stop-opacity=".75"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></linearGradient>`);
});

export const shells = (p, top, bottom) => {
  for (let i = 0; i < 9; i++) {
    const x = p.pick(20, 880), y = p.pick(top, bottom), c = p.shade(['#ff9f8c', '#fff3e0', '#f7c0d0'][i % 3], 1);
    // Every third one is a five-pointed star in the first colour, and the others are ribbed shells
    // in the remaining two.
    p.add(i % 3 ? at(x, y, p.pick(0.5, 0.9), `<path d="M0 8C-18 4 -18 -12 0 -16C18 -12 18 4 0 8Z" fill="${c}"/><path d="M0 8L-9 -9M0 8V-13M0 8L9 -9" stroke="${darker(c, 0.2)}" stroke-width="1.600"/>`)
      : at(x, y, p.pick(0.6, 1), `<path d="M0 -14L4 -4L14 -4L6 2L9 12L0 6L-9 12L-6 2L-14 -4L-4 -4Z" fill="${c}" stroke="${c}" stroke-width="5" stroke-linejoin="round"/>`));
  }
};

export const mushrooms = (p, top, bottom, count) => {
  for (let i = 0; i < count; i++) {
    const red = p.shade('#e2503f', 1), stem = p.shade('#fff3df', 1);
    // Odd ones stand at the left, from 20 to 220, and even ones at the right, from 680 to 880,
    // which keeps the middle free.
    p.add(at(i % 2 ? p.pick(20, 220) : p.pick(680, 880), p.pick(top, bottom), p.pick(0.5, 1), `<path d="M-8 4Q-4 -14 -6 -28H6Q4 -14 8 4Z" fill="${stem}"/><path d="M-28 -24Q-24 -54 0 -54T28 -24Q0 -16 -28 -24Z" fill="${red}"/>
      ${disc(-9, -38, 4.5, stem)}${disc(8, -44, 3.5, stem)}${disc(15, -31, 3.5, stem)}`));
  }
};

export const snowman = (p, depth) => (x, y, size) => {
  const w = p.shade('#ffffff', depth), s = darker(w, 0.14), coal = p.shade('#38405a', depth), scarf = p.shade('#e2564f', depth);
  // Each ball is a shaded disc under a smaller, shifted white one. For the lower ball both end at
  // 32 on the right, but on the left they end at -32 and -24, which leaves a crescent of shade.
  p.add(at(x, y, size, `${foot(38, 4)}${disc(0, -26, 32, s)}${disc(4, -28, 28, w)}${disc(0, -74, 23, s)}${disc(3, -76, 20, w)}<path d="M-22 -60Q0 -48 22 -60V-52Q0 -40 -22 -52ZM10 -52H20L22 -26H11Z" fill="${scarf}"/>
    ${disc(-4, -80, 2.6, coal)}${disc(11, -80, 2.6, coal)}<path d="M4 -74L24 -70L4 -68Z" fill="${p.shade('#ff9a3d', depth)}"/><path d="M-18 -94H22V-99H14V-122H-10V-99H-18Z" fill="${coal}"/>`));
};

export const tent = (p, depth, colour) => (x, y, size) => {
  // In the dark the colour skips shade, so neither tint nor haze dims it and the tent seems lit
  // from within.
  const c = p.light.dark ? mix(colour, '#ffd27a', 0.3) : p.shade(colour, depth);
  p.add(at(x, y, size, `${foot(74)}<path d="M-62 4L-6 -78L52 4Z" fill="${c}"/><path d="M-6 -78L52 4L70 -8L14 -80Z" fill="${darker(c, 0.25)}"/><path d="M-24 4L-6 -56L10 4Z" fill="${darker(c, 0.5)}"/><path d="M-6 -56L10 4H2Z" fill="${lighter(c, 0.4)}"/>`, p.side));
};

/** Table mountains in layers of stone. */
export const mesas = (p, base, colour, depth, seed, scale = 1) => {
  const tone = p.shade(colour, depth), haze = p.light.haze;
  // One group of mountains for each 900 pixels of the range. A fractional number of strips is
  // rounded down.
  const strips = Array.from({ length: p.strips }, (_, i) => p.from + i * 900);
  // The seed shifts the four mountains of a group, and the remainder wraps them around between -40
  // and 940. For x = 790 in the first group, seed 1 gives 923 and seed 2 gives 116.
  for (const [cx, w, tall] of strips.flatMap((from, i) => [[120, 190, 210], [790, 210, 250], [430, 110, 120], [610, 70, 170]].map(([x, ...r]) => [from + (x + (seed + i * 2.3) * 173) % 980 - 40, ...r]))) {
    const h = tall * scale * p.pick(0.8, 1.1), top = base - h, left = [], right = [];
    for (let i = 0; i <= 7; i++) {
      // The walls are upright down to 0.55 of the height and then spread into a slope. At scale 1
      // and a width of 190, the half width grows from about 68 to 162.
      const t = i / 7, spread = w * (0.36 + (t > 0.55 ? (t - 0.55) * 1.1 : 0)) * scale;
      left.push([cx - spread - p.pick(0, 12), top + h * t]); right.push([cx + spread + p.pick(0, 12), top + h * t]);
    }
    // The right side is reversed so that the outline runs down one side and up the other without
    // crossing itself.
    const path = q => 'M' + q.map(([a, b]) => `${n(a)} ${n(b)}`).join('L') + 'Z', body = path([...left, ...right.toReversed()]);
    p.add(`<path d="${body}" fill="${p.down(top, base + 10, [0, lighter(tone, 0.1)], [0.5, tone], [1, mix(tone, haze, 0.55)])}" stroke="${tone}" stroke-width="4" stroke-linejoin="round"/>`);
    const inside = p.clip(body);
    // The bands of stone are wider than the mountain at ordinary scales, and the clip trims them
    // to its outline.
    for (let i = 1; i < 7; i++)
      p.add(`<rect x="${n(cx - w * 1.6)}" y="${n(top + h * i / 7.5)}" width="${n(w * 3.2)}" height="${n(p.pick(4, 13) * scale)}" fill="${i % 2 ? darker(tone, 0.4) : lighter(tone, 0.5)}" opacity=".2" ${inside}/>`);
    // The shaded side is the one away from the light. Its shape reaches far past the mountain and
    // relies on the same clip.
    const s = -p.side;
    p.add(`<path d="M${n(cx + s * w * 0.1)} ${n(top - 5)}L${n(cx + s * w * 0.16)} ${n(top + h * 0.4)}L${n(cx + s * w * 0.04)} ${n(top + h * 0.6)}L${n(cx + s * w * 0.2)} ${base + 20}H${n(cx + s * w * 2)}V${n(top - 5)}Z" fill="${darker(tone, 0.5)}" opacity=".25" ${inside}/>`);
  }
};

export const arch = (p, colour, depth) => (x, y, size) => {
  const c = p.shade(colour, depth);
  // The gradient's heights are local, not picture pixels, because the path that uses it sits
  // inside the scaled group. The outline runs around both legs, so the scene behind shows through
  // the opening.
  p.add(at(x, y, size, `<path d="M-92 6L-84 -70Q-70 -118 -10 -122Q62 -126 78 -84L92 6H46L40 -50Q30 -82 -6 -82T-44 -48L-44 6Z" fill="${p.down(-120, 10, [0, lighter(c, 0.15)], [1, darker(c, 0.15)])}"/>
    <path d="M-44 6L-44 -48Q-42 -82 -6 -82Q-30 -74 -34 -40L-34 6ZM78 -84L92 6H76L64 -78Z" fill="${darker(c, 0.35)}" opacity=".6"/>`, p.side));
};

/** An arch that stands in the sea, with foam at its feet and grass on top. */
export const seaArch = (p, colour, depth) => (x, y, size) => {
  arch(p, colour, depth)(x, y, size);
  // The foam is placed in picture pixels without the flip. That works because the legs are nearly
  // symmetric, centred at about -68 and 69.
  for (const dx of [-68, 70]) p.add(`<ellipse cx="${n(x + dx * size)}" cy="${n(y + 7 * size)}" rx="${n(38 * size)}" ry="${n(5 * size)}" fill="#fff" opacity=".55"/>`);
  p.add(at(x, y, size, `<path d="M-78 -92Q-60 -124 -10 -128Q58 -130 80 -92Q60 -108 40 -104T-4 -108T-44 -100T-78 -92Z" fill="${p.shade('#86bb58', depth)}"/>`, p.side));
};

/** A canyon's wall that reaches in from one side, with a ledge on top. */
export const wall = (p, colour, depth, top, reach, bottom, left) => {
  p.add(`<ellipse cx="${left ? 0 : 900}" cy="${bottom + 3}" rx="${n(reach * 1.25 + 26)}" ry="${n(9 * depth)}" fill="#fff" opacity=".4"/>`);
  // The wall is built as if it stood at the left, and x() mirrors each coordinate for the right
  // side. Every x of the wall itself has to pass through it.
  const tone = p.shade(colour, depth), x = v => n(left ? v : 900 - v), edge = [];
  // The edge widens by up to a quarter towards the bottom, with steps that repeat every three
  // points. With a reach of 200 and depth 1, the lowest point lies at 250 - 6, give or take 6.
  for (let i = 0; i <= 9; i++) edge.push([reach * (1 + 0.25 * (i / 9) ** 2) + (i % 3 === 1 ? 14 : i % 3 === 2 ? 4 : -6) * depth + p.pick(-6, 6), top + (bottom - top) * i / 9]);
  // The outline starts 40 outside the picture, which hides its straight side and the stroke there.
  const body = `M${x(-40)} ${n(top)}` + edge.map(([a, b]) => `L${x(a)} ${n(b)}`).join('') + `L${x(-40)} ${n(bottom)}Z`;
  p.add(`<path d="${body}" fill="${p.down(top, bottom, [0, lighter(tone, 0.12)], [0.5, tone], [1, darker(tone, 0.25)])}" stroke="${tone}" stroke-width="8" stroke-linejoin="round"/>`);
  const inside = p.clip(body);
  for (let i = 0; i < 9; i++) {
    const y = top + (bottom - top) * (i + 0.3) / 9;
    p.add(`<path d="M${x(-40)} ${n(y)}L${x(reach * 1.5)} ${n(y + 14)}V${n(y + 14 + p.pick(6, 18))}L${x(-40)} ${n(y + p.pick(8, 18))}Z" fill="${i % 2 ? darker(tone, 0.5) : lighter(tone, 0.5)}" opacity=".17" ${inside}/>`);
  }
  // The ledge comes after the bands and reaches past the upper edge of the wall, so it covers the
  // joint.
  p.add(`<path d="M${x(-40)} ${n(top - 12)}L${x(reach + 6)} ${n(top - 3)}L${x(reach * 0.96)} ${n(top + 9)}L${x(-40)} ${n(top + 4)}Z" fill="${lighter(tone, 0.32)}" stroke="${lighter(tone, 0.32)}" stroke-width="6" stroke-linejoin="round"/>`);
};

/** Rows of flowers that run towards the viewer, in alternating colours. */
export const rows = (p, ridge, bottom, colours, soil, depth, vanish, count) => {
  // The highest of three samples, less 6, starts the rows slightly above the ridge. The clip then
  // cuts them to its outline.
  const tones = colours.map(c => p.shade(c, depth)), ground = p.shade(soil, depth), top = Math.min(ridge(0), ridge(450), ridge(900)) - 6;
  const inside = p.clip(p.outline(ridge, bottom)), shapes = [];
  const far = top - 60, spread = (bottom - far) / 110 * 2.2;
  for (let i = -count; i <= count; i++) {
    // Adding count keeps the index from being negative, which would find no colour.
    const tone = tones[(i + count) % tones.length];
    // Rows are 12 apart at the far line. With spread 12 they are about 473 apart at the bottom,
    // where half is about 161, so the dark strip fills 68 percent of the spacing.
    const fx = vanish + i * 12, nx = vanish + i * 12 * (1 + spread * 3.2), half = 6 * (1 + spread * 3.2) * 0.68;
    shapes.push(`<path d="M${n(fx - 2)} ${n(far)}L${n(fx + 2)} ${n(far)}L${n(nx + half)} ${bottom}L${n(nx - half)} ${bottom}Z" fill="${darker(tone, 0.2)}"/>`);
    for (let y = top, step = 3; y < bottom + 20; y += step) {
      // With the numbers above, the first tufts have t = 0.1 and r of about 17. That gives 3 tufts
      // of size 8.6 and a next step of 6.9, so tufts multiply towards the viewer instead of
      // growing without limit.
      const t = (y - far) / (bottom - far), cx = fx + (nx - fx) * t, r = 2 + half * t * 0.95;
      const tufts = Math.ceil(r / 7), size = r / tufts * 1.5;
      // The step has to be set before the `continue`, so that parts outside the picture also
      // advance with the perspective. The minimum of 3.5 limits the number of tufts far away.
      step = Math.max(3.5, size * 0.8);
      if (cx < -90 || cx > 990) continue;
      for (let j = 0; j < tufts; j++) {
        // across runs from -1 to 1 over the row, and a single tuft is treated separately to avoid
        // dividing 0 by 0. Tufts on the side of the light become brighter.
        const across = tufts === 1 ? 0 : j / (tufts - 1) * 2 - 1, lit = 0.13 * across * p.side + p.pick(-0.05, 0.13);
        // The square of across lowers the outer tufts, which makes the row look rounded.
        shapes.push(`<ellipse cx="${n(cx + across * (r - size * 0.5) + p.pick(-2, 2) * t)}" cy="${n(y + size * across * across * 0.9 + p.pick(-2, 2) * t)}" rx="${n(size)}" ry="${n(size * 0.8)}" fill="${lit > 0 ? lighter(tone, lit) : darker(tone, -lit * 1.4)}"/>`);
      }
    }
  }
  p.add(`<g ${inside}><rect y="${n(top)}" width="900" height="${n(bottom - top)}" fill="${darker(ground, 0.1)}"/>${shapes.join('')}</g>`);
};

export const volcano = (p, x, base, depth) => {
  p.peak(x, base - 330, base + 10, 330, '#7f78b0', depth);
  const dark = darker(p.shade('#7f78b0', depth), 0.25);
  p.add(`<ellipse cx="${x}" cy="${base - 316}" rx="27" ry="7" fill="${dark}"/>`);
  // The puffs rise, drift to the right, grow from radius 17 to 52, and fade from 0.6 to 0.2 after
  // rounding.
  for (let i = 0; i < 6; i++) p.add(disc(n(x + i * 17 + p.pick(-6, 6)), n(base - 335 - i * 24), n(17 + i * 7), p.light.cloud, `opacity="${n(0.55 - i * 0.07)}"`));
};

export const hut = (p, depth) => (x, y, size) => {
  const wood = p.shade('#b98352', depth), roof = p.shade('#e3b567', depth), lit = p.light.dark ? '#ffd978' : p.shade('#6f4a38', depth);
  if (p.light.dark) p.glow(x, y - 40 * size, 90 * size, '#ffc55a', 0.7);
  // The opening is centred on x, so the flip makes no difference to its lamp.
  p.window(x, y, size, 1, [-8, -50, 16, 25]);
  p.add(at(x, y, size, `<path d="M-26 -24V12M26 -24V12M0 -24V14" stroke="${darker(wood, 0.3)}" stroke-width="5"/><rect x="-42" y="-26" width="84" height="7" rx="3" fill="${darker(wood, 0.12)}"/>
    <rect x="-28" y="-58" width="56" height="33" fill="${wood}"/><rect x="-8" y="-50" width="16" height="25" rx="3" fill="${lit}"/><path d="M-44 -54Q-18 -66 0 -98Q18 -66 44 -54Q0 -46 -44 -54Z" fill="${roof}"/><path d="M-44 -54Q-18 -66 0 -98Q-6 -66 -12 -51Q-30 -51 -44 -54Z" fill="${darker(roof, 0.18)}"/>`, p.side));
};

export const milkyWay = (p, colour) => {
  for (let i = 0; i < 26; i++) {
    const t = i / 25, x = 60 + t * 820, y = 560 - t * 560 + p.pick(-30, 30);
    p.glow(x, y, p.pick(90, 190), colour, 0.2);
  }
  for (let i = 0; i < 260; i++) {
    // The sum of three random numbers gathers stars near the middle of the band, at most 195 away.
    // The factors 0.56 and 0.83 point at right angles to the band's direction of 820, -560.
    const t = p.random(), off = (p.random() + p.random() + p.random() - 1.5) * 130;
    p.add(disc(n(60 + t * 820 + off * 0.56), n(560 - t * 560 + off * 0.83), n(p.pick(0.5, 1.7)), '#fff', `opacity="${n(p.pick(0.3, 0.9))}"`));
  }
};

/** A row of houses and towers. */
export const skyline = (p, base, tall, colours, depth, scale) => {
  // The loop has no step of its own: x advances at the end by the width of each building. It
  // starts and ends outside the range, so the row has no open ends.
  for (let x = p.from - 30; x < p.to + 20;) {
    const w = Math.round(p.pick(42, 84) * scale), h = tall * p.pick(0.45, 1), top = base - h, c = p.shade(colours[Math.floor(p.random() * colours.length)], depth);
    // Kinds 0 to 2 get a roof below, while 3 and 4 stay flat. The fill fades towards haze at the
    // base, more so for distant rows.
    const fill = p.down(top, base, [0, lighter(c, 0.08)], [1, mix(c, p.light.haze, 0.4 * (1 - depth) + 0.1)]), dark = darker(c, 0.22), kind = Math.floor(p.random() * 5);
    const mid = x + w / 2;
    if (kind === 0) p.add(`<path d="M${x} ${n(top + 1)}L${mid} ${n(top - w * 0.6)}L${x + w} ${n(top + 1)}Z" fill="${dark}"/>`);
    if (kind === 1) p.add(`<path d="M${x + 4} ${n(top + 1)}A${w / 2 - 4} ${w / 2 - 4} 0 0 1 ${x + w - 4} ${n(top + 1)}Z" fill="${dark}"/><path d="M${mid} ${n(top - w / 2)}v-18" stroke="${dark}" stroke-width="3"/>`);
    if (kind === 2) p.add(`<rect x="${n(x + w * 0.2)}" y="${n(top - 22)}" width="${n(w * 0.6)}" height="24" fill="${dark}"/><path d="M${mid} ${n(top - 20)}v-34" stroke="${dark}" stroke-width="3"/>`);
    p.add(`<rect x="${x}" y="${n(top)}" width="${w}" height="${n(h + 30)}" rx="3" fill="${fill}"/><rect x="${p.side > 0 ? x : x + w * 0.7}" y="${n(top)}" width="${n(w * 0.3)}" height="${n(h + 30)}" fill="${dark}" opacity=".35"/>`);
    // By day no window passes the test against 0. A lit window draws a second random number for
    // its colour, so day and night pictures with the same seed differ in their later buildings
    // too.
    const step = 13 * scale, lit = p.light.dark ? 0.62 : 0;
    for (let wy = top + 12; wy < base - 8; wy += step * 1.25)
      for (let wx = x + 7; wx < x + w - 8; wx += step)
        p.add(`<rect x="${n(wx)}" y="${n(wy)}" width="${n(step * 0.5)}" height="${n(step * 0.66)}" rx="1" fill="${p.random() < lit ? ['#ffe08a', '#ffc766', '#fff0bd'][Math.floor(p.random() * 3)] : darker(c, 0.3)}" opacity="${n(0.35 + 0.55 * depth)}"/>`);
    // Most buildings overlap the previous one by a pixel, so that no thin line of background shows
    // between them. The rest leave a gap of 5.
    x += w + (p.random() < 0.3 ? 5 : -1);
  }
};

export const wheelOfLights = (p, depth) => (x, y, size) => {
  const c = p.shade('#ffffff', depth), spokes = Array.from({ length: 12 }, (_, i) => i * 30);
  if (p.light.dark) p.glow(x, y - 110 * size, 170 * size, '#ff9fd0', 0.7);
  // The stand is a separate shape, because only the wheel turns.
  p.add(at(x, y, size, `<path d="M-42 4L0 -110L42 4" fill="none" stroke="${darker(c, 0.3)}" stroke-width="7"/>`));
  // The cabins are 88 from the axis and have a radius of 9, so they reach 97 and fit the half size
  // of 102 at every angle.
  p.move('turnSlowly', [x, y - 110 * size], [102 * size, 102 * size], at(x, y, size, `<circle cx="0" cy="-110" r="86" fill="none" stroke="${c}" stroke-width="5"/><circle cx="0" cy="-110" r="70" fill="none" stroke="${c}" stroke-width="2"/>
    ${spokes.map((a, i) => `<g transform="rotate(${a} 0 -110)"><path d="M0 -110V-196" stroke="${c}" stroke-width="2"/>${disc(0, -198, 9, p.light.dark ? ['#ffd45e', '#ff8fb8', '#7fe0ff'][i % 3] : p.shade(['#ff7b6b', '#ffd45e', '#5fb8f0'][i % 3], depth))}</g>`).join('')}${disc(0, -110, 9, darker(c, 0.2))}`));
};

export const reflections = (p, top, bottom) => {
  for (let i = 0; i < 60; i++) {
    // Streaks are between 21 pixels and 70 percent of the water's height, provided that the water
    // is more than 30 high.
    const x = p.pick(0, 900), tall = p.pick(30, bottom - top) * 0.7;
    // Each streak needs its own gradient, because it fades out at its own length.
    const fill = p.down(top, top + tall, [0, ['#ffd978', '#ff9fc0', '#ffb866', '#9fdcff'][i % 4], 0.5], [1, '#ffd978', 0]);
    p.add(`<rect x="${n(x)}" y="${top}" width="${n(p.pick(3, 9))}" height="${n(tall)}" rx="3" fill="${fill}"/>`);
  }
};

export const bridge = (p, depth, colour, y) => {
  const c = p.shade(colour, depth), dark = darker(c, 0.22), towers = [215, 685];
  // The term 4t(1 - t) is 0 at both towers and 1 halfway. With a sag of 92 the cable falls from y
  // - 112 to y - 20, which stays above the deck at y - 6.
  const cable = (x0, x1, sag) => Array.from({ length: 11 }, (_, i) => { const t = i / 10, x = x0 + (x1 - x0) * t, cy = y - 112 + sag * 4 * t * (1 - t); return [x, cy]; });
  const middle = cable(towers[0], towers[1], 92);
  p.add(`<path d="M${middle.map(q => q.map(n).join(' ')).join('L')}M-120 ${y - 20}Q90 ${y - 34} ${towers[0]} ${y - 112}M1020 ${y - 20}Q810 ${y - 34} ${towers[1]} ${y - 112}" fill="none" stroke="${c}" stroke-width="5"/>`,
    `<path d="${middle.map(([x, cy]) => `M${n(x)} ${n(cy)}V${y}`).join('')}" stroke="${c}" stroke-width="2" opacity=".8"/>`,
    ...towers.map(x => `<path d="M${x - 13} ${y + 46}V${y - 122}Q${x} ${y - 136} ${x + 13} ${y - 122}V${y + 46}Z" fill="${c}"/><path d="M${x - 13} ${y + 46}V${y - 122}L${x - 4} ${y - 130}V${y + 46}Z" fill="${dark}"/>`),
    `<rect x="-10" y="${y - 6}" width="920" height="13" fill="${c}"/><rect x="-10" y="${y + 4}" width="920" height="5" fill="${dark}"/>`);
  // The lamps come last and shine over the cable. A strength of 1.2 raises the glow's opacity from
  // 0.75 to 0.9, still below 1.
  if (p.light.dark) for (const [x, cy] of middle) { p.glow(x, cy, 16, '#ffe08a', 1.2); }
};

export const lantern = (p, depth) => (x, y, size) => {
  const c = p.shade('#4a5578', depth);
  if (p.light.dark) p.glow(x, y - 118 * size, 110 * size, '#ffce6a', 1);
  p.add(at(x, y, size, `${foot(16, 3)}<path d="M-3 0V-98H3V0Z" fill="${c}"/><path d="M-9 4Q0 -12 9 4Z" fill="${c}"/><path d="M-12 -130H12L8 -100H-8Z" fill="${p.light.dark ? '#fff0b8' : p.shade('#fff6d8', depth)}"/><path d="M-15 -130Q0 -148 15 -130ZM-9 -101H9V-96H-9Z" fill="${c}"/>`));
};

export const fireworks = p => {
  for (const [x, y, r, colour] of [[200, 430, 120, '#ff9fb8'], [690, 330, 150, '#ffe08a'], [470, 170, 100, '#9fe0ff'], [800, 560, 80, '#c8a8ff']]) {
    p.glow(x, y, r * 1.3, colour, 0.4);
    for (let i = 0; i < 26; i++) {
      // The sparks end slightly lower than a circle, by a tenth of their length, as if they had
      // begun to fall. 6.283 is a full turn in radians.
      const a = i / 26 * 6.283, s = r * p.pick(0.8, 1), px = x + Math.cos(a) * s, py = y + Math.sin(a) * s + s * 0.1;
      p.add(`<path d="M${n(x + Math.cos(a) * s * 0.35)} ${n(y + Math.sin(a) * s * 0.35)}Q${n(x + Math.cos(a) * s * 0.7)} ${n(y + Math.sin(a) * s * 0.7 - 4)} ${n(px)} ${n(py)}" fill="none" stroke="${colour}" stroke-width="2.500" stroke-linecap="round" opacity=".75"/>`, disc(n(px), n(py), 3, '#fff', 'opacity=".9"'));
    }
  }
};
