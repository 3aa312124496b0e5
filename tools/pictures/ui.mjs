// The parts of panels, buttons and the board: content/ui/, with two pixels per unit.
import fs from 'node:fs';
import { circle, content, fade, glyph, halo, rect, render, save } from './lib.mjs';

/**
 * The same number goes to render, into the border sizes of part and into pictures.json, so a
 * change here keeps all three in step.
 */
const density = 2;
const ink = '#0b2545';

// The colours of the top, the bottom, the lower edge, and the shadow.
const colours = {
  green: ['#a4ec74', '#42bd55', '#2b9146', '#1d7036'],
  blue: ['#7dd0ff', '#2f8af2', '#1f68c8', '#164f9e'],
  coral: ['#ffa796', '#ff5c6d', '#d84058', '#a92a44'],
  gold: ['#ffe680', '#ffae2f', '#df8618', '#b06411'],
  purple: ['#cfaeff', '#8f62f0', '#6d43cc', '#512fa0'],
  grey: ['#d3dce6', '#9cabbd', '#7b8b9f', '#5f6f83'],
};

/**
 * The filter region is larger than the shape, because whatever falls outside it is cut off. It
 * reaches 30% above the shape but 40% below it (170 - 30 - 100), as the shadow is moved down by
 * dy.
 */
const shadow = (id, dy, blur, opacity) =>
  `<filter id="${id}" x="-30%" y="-30%" width="160%" height="170%"><feDropShadow dx="0" dy="${dy}" stdDeviation="${blur}"
    flood-color="${ink}" flood-opacity="${opacity}"/></filter>`;
/**
 * These definitions are put before each body by ui(), and by round as well. The colour gradients
 * have the keys of colours as their ids, so url(#green) works as long as green is a key. Ids that
 * a body defines for itself, such as s, h or block, must differ from the ids here.
 */
const defs = `<defs>${shadow('soft', 2.5, 2.2, 0.26)}${shadow('deep', 6, 6, 0.3)}${shadow('tiny', 1.7, 1, 0.3)}
  ${fade('gloss', [0, '#fff', 0.5], [1, '#fff', 0.1])}${fade('rim', [0, '#fff', 0.85], [0.4, '#fff', 0.1], [1, '#fff', 0])}
  ${Object.entries(colours).map(([name, [top, bottom]]) => fade(name, [0, top], [1, bottom])).join('')}
  ${fade('white', [0, '#fff'], [0.5, '#fff'], [1, '#e2e2e8'])}${fade('snow', [0, '#fff'], [1, '#eef3fa'])}</defs>`;

/**
 * The calls of part fill this list while the module loads, and nothing is drawn until ui() runs. A
 * name becomes a file name, so it must be unique: a second part with the same name would overwrite
 * the first picture.
 */
const parts = [];
/**
 * Saves a picture whose body is width x height units. The picture is larger by `margin` on every side, for the shadow. With `border`, the game can
 * stretch the picture without distorting its borders. They are measured from the body's edges: [left, top, right, bottom], or one number for all.
 */
function part(name, width, height, body, { margin = 0, border } = {}) {
  // One number becomes four equal sides. Without a border this gives four undefined values, which
  // the check below leaves unused.
  const sides = Array.isArray(border) ? border : Array(4).fill(border);
  // The box starts at -margin, so a body can draw from (0, 0) whatever its margin is. Borders are
  // stored in pixels from the picture's edge, so they include the margin: button-green has a left
  // border of 50 and a margin of 8, which gives (50 + 8) * 2 = 116 of 252 pixels. Without a border
  // the value stays undefined, and ui() leaves the part out of pictures.json.
  parts.push({
    name, body, box: [-margin, -margin, width + 2 * margin, height + 2 * margin],
    border: border && sides.map(side => (side + margin) * density),
  });
}

// --- Surfaces to tint ---
for (const r of [12, 20, 28, 40]) part(`box-${r}`, 2 * r + 4, 2 * r + 4, rect(0, 0, 2 * r + 4, 2 * r + 4, r, '#fff'), { border: r + 1 });
// The borders must cover the round ends but leave something to stretch: 30 + 30 of 64 units leave
// 4 across, and 29 + 29 of 60 leave 2 down.
part('pill', 64, 60, rect(0, 0, 64, 60, 30, '#fff'), { border: [30, 29, 30, 29] });
// A stroke lies half on each side of its path, so the inset of 2 puts the outer edge of the 4
// units exactly on the picture's edge.
part('frame', 60, 60, rect(2, 2, 56, 56, 24, 'none', 'stroke="#fff" stroke-width="4"'), { border: 28 });
// The room for the blur is inside the 88 units here, not in a margin: the square starts 24 units
// in, three times the blur's deviation of 8.
part('shadow', 88, 88, `<filter id="s" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="8"/></filter>`
  + rect(24, 24, 40, 40, 18, ink, 'filter="url(#s)"'), { border: 43 });
