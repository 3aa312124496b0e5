// The landscapes behind the map and the board: content/background/, the list of their names for the game, and their animated parts.
import fs from 'node:fs';
import { content, draw, render, save } from './lib.mjs';
import { life, sharedPictures } from './landscape/life.mjs';
import { between, lit } from './landscape/lights.mjs';
import { Kind, height, width } from './landscape/painting.mjs';
import { paint } from './landscape/worlds.mjs';
import { postcards } from './postcards.mjs';

// The first twelve levels show the same meadow from morning to night.
const day = [
  [1, lit('dawn', { sun: { x: 130, y: 690 } })], [3, lit('morning', { sun: { x: 230, y: 420 } })], [6, lit('noon', { sun: { x: 450, y: 190 } })],
  [8, lit('gold', { sun: { x: 690, y: 400 } })], [10, lit('sunset', { sun: { x: 790, y: 650 } })], [11, lit('dusk')], [12, lit('night')],
];
function hour(level) {
  const next = day.findIndex(([l]) => l >= level), [to, b] = day[next], [from, a] = day[Math.max(0, next - 1)];
  return to === level ? b : between(a, b, (level - from) / (to - from));
}

/** Wide windows show only this part of the height, and enlarge it. */
const wideHigh = width * 3 / 4;

const pictures = {};
for (let world = 0; world < 10; world++)
  for (let place = 0; place < 5; place++) pictures[`${world + 1}_${place + 1}`] = kind => paint(world, place, kind);
const places = Object.keys(pictures);
for (let level = 1; level <= 12; level++) pictures[`1_1_${level}`] = kind => paint(0, 0, kind, hour(level));
pictures.butterfly_1_1 = kind => paint(0, 1, kind, lit('mist'), 71);
Object.assign(pictures, postcards);

export async function backgrounds() {
  const names = [];
  fs.rmSync(content('bgeffect'), { recursive: true, force: true });
  await sharedPictures();
  for (const [name, paintIt] of Object.entries(pictures)) {
    const painting = paintIt(Kind.living), svg = painting.toSvg();
    await save(render(svg, [0, 0, width, height], 1).removeAlpha(), content(`background/${name}.png`));
    // At this size, a higher quality would be invisible, and the files would be two thirds larger.
    await save(draw(svg, [0, (height - wideHigh) / 2, width, wideHigh], 2).removeAlpha(), content(`background/${name}-wide.png`));
    names.push(name);
    await life(name, painting, paintIt(Kind.map));
    if (!places.includes(name)) continue;
    // The picture of a locked place is dark and blurred, so a small file is enough.
    const far = render(paintIt(Kind.still).toSvg(), [0, 0, width, height], 0.2).removeAlpha().blur(2.2).modulate({ saturation: 0.7 }).linear(0.6, 8);
    await save(far, content(`background/${name}_b.png`));
    names.push(`${name}_b`);
  }
  const entries = names.map(name => [name, name]);
  const list = entries.map(([name, file], i) => `  ${JSON.stringify({ id: i + 1, name, url: `content:background/${file}` })}`);
  fs.writeFileSync(content('config/OnlineBGConfig.json'), `[\n${list.join(',\n')}\n]\n`);
  fs.writeFileSync(content('config/bgeffect.json'), `{"ListEffect":[\n${Object.keys(pictures).map(name => `  ${JSON.stringify({ LevelId: name, EffectName: name })}`).join(',\n')}\n]}\n`);
}
