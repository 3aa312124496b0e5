// The coin jar: content/jar/. The back and the front of the glass and the lid are separate pictures, since the game drops coins into the jar
// and moves the lid. The small jars for the button on the map are content/ui/icon-jar*.png.
import { circle, content, emoji, fade, halo, rect, render, save } from './lib.mjs';

/**
 * One outline serves the back, the front and the clip path, so the three match. It is symmetrical
 * about x = 150, with the neck from 84 to 216 and the body from 34 to 266.
 */
const glass = 'M84 74H216V88C216 104 266 110 266 154V262C266 300 242 320 204 320H96C58 320 34 300 34 262V154C34 110 84 104 84 88Z';
const defs = `<defs>${fade('back', [0, '#eefaff', 0.95], [1, '#b9e4f7', 0.95])}${fade('lid', [0, '#ff9a8e'], [1, '#ee5468'])}${fade('edge', [0, '#d63f57'], [1, '#b52c48'])}
  ${fade('rim', [0, '#ffffff', 0.95], [1, '#8fcfea', 0.95])}${fade('shine', [0, '#fff', 0.9], [1, '#fff', 0.25])}${fade('foot', [0, '#7cc4e4', 0], [1, '#5fb0d8', 0.35])}
  <clipPath id="inside"><path d="${glass}"/></clipPath><filter id="soft" x="-20%" y="-20%" width="140%" height="150%"><feDropShadow dx="0" dy="3" stdDeviation="2" flood-color="#6b3a08" flood-opacity=".35"/></filter></defs>`;

const back = `<ellipse cx="150" cy="322" rx="122" ry="13" fill="#8a4a10" opacity=".2"/><path d="${glass}" fill="url(#back)"/>`;
/**
 * There is no fill over the whole glass here, only a tint near the bottom, the edge and
 * reflections, so coins between the back and the front stay visible. The tinted rectangle is wider
 * than the jar and is trimmed by the clip path.
 */
const front = `<g clip-path="url(#inside)"><rect x="30" y="270" width="240" height="52" fill="url(#foot)"/><path d="M34 262C34 300 58 320 96 320H204C242 320 266 300 266 262" fill="none" stroke="#fff" stroke-width="16" opacity=".3"/></g>
  <path d="${glass}" fill="none" stroke="url(#rim)" stroke-width="7"/>
  <path d="M58 152C58 136 68 128 80 122" fill="none" stroke="url(#shine)" stroke-width="13" stroke-linecap="round"/>${rect(51, 166, 14, 74, 7, 'url(#shine)')}
  <path d="M243 168V246C243 266 236 282 222 292" fill="none" stroke="#fff" stroke-width="7" stroke-linecap="round" opacity=".45"/>`;
/**
 * The lid reaches down to y = 82 and the neck begins at 74, so the closed lid overlaps the glass
 * by 8 units.
 */
const lid = `${rect(66, 44, 168, 38, 13, 'url(#edge)')}${rect(62, 24, 176, 50, 17, 'url(#lid)')}${rect(72, 30, 156, 10, 5, '#fff', 'opacity=".4"')}${rect(118, 43, 64, 11, 5.5, '#8f1f3a')}`;

// Coordinates in the emojis' square of 32 units.
const small = (coins, tint = ['#e4f7ff', '#9fd9f2', '#ff9a8e', '#ee5468']) => `<defs>${fade('s', [0, tint[2]], [1, tint[3]])}<clipPath id="c"><rect x="5.5" y="8" width="21" height="22" rx="6"/></clipPath></defs>
  <rect x="5" y="7.5" width="22" height="23" rx="6.5" fill="${tint[1]}"/><rect x="6" y="8.5" width="20" height="21" rx="5.500" fill="${tint[0]}"/>
  <g clip-path="url(#c)">${coins.map(([x, y]) => emoji('coin', x, y, 9.5)).join('')}</g>
  <rect x="8" y="11" width="2.600" height="10" rx="1.300" fill="#fff" opacity=".9"/><rect x="8" y="5.500" width="16" height="4" fill="${tint[1]}"/><rect x="7" y="2" width="18" height="5" rx="2.200" fill="url(#s)"/>`;
/**
 * Later coins cover earlier ones, so the top row comes first. jar() relies on this order when it
 * drops the first three coins for the grey jar.
 */
const heap = [[9, 20], [16, 19], [23, 20.5], [11.5, 23.5], [20, 24], [8, 27], [15.5, 27.5], [23.5, 27.5]];
const brimful = [[10, 11.5], [17, 10.8], [23.5, 12], [8.5, 15.5], [15, 15], [21.5, 16], ...heap];

/**
 * The rays, their gradient and the light share the centre (width / 2, height * 0.52), which is
 * (286, 213.2) for 572 by 410. The upper surface ends 7 units above the bottom and leaves a darker
 * edge there.
 */
const plate = (width, height) => `<defs>${fade('sun', [0, '#fff3cf'], [1, '#ffd671'])}
  <radialGradient id="ray" gradientUnits="userSpaceOnUse" cx="${width / 2}" cy="${height * 0.52}" r="${width * 0.56}"><stop offset="0" stop-color="#fff" stop-opacity=".75"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>
  ${halo('light', [0, '#fff'], [0.3, '#fff', 0.7], [1, '#fff', 0])}<clipPath id="field">${rect(0, 0, width, height - 7, 38, '#fff')}</clipPath></defs>
  ${rect(0, 0, width, height, 38, '#e9992b')}${rect(0, 0, width, height - 7, 38, 'url(#sun)')}
  <g clip-path="url(#field)">${Array.from({ length: 16 }, (_, i) => `<path d="M${width / 2} ${height * 0.52}l-38 -420h76z" fill="url(#ray)" transform="rotate(${i * 22.5} ${width / 2} ${height * 0.52})"/>`).join('')}
  ${circle(width / 2, height * 0.52, 190, 'url(#light)', 'opacity=".7"')}</g>${rect(2, 2, width - 4, height - 11, 36, 'none', 'stroke="#fff" stroke-width="4" opacity=".85"')}`;

export async function jar() {
  // The keys become the file names. All three pictures have the same box, so they fit together
  // when drawn at the same position.
  for (const [name, body] of Object.entries({ back, front, lid })) await save(render(defs + body, [0, 0, 300, 340], 2), content(`jar/${name}.png`));
  await save(render(defs + `<g filter="url(#soft)">${emoji('coin', 36, 34, 58)}</g>`, [0, 0, 72, 72], 2), content('jar/coin.png'));
  await save(render(plate(572, 410), [0, 0, 572, 410], 2), content('jar/plate.png'));

  // 32 units at 6 give 192 pixels, the same as the 96 units at 2 of the other icons.
  for (const [name, coins] of Object.entries({ jar: heap, 'jar-full': brimful })) await save(render(small(coins), [0, 0, 32, 32], 6), content(`ui/icon-${name}.png`));
  // Without the top row of coins this jar is emptier as well as nearly colourless. modulate()
  // changes the rendered pixels, so the colours in small() need no grey variant.
  const grey = render(small(heap.slice(3)), [0, 0, 32, 32], 6).modulate({ saturation: 0.08, brightness: 1.05 });
  await save(grey, content('ui/icon-jar-grey.png'));
}