// White parts of the mask keep the light and black parts remove it. The blurred black square
// therefore leaves a glow that is strong at the edges and fades towards the middle.
part('edge-light', 240, 240, `<defs><filter id="s" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="26"/></filter>
  <mask id="m">${rect(0, 0, 240, 240, 0, '#fff')}${rect(22, 22, 196, 196, 60, '#000', 'filter="url(#s)"')}</mask></defs>`
  + rect(0, 0, 240, 240, 0, '#fff', 'mask="url(#m)"'), { border: 118 });
// The radius leaves half a unit, one pixel, on each side, so that the smoothed edge of the circle
// is not cut off.
part('dot', 24, 24, circle(12, 12, 11.5, '#fff'));

// --- Dialogs ---
part('card', 190, 190, `<g filter="url(#deep)">${rect(0, 0, 190, 190, 44, '#fffaf0')}</g>`
  + rect(1.5, 1.5, 187, 187, 42.5, 'none', 'stroke="#fff" stroke-width="3"')
  + rect(17, 17, 156, 156, 30, 'none', 'stroke="#ffdfa6" stroke-width="4"'), { margin: 20, border: 60 });
part('card-plain', 110, 110, `<g filter="url(#deep)">${rect(0, 0, 110, 110, 44, '#fffaf0')}</g>`, { margin: 20, border: 50 });
part('panel-cream', 64, 64, rect(0, 0, 64, 64, 26, '#fff0d2'), { border: 30 });
part('panel-blue', 64, 64, rect(0, 0, 64, 64, 26, '#e2f2ff'), { border: 30 });
// The white face is 4 units shorter than the grey shape behind it, which shows as a lower edge.
part('row', 72, 72, rect(0, 0, 72, 72, 29, '#cfd8d8') + rect(0, 0, 72, 68, 29, '#fff'), { border: 32 });
/** A hollow wooden frame. */
part('rim-wood', 132, 144, `<path fill-rule="evenodd" d="M60 12H72A60 60 0 0 1 132 72V84A60 60 0 0 1 72 144H60A60 60 0 0 1 0 84V72A60 60 0 0 1 60 12ZM60 20A40 40 0 0 0 20 60V72A40 40 0 0 0 60 112H72A40 40 0 0 0 112 72V60A40 40 0 0 0 72 20Z" fill="#b0733a"/>
  <path fill-rule="evenodd" d="M60 0H72A60 60 0 0 1 132 60V72A60 60 0 0 1 72 132H60A60 60 0 0 1 0 72V60A60 60 0 0 1 60 0ZM60 20A40 40 0 0 0 20 60V72A40 40 0 0 0 60 112H72A40 40 0 0 0 112 72V60A40 40 0 0 0 72 20Z" fill="#f5d5a0"/>`, { border: [64, 64, 64, 78] });
part('toast', 72, 72, `<g filter="url(#soft)">${rect(0, 0, 72, 72, 30, '#0d3355', 'opacity=".92"')}</g>`, { margin: 8, border: 33 });
part('tooltip', 64, 64, `<g filter="url(#soft)">${rect(0, 0, 64, 64, 24, '#fff')}</g>`, { margin: 8, border: 28 });
// The curve rounds the point: its lowest spot is at 18.25, halfway between 16.5 and the control
// point at 20, so it stays inside the 20 units.
part('tooltip-tip', 36, 20, `<path d="M0 0H36L21.5 16.500Q18 20 14.500 16.500Z" fill="#fff"/>`);
// The inner radius is the outer one less the line's width (22 - 3 = 19), which keeps the line
// equally wide around the corners. The path adds a shade below the upper edge, from 3 to 8 units
// down.
part('text-field', 64, 64, rect(0, 0, 64, 64, 22, '#c6d6e6') + rect(3, 3, 58, 58, 19, '#fff')
  + `<path d="M3 24V22A19 19 0 0 1 22 3H42A19 19 0 0 1 61 22V24A19 17 0 0 0 42 8H22A19 17 0 0 0 3 24Z" fill="#e4edf6"/>`, { border: 30 });

