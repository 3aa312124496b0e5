// The title screen: a valley at sunrise in layers, wide enough for any window. Animated parts are separate pictures. Coordinates are those of a
// window of 720 x 1280.
import sharp from 'sharp';
import { circle, content, halo, rect, render, save } from './lib.mjs';
import { Kind, Painting, darker, mix, n } from './landscape/painting.mjs';
import { balloon, bush, cottage, pine, sailboat, tree, windmill } from './landscape/things.mjs';
import { wordmark } from './wordmark.mjs';

/**
 * The land is 2400 units wide and `title` cuts it into three parts of 800, so the width must stay
 * divisible by 3 for whole pixels. The middle part covers -40 to 760 and thus a whole window of
 * 720.
 */
const left = -840, right = 1560, bottom = 1460, horizon = 460;
const sun = { x: 360, y: 566, colour: '#fffae0' };
const light = { sky: ['#4a74d4', '#9b8fdc', '#f3a9b4'], haze: '#fbc3a8', tint: '#fff0e6', cloud: '#ffeae2', fog: 0.85, sun };
const blossom = '#ff9cc0', green = '#62bf5c';

/**
 * A painting that always has the light of this valley. Callers choose only the seed and, for the
 * land, the kind.
 */
class Valley extends Painting {
  constructor(seed, kind) { super(light, seed, kind); }

  /**
   * Follows the line in steps of 12 units and closes the shape at the height `to`. 2400 / 12 = 200
   * steps end exactly at the right side; with a width that isn't a multiple of 12, the last
   * stretch would slant down to the corner.
   */
  outline(line, to = bottom) {
    let path = `M${left} ${to}`;
    for (let x = left; x <= right; x += 12) path += `L${x} ${n(line(x))}`;
    return path + `L${right} ${to}Z`;
  }

  /**
   * The band is centred on y and twice as high as `thick`, and fades to nothing at both edges.
   * With 690, 46 and 0.5 it reaches from 644 to 736 and is strongest, at 0.5, in the middle.
   */
  mist(y, thick, strength) {
    const { haze } = light;
    this.add(`<rect x="${left}" y="${y - thick}" width="${right - left}" height="${thick * 2}" fill="${this.down(y - thick, y + thick, [0, haze, 0], [0.5, haze, strength], [1, haze, 0])}"/>`);
  }

  /** Lights things from the side of the sun: from the right if they are at its left, and otherwise from the left. */
  lit(place) {
    // The side is shared state of the painting and has to be set before the thing is drawn. It
    // keeps its last value afterwards, so code that draws without this wrapper sets it first.
    return (x, y, size) => {
      this.side = x < sun.x ? 1 : -1;
      place(x, y, size);
    };
  }
}

/**
 * The three waves have weights that add up to 0.97, so the line never leaves y by more than
 * `swing`: 700 with a swing of 20 stays between 680.6 and 719.4. `waves` counts the longest waves
 * per 720 units. The same function serves to fill a hill and to place things on it.
 */
const ridge = (y, swing, waves, [a, b, c]) => x => y + swing * (Math.sin(x / 720 * waves * 6.28 + a) * 0.65
  + Math.sin(x / 720 * waves * 14.4 + b) * 0.25 + Math.sin(x / 720 * waves * 31 + c) * 0.07);

/**
 * The origin is at the feet. The sheep is drawn looking to the right, and a `side` of -1 mirrors
 * it through the horizontal scale.
 */
function sheep(p, x, y, size, side) {
  const wool = [[-12, -17, 11], [0, -22, 13], [12, -18, 11], [0, -13, 12], [-9, -11, 9], [11, -11, 9]];
  p.add(`<g transform="translate(${x} ${y}) scale(${size * side} ${size})"><ellipse cx="-4" cy="3" rx="26" ry="5.400" fill="#0a1433" opacity=".17"/>
    <path d="M-11 2V-10M-4 3V-10M8 3V-10M14 2V-10" stroke="#5b4a5a" stroke-width="4" stroke-linecap="round"/>${wool.map(c => circle(...c, '#fff6ee')).join('')}
    ${circle(20, -20, 7.5, '#5b4a5a')}<path d="M13 -25Q20 -32 26 -25Q20 -22 13 -25Z" fill="#fff6ee"/></g>`);
}

