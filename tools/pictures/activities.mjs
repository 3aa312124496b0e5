// What quests and activities ask for: content/Activitys/NAME.png, a round plate of 96 units with its icon.
import { circle, content, emoji, fade, render, save } from './lib.mjs';

const plates = {
  blue: ['#bfe6ff', '#6db9fb'], green: ['#cdf5ae', '#7ad06f'], gold: ['#fff0a8', '#ffc04a'], coral: ['#ffd0c4', '#ff8f93'], purple: ['#e3d2ff', '#b592f6'],
};

// Under the names that the game knows them by. Combos rise from praise to praise.
const pictures = {
  COIN: ['gold', 'coin'], LEVEL: ['blue', 'chequered-flag'], SCORE: ['purple', 'glowing-star'], BOUNS: ['green', 'open-book'],
  Good: ['green', 'thumbs-up'], Great: ['blue', 'clapping-hands'], Excellent: ['purple', 'sparkles'], Amazing: ['coral', 'star-struck'],
  Unbelievable: ['gold', 'rocket'], Outstanding: ['gold', 'crown'],
  Show_coin: ['gold', 'money-bag'], Show_level: ['blue', 'trophy'], Show_comb: ['coral', 'fire'], Show_vip: ['purple', 'crown'], Halloween: ['purple', 'jack-o-lantern'],
  Reminder: ['blue', 'bell'],
};

export async function activities() {
  for (const [name, [plate, icon]] of Object.entries(pictures)) {
    const [top, bottom] = plates[plate];
    const body = `<defs>${fade('plate', [0, top], [1, bottom])}</defs>${circle(48, 48, 47, '#fff')}${circle(48, 48, 42, 'url(#plate)')}${emoji(icon, 48, 48, 58)}`;
    await save(render(body, [0, 0, 96, 96], 2), content(`Activitys/${name}.png`));
  }
}