/**
 * Builds a ribbon from a band of 300 x 110 units and a tail on each side, which adds 44 units to
 * the left and to the right. The colour must be a key of colours, because the band's gradient is
 * looked up by that name.
 */
function ribbon(name, colour) {
  const [, , lip, fold] = colours[colour], w = 300, h = 110;
  // With s = -1 the same path is mirrored, so x is the outer edge of either tail. The notch is 24
  // units deep, at half the tail's height.
  const tail = (x, s) => `<path d="M${x} 22h${s * 62}v98h${-s * 62}l${s * 24} -49z" fill="${lip}" stroke="${lip}" stroke-width="4" stroke-linejoin="round"/>`;
  // Later shapes cover earlier ones, so the order matters: tails, dark folds, then the band. The
  // left tail ends at 64 and the band starts at 44, which hides 20 units of the tail behind it.
  part(name, w + 88, h + 14, `<g filter="url(#soft)">${tail(2, 1)}${tail(w + 86, -1)}</g>
    <path d="M44 ${h - 8}h20v18zM${w + 44} ${h - 8}h-20v18z" fill="${fold}"/>
    <g filter="url(#soft)">${rect(44, 0, w, h, 22, lip)}${rect(44, 0, w, h - 5, 22, `url(#${colour})`)}</g>
    ${rect(45.5, 1.5, w - 3, h - 8, 20.5, 'none', 'stroke="url(#rim)" stroke-width="3"')}
    ${rect(54, 7, w - 20, 42, 16, 'url(#gloss)', 'opacity=".6"')}`, { margin: 8, border: [96, 61, 96, 61] });
}
for (const colour of ['coral', 'blue', 'green', 'gold', 'purple']) ribbon(`ribbon-${colour}`, colour);

// --- The podium of the best players, and metal rings around their avatars ---
const blocks = [['podium-purple', '#6f48cc', '#43268f', 'soft'], ['podium-purple-first', '#8b5cf0', '#5b36b4', 'deep'],
  ['podium-coral', '#cf3c5c', '#7d1c48', 'soft'], ['podium-coral-first', '#f4566b', '#a82a52', 'deep']];
// Each podium defines its own gradient under the id block. The ids don't clash, because ui()
// renders each body as a separate picture.
for (const [name, top, bottom, blur] of blocks)
  part(name, 70, 200, `<defs>${fade('block', [0, top], [1, bottom])}</defs><g filter="url(#${blur})">${rect(0, 0, 70, 200, 30, 'url(#block)')}</g>
    ${rect(1.5, 1.5, 67, 197, 28.5, 'none', 'stroke="url(#rim)" stroke-width="3" opacity=".8"')}`, { margin: 20, border: [32, 32, 32, 32] });
for (const [name, top, bottom] of [['white', '#fff', '#fff'], ['gold', '#fff0a8', '#ffb62e'], ['silver', '#fff', '#b9c8da'], ['bronze', '#ffd2ac', '#e08a52']])
  part(`disc-${name}`, 100, 100, `<defs>${fade('metal', [0, top], [1, bottom])}</defs><g filter="url(#soft)">${circle(50, 50, 50, 'url(#metal)')}</g>`, { margin: 8 });
// A stamp: its edge is a row of holes.
part('stamp', 84, 84, `<g filter="url(#soft)"><rect x="5" y="5" width="74" height="74" fill="#fff" stroke="#fff" stroke-width="10" stroke-linecap="round" stroke-dasharray="0 12.333"/></g>`, { margin: 8 });

// --- Buttons ---
function glossy(w, h, r, colour, lip = 5) {
  // The face is shorter than the button by the lip, and the darker shape behind it shows there.
  const body = h - lip;
  // The radius is limited to half the face's height. For button-green the face is 98 - 5 = 93
  // high, so its radius is 46.5 instead of 49, and the rim inside it gets 45. The gloss moves
  // inwards as the radius grows: it starts at 49 * 0.28 + 3 = 16.72.
  return `<g filter="url(#soft)">${rect(0, 0, w, h, r, colours[colour][2])}</g>${rect(0, 0, w, body, Math.min(r, body / 2), `url(#${colour})`)}
    ${rect(1.5, 1.5, w - 3, body - 3, Math.min(r, body / 2) - 1.5, 'none', 'stroke="url(#rim)" stroke-width="3"')}
    ${rect(r * 0.28 + 3, 6, w - r * 0.56 - 6, body * 0.4, Math.min(r * 0.75, body * 0.2), 'url(#gloss)', 'opacity=".75"')}`;
}
// A new key in colours is enough to get its gradient in defs and these four buttons.
for (const colour in colours) {
  part(`button-${colour}`, 110, 98, glossy(110, 98, 49, colour), { margin: 8, border: [50, 47, 50, 47] });
  part(`small-${colour}`, 66, 60, glossy(66, 60, 30, colour, 4), { margin: 8, border: [31, 28, 31, 28] });
  part(`square-${colour}`, 76, 76, glossy(76, 76, 24, colour), { margin: 8, border: [34, 36, 34, 36] });
  // A round button has no border, so it is not listed as stretchable. The function roundBody can
  // be called above its declaration because declarations are hoisted; a const could not.
  part(`round-${colour}`, 100, 100, roundBody(colour), { margin: 8 });
}
function roundBody(colour) {
  // The ellipse is 95 units high on a circle of 100, which leaves a lip of 5 at the bottom, the
  // same as the default in glossy.
  return `<g filter="url(#soft)">${circle(50, 50, 50, colours[colour][2])}</g>
    <ellipse cx="50" cy="47.500" rx="50" ry="47.500" fill="url(#${colour})"/>
    <ellipse cx="50" cy="47.500" rx="48.200" ry="45.700" fill="none" stroke="url(#rim)" stroke-width="3.500"/>
    <ellipse cx="50" cy="26" rx="35" ry="19" fill="url(#gloss)" opacity=".8"/>`;
}
/** An empty round button, 100 units wide. */
export const round = colour => defs + roundBody(colour);

// The main button of a page, with a white ring.
part('button-play', 398, 138, `<g filter="url(#deep)">${rect(0, 0, 398, 138, 69, '#fff')}</g><g transform="translate(9 9)">${glossy(380, 120, 60, 'green', 6)}</g>`, { margin: 20 });

// --- Bars, switches, badges ---
part('bar', 64, 60, rect(0, 0, 64, 60, 30, '#0d3b66', 'opacity=".74"') + rect(1, 1, 62, 58, 29, 'none', 'stroke="#fff" stroke-width="2" opacity=".14"'), { border: [30, 29, 30, 29] });
// Here the lighter shape starts 3 units lower, so the dark line is at the top and the track looks
// hollow, unlike the raised buttons.
part('track', 40, 34, rect(0, 0, 40, 34, 17, '#cfdce9') + rect(0, 3, 40, 31, 15.5, '#e4edf5'), { border: [17, 16, 17, 16] });
part('track-dark', 40, 34, rect(0, 0, 40, 34, 17, '#0a2a4a', 'opacity=".62"'), { border: [17, 16, 17, 16] });
// Size and borders equal those of the tracks, so a fill can lie exactly on one. The light strip
// runs from 9 to 31 and crosses the stretched middle (17 to 23), so it grows with the bar.
for (const colour of ['green', 'gold', 'blue', 'coral'])
  part(`fill-${colour}`, 40, 34, rect(0, 0, 40, 34, 17, `url(#${colour})`) + rect(9, 5, 22, 9, 4.5, '#fff', 'opacity=".38"'), { border: [17, 16, 17, 16] });
part('slider-track', 32, 20, rect(0, 0, 32, 20, 10, '#b9cadb') + rect(0, 2, 32, 18, 9, '#d7e3ee'), { border: [11, 9, 11, 9] });
part('slider-fill', 32, 20, rect(0, 0, 32, 20, 10, 'url(#green)'), { border: [11, 9, 11, 9] });
part('slider-knob', 44, 44, `<g filter="url(#soft)">${circle(22, 22, 22, 'url(#snow)')}</g>` + circle(22, 22, 10, '#42bd55'), { margin: 8 });
const knob = x => `<g filter="url(#soft)">${circle(x, 27, 22, 'url(#snow)')}</g>`;
const tracks = {
  on: rect(0, 0, 100, 54, 27, colours.green[2]) + rect(0, 3, 100, 51, 25.5, 'url(#green)'),
  off: rect(0, 0, 100, 54, 27, '#93a3b5') + rect(0, 3, 100, 51, 25.5, '#b7c4d2'),
};
// The knob's centre is 27 units from the right end here and 27 from the left end when off. With a
// radius of 22 that leaves a gap of 5.
part('toggle-on', 100, 54, tracks.on + knob(73));
part('toggle-off', 100, 54, tracks.off + knob(27));
// The same switch in parts, for a sliding knob.
part('toggle-track-on', 100, 54, tracks.on);
part('toggle-track-off', 100, 54, tracks.off);
// The margin moves the knob's centre to 30 units from the picture's corner. To match toggle-off,
// with its centre at 27, the picture has to start 3 units left of the track and 3 above it.
part('toggle-knob', 44, 44, `<g filter="url(#soft)">${circle(22, 22, 22, 'url(#snow)')}</g>`, { margin: 8 });
part('checkbox', 48, 48, rect(0, 0, 48, 48, 14, '#b9cadb') + rect(4, 4, 40, 40, 10.5, '#fff'));
// The borders leave 2 units to stretch in each direction, so the badge can grow while its round
// ends keep their shape.
part('badge', 40, 38, `<g filter="url(#tiny)">${rect(0, 0, 40, 38, 19, '#fff')}</g>` + rect(4, 4, 32, 30, 15, '#d92b4b'), { margin: 4, border: [19, 18, 19, 18] });
part('badge-green', 40, 38, `<g filter="url(#tiny)">${rect(0, 0, 40, 38, 19, '#fff')}</g>` + rect(4, 4, 32, 30, 15, '#1f8538'), { margin: 4, border: [19, 18, 19, 18] });

// --- The board: 100 units square with its gap, so that cells lie edge to edge ---
const cell = (fill, extra = '') => `<g filter="url(#tiny)">${rect(0, 0, 92, 92, 20, fill, extra)}</g>`;
/**
 * The rim follows the face of 92 x 88 units, not the whole cell, so the lower edge stays free of
 * it. Both cell-gloss and cell-found use this string.
 */
const cellGloss = rect(1.5, 1.5, 89, 85, 18.5, 'none', 'stroke="url(#rim)" stroke-width="3" opacity=".75"')
  + rect(6, 6, 80, 36, 14, 'url(#gloss)', 'opacity=".62"');
// The body of 92 and two margins of 4 make the 100 units of a cell. The other cell pictures share
// this box and can be stacked without an offset, except cell-light.
part('cell-empty', 92, 92, cell('#fff', 'opacity=".94"') + rect(0.75, 0.75, 90.5, 90.5, 19.25, 'none', `stroke="${ink}" stroke-width="1.5" opacity=".1"`), { margin: 4 });
part('cell-body', 92, 92, cell('#d6d6dc') + rect(0, 0, 92, 88, 20, 'url(#white)'), { margin: 4 });
part('cell-gloss', 92, 92, cellGloss, { margin: 4 });
part('cell-found', 92, 92, cell(colours.coral[2]) + rect(0, 0, 92, 88, 20, 'url(#coral)') + cellGloss, { margin: 4 });
part('cell-frame', 92, 92, rect(3, 3, 86, 86, 18, 'none', 'stroke="#fff" stroke-width="6"'), { margin: 4 });
// The margin of 24 is more than three deviations of the blur (21), so the light fades out before
// the picture ends. The picture is 140 units wide and must start 20 units before the cell's
// picture on each axis.
part('cell-light', 92, 92, `<filter id="l" x="-40%" y="-40%" width="180%" height="180%"><feGaussianBlur stdDeviation="7"/></filter>`
  + rect(0, 0, 92, 92, 20, '#fff', 'filter="url(#l)"'), { margin: 24 });

// --- The wheel ---
part('wheel', 400, 400, `<g filter="url(#deep)">${circle(200, 200, 200, '#fff', 'opacity=".9"')}</g>`
  + circle(200, 200, 187, 'none', 'stroke="#d9e9f7" stroke-width="4"'), { margin: 20 });
part('letter-back', 100, 100, circle(50, 50, 49.5, 'url(#white)'));
part('letter-gloss', 100, 100, `<ellipse cx="50" cy="26" rx="35" ry="18" fill="url(#gloss)" opacity=".6"/>`);

// --- The map ---
for (const [name, colour] of [['passed', 'coral'], ['current', 'gold'], ['locked', 'grey']])
  part(`node-${name}`, 76, 76, `<g filter="url(#soft)">${circle(38, 38, 38, '#fff')}</g>${circle(38, 38, 32, colours[colour][2])}
    <ellipse cx="38" cy="36.500" rx="32" ry="30.500" fill="url(#${colour})"/><ellipse cx="38" cy="23" rx="22" ry="11" fill="url(#gloss)" opacity=".8"/>`, { margin: 8 });
// This is the same white disc as in the node pictures above. The 64 units of node-body fit the
// coloured circle in it, which has a radius of 32.
part('node-ring', 76, 76, `<g filter="url(#soft)">${circle(38, 38, 38, '#fff')}</g>`, { margin: 8 });
part('node-body', 64, 64, circle(32, 32, 31.5, 'url(#white)') + `<ellipse cx="32" cy="18" rx="22" ry="11" fill="#fff" opacity=".5"/>`);

// --- Light and particles, white for tinting ---
part('glow', 200, 200, `<defs>${halo('h', [0, '#fff'], [0.25, '#fff', 0.62], [0.55, '#fff', 0.2], [0.8, '#fff', 0.05], [1, '#fff', 0])}</defs>` + circle(100, 100, 100, 'url(#h)'));
part('particle', 32, 32, `<defs>${halo('h', [0, '#fff'], [0.45, '#fff', 0.95], [1, '#fff', 0])}</defs>` + circle(16, 16, 16, 'url(#h)'));
part('spark', 64, 64, `<path d="M32 0Q35 27 64 32Q35 37 32 64Q29 37 0 32Q29 27 32 0Z" fill="#fff"/>`);
/**
 * Returns ten corners that alternate between the outer and the inner radius. The quarter turn back
 * makes the first tip point up: for (25, 19, 10) the first corners are 25.00 6.00 and 30.88 16.91.
 * The caller adds the M and the Z.
 */
const starPath = (c, outer, inner) => Array.from({ length: 10 }, (_, i) => {
  const a = i * Math.PI / 5 - Math.PI / 2, r = i % 2 ? inner : outer;
  return `${(c + Math.cos(a) * r).toFixed(2)} ${(c + Math.sin(a) * r).toFixed(2)}`;
}).join('L');
// The wide stroke rounds the corners and adds 3.5 units all around, so the upper tip reaches from
// 6 to 2.5. The shift brings the centre from 25 to 24, the middle of the picture.
part('star', 48, 48, `<path d="M${starPath(25, 19, 10)}Z" transform="translate(-1 0)" fill="#fff" stroke="#fff" stroke-width="7" stroke-linejoin="round"/>`);
part('confetti', 14, 20, rect(1, 1, 12, 18, 3, '#fff'));
part('ring', 128, 128, circle(64, 64, 58, 'none', 'stroke="#fff" stroke-width="8"'));
part('petal', 32, 32, `<path d="M4 28C2 12 14 2 29 3C30 18 20 30 4 28Z" fill="#fff"/>`);
part('leaf', 36, 36, `<path d="M3 33C3 12 14 3 33 3C33 22 24 33 9 29Z" fill="#fff"/><path d="M7 29L24 12" stroke="#c9c9d2" stroke-width="2" stroke-linecap="round"/>`);
// Each line has a branch at both ends, so three turns of 60 degrees give six arms.
part('snowflake', 40, 40, [0, 60, 120].map(a => `<g transform="rotate(${a} 20 20)" stroke="#fff" stroke-width="3" stroke-linecap="round" fill="none">
  <path d="M20 3V37M14.500 6L20 11.500L25.500 6M14.500 34L20 28.500L25.500 34"/></g>`).join(''));
part('bubble', 48, 48, `<defs>${halo('h', [0, '#fff', 0], [0.7, '#fff', 0.08], [1, '#fff', 0.55])}</defs>${circle(24, 24, 23, 'url(#h)')}
  ${circle(24, 24, 22.5, 'none', 'stroke="#fff" stroke-width="2" opacity=".8"')}<ellipse cx="16" cy="15" rx="6" ry="4" transform="rotate(-40 16 15)" fill="#fff" opacity=".9"/>`);
// The gradient is measured in the picture's units, so each ray fades from the common centre
// outwards. By default it would be centred on the bounding box of each triangle.
part('rays', 640, 640, `<defs><radialGradient id="h" gradientUnits="userSpaceOnUse" cx="320" cy="320" r="320">
  <stop offset="0" stop-color="#fff" stop-opacity=".9"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>`
  + Array.from({ length: 14 }, (_, i) => `<path d="M320 320L282 0H358Z" fill="url(#h)" transform="rotate(${i * 360 / 14} 320 320)"/>`).join(''));

// --- White icons for buttons ---
const signs = {
  'arrow-left': 'caret-left-bold', 'arrow-right': 'caret-right-bold', 'arrow-up': 'caret-up-bold', 'arrow-down': 'caret-down-bold',
  'back': 'arrow-left-bold', 'forward': 'arrow-right-bold', 'close': 'x-bold', 'plus': 'plus-bold', 'minus': 'minus-bold', 'check': 'check-bold',
  'shuffle': 'shuffle-bold', 'lock': 'lock-simple-fill', 'pause': 'pause-fill', 'play': 'play-fill', 'sound-on': 'speaker-high-fill',
  'sound-off': 'speaker-x-fill', 'music-on': 'music-notes-fill', 'music-off': null, 'gear': 'gear-six-fill', 'info': 'info-bold', 'question': 'question-mark-bold',
  'home': 'house-fill', 'list': 'list-bold', 'share': 'share-network-fill', 'again': 'arrow-counter-clockwise-bold', 'refresh': 'arrows-clockwise-bold',
  'trash': 'trash-fill', 'mail': 'envelope-simple-fill', 'user': 'user-fill', 'users': 'users-three-fill', 'heart': 'heart-fill', 'search': 'magnifying-glass-bold',
  'hint': 'lightbulb-fill', 'globe': 'globe-bold', 'leave': 'sign-out-bold', 'edit': 'pencil-simple-fill', 'copy': 'copy-bold', 'camera': 'camera-fill',
  'download': 'download-simple-bold', 'video': 'film-slate-fill', 'clock': 'clock-fill', 'bell': 'bell-fill', 'vibrate': 'vibrate-fill', 'eye': 'eye-fill',
  'finger': 'hand-pointing-fill', 'chat': 'chat-circle-dots-fill', 'like': 'thumbs-up-fill', 'gift': 'gift-fill', 'calendar': 'calendar-blank-fill',
  'shop': 'storefront-fill', 'map': 'map-trifold-fill', 'send': 'paper-plane-tilt-fill', 'moon': 'moon-fill', 'sun': 'sun-fill',
  'trophy': 'trophy-fill', 'pin': 'map-pin-fill', 'cloud-up': 'cloud-arrow-up-fill', 'crown': 'crown-simple-fill', 'star-sign': 'star-fill',
};
for (const [name, source] of Object.entries(signs)) {
  // A null source stands for the crossed-out notes. The mask cuts a gap of 13 units through them,
  // and the line of 4.5 is drawn in that gap, so it stays visible although both are white. A null
  // source also takes the thin stroke below.
  const body = source ? glyph(source, 24, 24, 46)
    : `<mask id="cut"><rect width="48" height="48" fill="#fff"/><path d="M5 9L43 43" stroke="#000" stroke-width="13"/></mask>
      <g mask="url(#cut)">${glyph('music-notes-fill', 24, 24, 46)}</g><path d="M7 7L41 41" stroke-width="4.500"/>`;
  // A thin stroke of the same colour makes the icons as round and bold as the letters.
  part(name, 48, 48, `<g color="#fff" stroke="#fff" stroke-width="${source?.endsWith('bold') ? 8 : 3}" stroke-linejoin="round" stroke-linecap="round">${body}</g>`);
}

/**
 * Draws the collected parts one after another and then writes the list of borders. The list is
 * written last and replaces the whole file, so entries from anywhere else would be lost.
 */
export async function ui() {
  const listed = {};
  for (const { name, body, box, border } of parts) {
    await save(render(defs + body, box, density), content(`ui/${name}.png`));
    if (border) listed[`ui/${name}`] = { density, border };
  }
  // Puts each picture on a line of its own. For toast the value is
  // {"density":2,"border":[82,82,82,82]}, from (33 + 8) * 2.
  fs.writeFileSync(content('pictures.json'), '{\n' + Object.entries(listed).map(([name, value]) => `  "${name}": ${JSON.stringify(value)}`).join(',\n') + '\n}\n');
}
