// The blocks: squares of coloured glass, treasures in clear glass, battens, and the board they lie on. content/blocks/, a square is 95 units.
import sharp from 'sharp';
import { content, emoji, rect, render, save } from './lib.mjs';

/**
 * 95 units at density 1.4 give 133 pixels. Rounding keeps this a whole number, which the pixel
 * buffer in `glass` needs.
 */
const size = 95, density = 1.4, pixels = Math.round(size * density);

// [shadow, body, highlight] for each colour number. All are equally bright, so that no piece stands out. The last one is clear glass.
const flavours = [
  ['#b3143f', '#f23d63', '#ff9aa0'], ['#c44a0c', '#fb7f33', '#ffc27a'], ['#c67a00', '#ffb81f', '#fff08a'], ['#138a4c', '#37c46a', '#b4f58c'],
  ['#0f86b8', '#2fbdf2', '#a6f2ff'], ['#2140b8', '#4a78f5', '#a9c8ff'], ['#6a2cc0', '#a062f2', '#e2bcff'],
];
const clear = ['#6f8ad6', '#b7cbfa', '#ffffff'], grey = ['#4a5280', '#6d76a6', '#98a1c8'];
// The treasures. Their shapes differ as well as their colours.
const gems = ['butterfly', 'star', 'four-leaf-clover', 'tulip', 'snowflake', 'rainbow'];

const parse = hex => [1, 3, 5].map(i => parseInt(hex.slice(i, i + 2), 16) / 255), mix = (a, b, t) => a.map((v, i) => v + (b[i] - v) * t);
/**
 * Rises smoothly from 0 at a to 1 at b: step(0.2, 0.3, 0.25) is 0.5. Multiplied by 1 - step of a
 * higher range, it makes a soft band. The limits must differ, or it divides by zero.
 */
const step = (a, b, x) => { const t = Math.min(1, Math.max(0, (x - a) / (b - a))); return t * t * (3 - 2 * t); };

/**
 * Paints a glass square, pixel by pixel. Light enters at the upper left, takes on the colour and is brightest at the lower right. A window is
 * reflected in the round edge.
 */
function glass([deepest, middle, lightest], bright = 0) {
  const deep = parse(deepest), body = parse(middle), lit = parse(lightest), white = [1, 1, 1], rgba = Buffer.alloc(pixels * pixels * 4), fine = 3;
  // Depth below the outline of a rounded square: 0.965 in the centre, 0 on the edge, negative
  // outside. The edge crosses the axes at 0.965 but the diagonals at about 0.84, which rounds the
  // corners.
  const inside = (x, y) => 0.965 - (Math.abs(x) ** 5.2 + Math.abs(y) ** 5.2) ** (1 / 5.2);
  // The rim rises as a quarter of an ellipse over a depth of 0.34, then stays flat at 0.32. The
  // flat middle has no slope, so the rim shading below leaves it alone.
  const height = (x, y) => { const t = Math.min(1, Math.max(0, inside(x, y) / 0.34)); return 0.32 * Math.sqrt(1 - (1 - t) ** 2); };
  for (let py = 0; py < pixels; py++) for (let px = 0; px < pixels; px++) {
    const sum = [0, 0, 0]; let cover = 0;
    for (let s = 0; s < fine * fine; s++) {
      const x = (px + (s % fine + 0.5) / fine) / pixels * 2 - 1, y = (py + (Math.floor(s / fine) + 0.5) / fine) / pixels * 2 - 1, d = inside(x, y);
      if (d <= 0) continue;
      // Differences across 0.008 units give the slope of the surface. With y pointing down,
      // `slope` is positive where the rim faces the lower right, away from the light.
      const e = 0.004, dx = (height(x + e, y) - height(x - e, y)) / (2 * e), dy = (height(x, y + e) - height(x, y - e)) / (2 * e), l = Math.hypot(dx, dy, 1);
      const across = x * 0.5 + y * 0.8, slope = (-dx * 0.5 - dy * 0.8) / l, away = Math.max(0, slope), towards = Math.max(0, -slope);
      let c = mix(mix(deep, body, 0.5), body, step(-1.1, 0.1, across));
      c = mix(c, lit, 0.72 * step(-0.1, 1.25, across) * step(0.05, 0.4, d));
      c = mix(c, deep, 0.3 * step(0.2, 0.3, d) * (1 - step(0.3, 0.52, d)) * (1 - step(-0.5, 0.9, across)));
      c = mix(c, lit, away * 0.9 * step(0.03, 0.12, d) * (1 - step(0.2, 0.36, d)));
      c = mix(c, deep, away * 0.75 * (1 - step(0, 0.07, d)));
      c = mix(c, mix(lit, white, 0.4), towards * 0.75 * step(0, 0.05, d));
      // With bright at 0 this changes nothing. At 1 it mixes in 12% of the pale colour at the rim
      // and up to 92% in the middle.
      c = mix(c, mix(lit, white, 0.45), bright * (0.12 + 0.8 * step(0.1, 0.95, d)));
      // Angles run clockwise from the right, so 229 is at the upper left and 47 at the lower
      // right. The reflections stay clear of 0, where the plain difference of angles would fail.
      const pane = step(0.1, 0.135, d) * (1 - step(0.215, 0.25, d)), turn = (Math.atan2(y, x) / Math.PI * 180 + 360) % 360;
      c = mix(c, white, 0.92 * pane * (1 - step(27, 33, Math.abs(turn - 229))));
      c = mix(c, white, 0.92 * pane * (1 - step(3, 5.5, Math.abs(turn - 272))));
      c = mix(c, white, 0.55 * pane * (1 - step(6, 20, Math.abs(turn - 47))));
      for (let k = 0; k < 3; k++) sum[k] += c[k];
      cover++;
    }
    const i = (py * pixels + px) * 4;
    // The average counts only samples inside the glass, so edge pixels keep their full colour and
    // alpha alone carries the coverage: 4 of 9 samples give 113. Without the check, empty pixels
    // would divide by zero.
    for (let k = 0; k < 3; k++) rgba[i + k] = cover ? Math.min(255, Math.round(sum[k] / cover * 255)) : 0;
    rgba[i + 3] = Math.round(cover / fine / fine * 255);
  }
  return sharp(rgba, { raw: { width: pixels, height: pixels, channels: 4 } });
}

