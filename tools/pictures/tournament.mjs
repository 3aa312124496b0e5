// Pictures for the tournament: the players' avatars in content/avatar/, and the star of the large tournament.
import { circle, content, emoji, render, save } from './lib.mjs';

// Each avatar has its own background. Players store the number of their avatar, so new ones must be added at the end.
const plates = { sand: '#ffe6c9', sky: '#d8ecff', sun: '#fff0c2', rose: '#ffd9e3', mint: '#d9f2dc', lilac: '#e3dcff' };
const faces = `sand fox, sky koala, sun owl, rose rabbit-face, mint panda, lilac raccoon, sky cat-face, sun tiger-face, mint bear, rose pig-face, lilac mouse-face, sand dog-face,
  sky lion, sun monkey-face, rose frog, mint hamster, lilac wolf, sand polar-bear, sky unicorn, mint cow-face, lilac penguin, rose baby-chick, sun horse-face, sand dragon-face`;

export async function tournament() {
  for (const [i, face] of faces.split(',').entries()) {
    const [plate, animal] = face.trim().split(' ');
    await save(render(circle(50, 50, 49.5, plates[plate]) + emoji(animal, 50, 51, 76), [0, 0, 100, 100], 1.6), content(`avatar/avatar_${i}.png`));
  }
  const aqua = '<filter id="aqua" color-interpolation-filters="sRGB"><feColorMatrix values="0 .3 .5 0 -.08 .1 .85 .1 0 .06 .3 .65 0 0 .15 0 0 0 1 0"/></filter>';
  await save(render(`${aqua}<g filter="url(#aqua)">${emoji('star', 48, 48, 94)}</g>`, [0, 0, 96, 96], 2), content('ui/icon-super-star.png'));
}