function flower(p, x, y, r, colour) {
  // Small flowers are a single dot, as petals would hardly be visible and many shapes would be
  // added.
  if (r < 4) return p.add(circle(n(x), n(y), n(r), colour));
  // The five petals are 72 degrees apart; 57.3 converts degrees to radians. Their centres lie 0.75
  // r from the middle, which is drawn last to cover where they meet.
  p.add(`<path d="M${n(x)} ${n(y)}v${n(r * 2.6)}" stroke="${p.shade('#2f7d46', 1)}" stroke-width="1.500"/>`,
    ...[0, 72, 144, 216, 288].map(a => circle(n(x + Math.cos(a / 57.3) * r * 0.75), n(y + Math.sin(a / 57.3) * r * 0.75), n(r * 0.62), colour)), circle(n(x), n(y), n(r * 0.5), '#ffd95a'));
}

/** Draws patches of flowers. Each patch has one colour and is denser towards its centre. */
function meadow(p) {
  // Each patch is its centre, radius and number of attempts. Those in the central window are
  // placed by hand; the next loop leaves out -60 to 780 to keep that arrangement, and the one
  // after it fills the ground below 1280 over the whole width.
  const patches = [[90, 1130, 90, 22], [300, 1160, 90, 22], [600, 1140, 110, 30], [440, 1220, 130, 30], [160, 1236, 130, 30], [650, 1240, 90, 20]];
  for (let x = left + 40; x < right; x += 130) if (x < -60 || x > 780) patches.push([x, p.pick(1130, 1250), p.pick(80, 130), 22]);
  for (let x = left + 60; x < right; x += 150) patches.push([x, p.pick(1320, 1420), 130, 26]);
  const grown = [];
  patches.forEach(([x, y, r, count], k) => {
    for (let i = 0; i < count; i++) {
      // A power of 0.5 would spread the flowers evenly over the circle, and 0.7 draws them
      // inwards: a random 0.5 in a radius of 90 gives a distance of about 55. The circle is then
      // flattened, as ground seen at a low angle.
      const a = p.random() * 6.3, d = r * p.random() ** 0.7, fx = x + Math.cos(a) * d * 1.2, fy = y + Math.sin(a) * d * 0.45;
      // Compares with the flowers of all patches so far, so overlapping patches don't crowd each
      // other, and a patch may end up with fewer flowers than its count.
      if (grown.some(([gx, gy]) => Math.hypot(gx - fx, gy - fy) < 13)) continue;
      grown.push([fx, fy]);
      // Flowers grow with their height on the screen. Every third one starts from 4.6 and passes
      // the limit of 4 for petals from about y = 1158; the others can do so only from about 1343.
      // The colours alternate within a patch, and neighbouring patches in the list use different
      // pairs.
      flower(p, fx, fy, (i % 3 ? p.pick(1.6, 3) : 4.6) * (0.7 + (fy - 1090) / 400), [['#ffffff', '#ffd75e'], ['#ff9fc6', '#ffffff']][k % 2][i % 2]);
    }
  });
}

