// The props of the puzzle games, all of one family: a white sign on a round button. content/props/ID.png, 120 units square.
import { content, glyph, render, save } from './lib.mjs';
import { round } from './ui.mjs';

const props = {
  19002: ['blue', 'arrow-counter-clockwise-bold'], 19003: ['coral', 'magnet-straight-fill'], 19004: ['purple', 'shuffle-bold'],
  19006: ['gold', 'lightbulb-fill'], 19007: ['blue', 'snowflake-bold'], 19008: ['purple', 'eye-fill'],
  19009: ['gold', 'flashlight-fill'], 19010: ['coral', 'magnet-straight-fill'], 19011: ['green', 'lightbulb-fill'],
  19020: ['coral', 'magnet-straight-fill'], 19021: ['blue', 'arrow-counter-clockwise-bold'], 19022: ['purple', 'shuffle-bold'], 19023: ['blue', 'snowflake-bold'],
  19024: ['purple', 'shuffle-bold'], 19025: ['green', 'arrow-clockwise-bold'], 19026: ['coral', 'bomb-fill'],
  19027: ['purple', 'shuffle-bold'], 19028: ['green', 'arrows-left-right-bold'], 19029: ['blue', 'arrow-counter-clockwise-bold'],
};

export async function tileProps() {
  for (const [id, [tone, sign]] of Object.entries(props)) {
    // The strokes are as thick as those of the letters, as on other buttons.
    const turned = sign.startsWith('magnet') ? 'transform="rotate(180 50 47)"' : '';
    const white = `<g ${turned} color="#fff" stroke="#fff" stroke-width="${sign.endsWith('bold') ? 8 : 3}" stroke-linejoin="round" stroke-linecap="round">${glyph(sign, 50, 47, 56)}</g>`;
    await save(render(round(tone) + white, [-8, -8, 116, 116], 2), content(`props/${id}.png`));
  }
}
