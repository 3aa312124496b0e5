// Icons for the goals of quests and activities: content/Activitys/NAME.png, a round plate of 96 units with an icon.
import { circle, content, emoji, fade, render, save } from './lib.mjs';

/**
 * Each pair is the top and the bottom colour of the gradient behind an icon. The entries of
 * `pictures` choose a pair by its key. A key that is missing here gives undefined, and taking that
 * apart throws in the middle of the run.
 */
const plates = {
  blue: ['#bfe6ff', '#6db9fb'], green: ['#cdf5ae', '#7ad06f'], gold: ['#fff0a8', '#ffc04a'], coral: ['#ffd0c4', '#ff8f93'], purple: ['#e3d2ff', '#b592f6'],
};

// By their file names, which the game uses. Combos are ordered from the smallest to the largest.
const pictures = {
  COIN: ['gold', 'coin'], LEVEL: ['blue', 'chequered-flag'], SCORE: ['purple', 'glowing-star'], BOUNS: ['green', 'open-book'],
  Good: ['green', 'thumbs-up'], Great: ['blue', 'clapping-hands'], Excellent: ['purple', 'sparkles'], Amazing: ['coral', 'star-struck'],
  Unbelievable: ['gold', 'rocket'], Outstanding: ['gold', 'crown'],
  Show_coin: ['gold', 'money-bag'], Show_level: ['blue', 'trophy'], Show_comb: ['coral', 'fire'], Show_vip: ['purple', 'crown'], Halloween: ['purple', 'jack-o-lantern'],
  Reminder: ['blue', 'bell'],

  // The tasks of holidays: first those of single holidays, then the common ones.
  Rocket: ['blue', 'rocket'], Fireworks: ['purple', 'fireworks'], Party: ['coral', 'partying-face'], Confetti: ['gold', 'confetti-ball'],
  Letter: ['coral', 'love-letter'], Rose: ['green', 'rose'], Heart: ['coral', 'heart-with-ribbon'], Chocolate: ['gold', 'chocolate-bar'],
  Egg: ['blue', 'egg'], Basket: ['gold', 'basket'], Bunny: ['green', 'rabbit-face'], Chick: ['gold', 'hatching-chick'],
  Tulip: ['green', 'tulip'], Blossom: ['blue', 'cherry-blossom'], Ribbon: ['purple', 'ribbon'], Bee: ['gold', 'honeybee'],
  Sun: ['blue', 'sun-with-face'], Berries: ['green', 'strawberry'], Melon: ['coral', 'watermelon'], Wave: ['gold', 'beach-with-umbrella'],
  Balloon: ['blue', 'balloon'], Cake: ['purple', 'birthday-cake'], Present: ['green', 'wrapped-gift'], Cookie: ['gold', 'cookie'],
  Corn: ['green', 'ear-of-corn'], Apples: ['blue', 'red-apple'], Pie: ['green', 'pie'], Leaves: ['gold', 'maple-leaf'],
  Bell: ['blue', 'bell'], Tree: ['gold', 'christmas-tree'], Santa: ['green', 'santa-claus'], Snowman: ['blue', 'snowman-without-snow'],
  Garden: ['green', 'butterfly'], Star: ['purple', 'star'], Idea: ['gold', 'light-bulb'], Bag: ['coral', 'shopping-bags'],
};

/**
 * One picture is saved before the next begins, so after a failure the earlier files are already
 * written. The key becomes the file name with its capitals: COIN goes to Activitys/COIN.png.
 */
export async function activities() {
  for (const [name, [plate, icon]] of Object.entries(pictures)) {
    const [top, bottom] = plates[plate];
    // Later shapes cover earlier ones, so the order must stay white disc, coloured disc, icon. The
    // radii 47 and 42 leave a white rim of 5 units, and one unit stays free at the picture's edge.
    // The id "plate" must match the url that fills the inner disc.
    const body = `<defs>${fade('plate', [0, top], [1, bottom])}</defs>${circle(48, 48, 47, '#fff')}${circle(48, 48, 42, 'url(#plate)')}${emoji(icon, 48, 48, 58)}`;
    await save(render(body, [0, 0, 96, 96], 2), content(`Activitys/${name}.png`));
  }
}