/** Draws everything that doesn't move, from the mountains to the foreground. */
function land() {
  // Painted from back to front, so the order of the calls is the depth of the scene. The painting
  // itself is returned, not its SVG, because `title` also needs the living things it has
  // collected.
  const p = new Valley(23, Kind.living);
  // Each peak is its x, its top and half its width. All feet are at 690, below the lowest point of
  // the next ridge (about 670), which hides them.
  const peaks = [[70, 470, 160], [236, 530, 104], [690, 470, 150], [500, 530, 106], [-70, 540, 120], [-250, 476, 170], [-420, 536, 130], [-590, 486, 160], [-760, 530, 140],
    [830, 545, 110], [960, 480, 160], [1130, 536, 130], [1290, 478, 170], [1460, 530, 140]];
  for (const [x, top, half] of peaks) {
    p.side = x < sun.x ? 1 : -1;
    p.peak(x, top, 690, half, '#8d86d6', 0.24);
  }
  p.land(ridge(652, 18, 1.4, [2, 1, 4]), mix(green, '#5fa5a0', 0.5), 0.34);
  p.mist(690, 46, 0.5);
  const far = ridge(700, 20, 1.1, [0.4, 2, 1]);
  // The pines come before the hill they stand on, so that it covers their feet. The blossoming
  // trees further down come after it and are dropped onto its slope.
  p.along(far, 146, p.lit(pine(p, '#3f8f72', 0.46)), { from: left, to: right, size: [0.26, 0.42] });
  p.land(far, '#74c758', 0.6);
  p.side = -1;
  cottage(p, 0.76, undefined, undefined, '#ffdf85')(150, far(150) + 34, 0.85);
  p.side = 1;
  windmill(p, 0.76)(626, far(626) + 28, 0.72);
  const grove = p.lit(tree(p, blossom, 0.66));
  // The ranges of the three calls leave gaps around the cottage at 150 and the windmill at 626, so
  // that no tree is planted in front of them.
  p.along(far, 5, grove, { from: 220, to: 500, drop: 30, size: [0.42, 0.6] });
  p.along(far, 9, grove, { from: left, to: 60, drop: 60, size: [0.42, 0.7] });
  p.along(far, 9, grove, { from: 720, to: right, drop: 60, size: [0.42, 0.7] });
  p.add('<path d="M142 748C150 770 214 758 226 778C234 792 222 798 236 812" fill="none" stroke="#ffeccb" stroke-width="8" stroke-linecap="round" opacity=".75"/>');
  sheep(p, 452, 752, 0.5, 1); sheep(p, 418, 764, 0.56, -1);
  sheep(p, -180, 770, 0.56, 1); sheep(p, -230, 756, 0.5, 1); sheep(p, 960, 766, 0.56, -1);

  // The water reaches down to 980, well below the near ridge at 896, so its straight lower edge
  // stays hidden.
  p.add(`<path d="M${left} 826L-20 822Q160 796 370 802T740 822L${right} 826V980H${left}Z" fill="${p.down(800, 920, [0, '#ffd9b4'], [0.4, '#a9c4ea'], [1, '#5aa3dc'])}"/>`);

  // In the window these trees stand only at the two sides, up to 150 and from 570, and leave the
  // view of the water open between them.
  const near = ridge(896, 16, 0.9, [1.2, 0, 2]), large = p.lit(tree(p, blossom, 0.85));
  p.along(near, 5, large, { from: -20, to: 150, drop: 12, size: [1, 1.3] });
  p.along(near, 5, large, { from: 570, to: 740, drop: 12, size: [1, 1.3] });
  p.along(near, 12, large, { from: left, to: -60, drop: 12, size: [1, 1.4] });
  p.along(near, 12, large, { from: 780, to: right, drop: 12, size: [1, 1.4] });
  p.land(near, green, 0.86, { deep: 260 });
  p.add(`<defs>${halo('shore', [0, '#fff3a8', 0.32], [0.25, '#fff3a8', 0.18], [0.6, '#fff3a8', 0.05], [1, '#fff3a8', 0])}</defs><ellipse cx="360" cy="912" rx="330" ry="46" fill="url(#shore)"/>`);
  const bushes = [[44, 934, 0.8], [112, 950, 1], [618, 944, 0.75], [682, 962, 1.05]];
  // Random bushes stay outside of -60 to 780, where the four above are placed by hand.
  for (let x = left + 50; x < right; x += 110) if (x < -60 || x > 780) bushes.push([x, p.pick(930, 966), p.pick(0.7, 1.1)]);
  for (const spot of bushes) p.lit(bush(p, '#55b45c', 0.92))(...spot);
  p.land(ridge(1090, 18, 1.1, [3, 1, 2]), mix(green, '#1f8a5c', 0.42), 1, { deep: 260 });
  meadow(p);
  return p;
}

/** Draws the grass in the lower left corner of the window, which is dense at the edge. */
function grass() {
  // This picture has its own coordinates, with the ground at 190. The power of 1.7 crowds the
  // blades at the left: a random 0.5 gives x = 92. Their greatest height falls from 170 at the
  // edge to 42.5 at x = 300, and with a lean of 26 the tips still fit into the 330 units of the
  // sprite.
  const p = new Valley(5), height = 190;
  for (let i = 0; i < 60; i++) {
    const from = p.random() ** 1.7, x = from * 300, tall = 170 * (1 - from * 0.75) * p.pick(0.5, 1), lean = p.pick(-26, 26);
    const tone = darker(p.shade(mix(mix(green, '#2f7d46', 0.4), '#c8e26b', p.random() * 0.25), 1), p.pick(0.1, 0.4));
    p.add(`<path d="M${n(x - 4)} ${height}Q${n(x)} ${n(height - tall * 0.6)} ${n(x + lean)} ${n(height - tall)}Q${n(x + 6)} ${n(height - tall * 0.5)} ${n(x + 5)} ${height}Z" fill="${tone}"/>`);
  }
  return p.toSvg();
}

