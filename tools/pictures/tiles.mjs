// The tiles of the puzzle games and what they lie on: content/tiles/. A tile is 92 x 97 units with its wooden edge.
import { content, emoji, fade, rect, render, save } from './lib.mjs';

// The faces: an emoji and the colour of its background. No two faces have both similar shapes and colours. Boards store the index in this list, so
// the order must not change.
const faces = `strawberry #ffc6cc, lemon #fff09a, carrot #ffd3a1, four-leaf-clover #bdeec6, grapes #dac9ff, tulip #ffc4e2, fish #b9dfff, honey-pot #eed0ab,
  spiral-shell #dbe0f4, sunflower #ffe39d, mushroom #ffd5c9, cupcake #c4eef4, butterfly #ffcfb6, frog #c3f2d6, watermelon #f4f6c4, pineapple #f6d9f5,
  doughnut #cdeede, lollipop #fff0d0, crown #b8c4fb, gem-stone #ffe1ee, bell #cdbff5, umbrella #e3f4b4, rocket #ffe8a8, sailboat #ffd0c4,
  snowflake #a9c9f6, crescent-moon #8f96dc, cactus #fbe2b2, maple-leaf #d9f0fb, penguin #ffd98f, lady-beetle #cff0a8, octopus #f9f0ff, snail #b5e6d2,
  teapot #f3c8b8, guitar #c6f1f1, soccer-ball #8fd68a, koala #ffe9d6, wrapped-gift #b6f0c2, hatching-chick #9fd8f4, rainbow #fff8ee, key #c3a7e0`.split(',').map(face => face.trim().split(' '));

const width = 92, height = 97, edge = 9, body = height - edge;
const box = (x, y, w, h, r, fill, extra = '') => rect(x - w / 2, y - h / 2, w, h, r, fill, extra);
const wood = box(0, edge / 2, width - 2, body, 17, '#cf9350') + box(0, edge / 2 - 3, width - 2, body, 17, '#efc487') + box(0, -edge / 2, width - 2, body, 17, '#fffaf0');
const plate = colour => box(0, -edge / 2, width - 16, body - 14, 12, colour);
const face = ([name, colour]) => wood + plate(colour) + emoji(name, 0, -4, 64);
const back = wood + `<defs>${fade('back', [0, '#8fb4ff'], [1, '#5f86ee'])}</defs>` + plate('url(#back)')
  + `<path d="M0 -34L24 -4.500L0 25L-24 -4.500Z" fill="#fff" opacity=".22"/><path d="M0 -22Q2 -7 15 -4.500Q2 -2 0 13Q-2 -2 -15 -4.500Q-2 -7 0 -22Z" fill="#fff" opacity=".9"/>`;

const blur = (id, by) => `<filter id="${id}" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="${by}"/></filter>`;

// The quilt below the memory game, and the cards for its rewards. The quilt can be tiled, and shows a dent where a tile was removed.
const seams = 'M-4 -4L80 80M80 -4L-4 80M-4 72L4 80M72 -4L80 4M-4 4L4 -4M72 80L80 72';
const quilted = `<path d="${seams}" transform="translate(0 3)" stroke="#fff" stroke-width="2.500" opacity=".34"/><path d="${seams}" stroke="#78c2a2" stroke-width="3" opacity=".36"/>`;
const dent = box(0, 0, 84, 88, 17, '#78c2a2', 'opacity=".8"') + box(0, 2.5, 84, 83, 16, '#95d8bb');
const rim = colour => box(0, -edge / 2, width - 7, body - 5, 14.5, 'none', `stroke="${colour}" stroke-width="6"`);
const reward = (lip, wood, paper, plate) => box(0, 4, 106, 134, 20, lip) + box(0, 1, 106, 134, 20, wood) + box(0, -4, 106, 132, 20, paper) + box(0, -32, 90, 64, 13, plate);

export async function tiles() {
  const tile = [-width / 2, -height / 2, width, height];
  for (const [number, picture] of faces.entries()) await save(render(face(picture), tile, 2), content(`tiles/${number}.png`));
  const parts = {
    back: [back, tile],
    // The shade over tiles that can't be taken.
    shade: [box(0, 0, width - 2, height, 17, '#fff'), tile],
    shadow: [blur('s', 5) + box(0, 8, width, height, 18, '#1c2158', 'filter="url(#s)"'), [-62, -64, 124, 132]],
    // The glow of a selected tile, and of one that a hint shows.
    rim: [rim('#ffb21e'), tile],
    'rim-hint': [rim('#35c15c'), tile],
    seams: [quilted, [0, 0, 76, 76]],
    dent: [dent, [-42, -44, 84, 88]],
    reward: [reward('#cf9350', '#efc487', '#fffaf0', '#ffe9a8'), [-53, -71, 106, 142]],
    'reward-lost': [reward('#7f8db8', '#a3aed2', '#c9d1ea', '#b5bfde'), [-53, -71, 106, 142]],
    tray: [`<defs>${blur('s', 7)}${fade('tray', [0, '#f7d3a0'], [1, '#e2ab6a'])}</defs>` + box(0, 12, 700, 112, 30, '#1c2158', 'filter="url(#s)" opacity=".35"')
      + box(0, 6, 708, 118, 32, '#b87a3e') + box(0, 0, 708, 118, 32, 'url(#tray)') + box(0, 0, 698, 106, 26, '#c98e50')
      + Array.from({ length: 7 }, (_, i) => box((i - 3) * 98.667, 0, 92, 95, 17, '#8f5a30') + box((i - 3) * 98.667, 3, 92, 89, 17, '#a66d3c')).join(''), [-360, -72, 720, 156]],
  };
  for (const [name, [picture, view]] of Object.entries(parts)) await save(render(picture, view, 2), content(`tiles/${name}.png`));
}