export async function blocks() {
  const to = name => content(`blocks/${name}.png`);
  for (const [i, colours] of flavours.entries()) {
    await save(glass(colours), to(`cell-${i}`));
    await save(glass(colours, 1), to(`lit-${i}`));
  }
  await save(glass(grey), to('grey'));
  const front = '<path d="M16.5 25q0 -7 7 -7h48q7 0 7 7v14q-31 16 -62 10Z" fill="#fff" opacity=".26"/>';
  for (const [i, name] of gems.entries()) {
    // The overlay is brought to exactly the size of the glass, because sharp refuses to composite
    // a larger picture. The pale shine comes after the emoji, so it lies over the treasure.
    const inside = await render(emoji(name, 47.5, 48, 62) + front, [0, 0, size, size], density).resize(pixels, pixels).png().toBuffer();
    await save(glass(clear).composite([{ input: inside }]), to(`gem-${i + 1}`));
  }
  // A batten has one plank for each hit that it can take.
  const plank = (y, turn) => `<g transform="rotate(${turn} 47.5 ${y})">${rect(-1, y - 11, 97, 24, 8, '#7a4a24')}${rect(-1, y - 13, 97, 23, 8, '#c98a4b')}${rect(4, y - 10, 87, 5, 2.5, '#e7b77c')}`
    + `<circle cx="9" cy="${y}" r="3.4" fill="#8a5a30"/><circle cx="86" cy="${y}" r="3.4" fill="#8a5a30"/></g>`;
  const battens = [plank(47.5, -18), plank(28, 8) + plank(66, -10), plank(20, 6) + plank(48, -8) + plank(75, 5)];
  for (const [i, drawing] of battens.entries()) await save(render(drawing, [0, 0, size, size], density), to(`batten-${i + 1}`));
  // Centres are 125 apart, from 84.5 to 959.5. Squares 118 wide leave gaps of 7 and equal margins
  // of 25.5 on both sides.
  const line = i => i * 125 + 62.5 + 22;
  let board = rect(0, 8, 1044, 1044, 62, '#7a86dc') + rect(0, 0, 1044, 1044, 62, '#c6cffa') + rect(0, 0, 1044, 520, 62, '#dbe2ff') + rect(0, 300, 1044, 744, 62, '#c6cffa') + rect(12, 12, 1020, 1020, 50, '#2a3380');
  // The lighter square starts 4 units lower than the dark one and ends 1 unit above its bottom, so
  // the dark upper edge makes the field look sunken.
  for (let y = 0; y < 8; y++) for (let x = 0; x < 8; x++) board += rect(line(x) - 59, line(y) - 59, 118, 118, 30, '#222a6e') + rect(line(x) - 59, line(y) - 55, 118, 113, 28, '#37429a');
  await save(render(board, [0, 0, 1044, 1052], 0.8), to('board'));
}