/** Draws a single thing in the valley's light. */
function alone(make) {
  // `make` receives the painting because things such as `balloon` need it before they can be
  // placed. They are drawn at the origin, and the box in `sprites` is chosen around it.
  const p = new Valley(9);
  make(p);
  return p.toSvg();
}

const cloud = (size, seed) => {
  const p = new Valley(seed);
  p.cloud(0, 0, size);
  return p.toSvg();
};

/** Draws the edge of a bank of clouds, in white for tinting. */
function bank() {
  const p = new Valley(17), width = 300, height = 1600;
  // The step depends on the radius just chosen, so it is made inside the loop. It is about half a
  // circle's width, so neighbours overlap. Starting above 0 and running past the height leaves no
  // open ends.
  for (let y = -40; y < height + 60;) {
    const r = p.pick(70, 130);
    p.add(circle(n(width - r - p.pick(2, 60)), n(y + r * 0.6), n(r), '#fff'));
    y += r * 1.05;
  }
  return rect(0, 0, width - 150, height, 0, '#fff') + p.toSvg();
}

const gull = '<path d="M-15 -5Q-6 -11 0 0Q6 -11 15 -5" fill="none" stroke="#7a5a9c" stroke-width="3" stroke-linecap="round"/>';
/**
 * The second path repeats the lower part of the first as a faint shade.
 */
const wing = '<path d="M0 2C6 -20 26 -20 24 -6C23 3 10 4 0 2C12 4 16 16 8 18C2 19 0 8 0 2Z" fill="#fff"/><path d="M0 2C12 4 16 16 8 18C2 19 0 8 0 2Z" fill="#0a1433" opacity=".1"/>';

// For each picture: its name, its shapes, the visible area, and the pixels per unit.
const sprites = () => [
  ['wordmark', wordmark(0, 0, 182), [-322, -168, 652, 326], 2],
  ['sun', `<defs>${halo('near', [0, '#fffbe6', 0.9], [0.25, '#fffbe6', 0.5], [0.6, '#fffbe6', 0.14], [1, '#fffbe6', 0])}</defs>${circle(0, 0, 150, 'url(#near)')}${circle(0, 0, 60, sun.colour)}`, [-150, -150, 300, 300], 1.5],
  ['cloud-1', cloud(62, 4), [-90, -66, 180, 90], 2],
  ['cloud-2', cloud(62, 11), [-90, -66, 180, 90], 2],
  ['cloud-3', cloud(44, 8), [-66, -48, 132, 66], 2],
  ['gull', gull, [-18, -14, 36, 18], 2],
  ['balloon', alone(p => balloon(p, 0.8, ['#ff6f6f', '#ffd45e'])(0, 0, 0.58)), [-34, -80, 68, 92], 2],
  ['sailboat', alone(p => sailboat(p, 0.85, '#fff8ee')(0, 0, 0.52)), [-24, -54, 50, 66], 2],
  ['wing', wing, [0, -18, 26, 38], 2],
  ['bank', bank(), [0, 0, 300, 1600], 1],
  ['grass', grass(), [0, 0, 330, 190], 1.5],
];

/**
 * The first living thing of the land is taken to be the windmill's sails, so one recorded before
 * them would end up in their picture.
 */
export async function title() {
  // In three parts, so that a narrow window only loads one of them. They overlap by a pixel to hide the seams.
  const painting = land(), [sails] = painting.live.things;
  // Rendered once and kept in memory, so that the parts are cut from the same pixels. At a scale
  // of 1 a unit is a pixel, which lets the cuts below count in units.
  const valley = await render(painting.toSvg(), [left, horizon, right - left, bottom - horizon], 1).png().toBuffer(), width = (right - left) / 3;
  for (const [i, name] of ['left', 'middle', 'right'].entries())
    await save(sharp(valley).extract({ left: i * width, top: 0, width: width + (i < 2 ? 1 : 0), height: bottom - horizon }), content(`title/land-${name}.png`));
  // The box is centred on the sails, so the picture can turn around its own middle.
  const turning = ['sails', sails.shapes, [sails.x - 54, sails.y - 54, 108, 108], 2];
  for (const [name, shapes, box, scale] of [...sprites(), turning]) await save(render(shapes, box, scale), content(`title/${name}.png`));
}
