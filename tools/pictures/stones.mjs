// The stones that daily stars unlock: content/stone/stone_NUMBER.png, an animal carved into a polished pebble each.
import { content, emoji, fade, render, save } from './lib.mjs';
import { darker, lighter } from './landscape/painting.mjs';

// In the order of their numbers in the game. A "-" mirrors the animal.
const animals = `deer fox bear dog eagle lizard owl beaver wolf leopard rabbit -deer chipmunk horse otter spider bison frog bird parrot moose dolphin flamingo
  mosquito whale ram snake peacock turtle shark`.split(/\s+/);
// Rose quartz, amber, lapis, jade, amethyst, carnelian, turquoise, onyx, citrine, agate.
const minerals = ['#ee8fb0', '#f2a53c', '#4a78d8', '#45b27a', '#9a6fe8', '#e4674a', '#34b3c0', '#6a7390', '#e6bf3a', '#b07a5c'];
/**
 * Closed outlines in a square of about 100 units. The highlights and the animal in `stone` have
 * fixed places around x = 50, so another outline has to fill the same square.
 */
const shapes = ['M50 4C76 3 97 20 97 47C97 76 78 95 49 95C20 95 3 77 4 48C5 21 24 5 50 4Z', 'M46 5C74 1 98 24 96 50C95 78 76 96 50 95C24 96 2 80 4 52C4 28 20 8 46 5Z', 'M54 4C80 6 96 26 96 52C97 78 74 95 47 95C21 95 4 74 4 46C4 20 28 2 54 4Z'];

function stone(animal, colour, shape) {
  // `parts` skips the "#" and turns each pair of digits into a number from 0 to 1, the range that
  // the tables of the filter need. It relies on colours with six digits.
  const turned = animal.startsWith('-'), name = turned ? animal.slice(1) : animal, parts = hex => [1, 3, 5].map(i => parseInt(hex.slice(i, i + 2), 16) / 255);
  // Shades of the stone's colour, from the depth of the carving to its polished edge.
  const [low, high] = [parts(darker(colour, 0.7)), parts(lighter(colour, 0.86))], [r, g, b] = low.map((dark, i) => `${dark.toFixed(3)} ${high[i].toFixed(3)}`);
  // The carving is one filter. It turns the animal grey with weights that add up to 1, then maps
  // black to the dark shade and white to the light one; with a table of "0.1 0.9", a grey of 0.5
  // becomes 0.5. A white copy, moved down by 1.6 units, lies under the result, so only a thin
  // bright line shows at the lower edges. Mirroring maps x to 100 - x and keeps the animal
  // centred; it happens outside the filter.
  return `<defs>${fade('body', [0, lighter(colour, 0.42)], [1, colour])}
    <filter id="lift" x="-30%" y="-30%" width="160%" height="170%"><feDropShadow dx="0" dy="3" stdDeviation="3" flood-color="#0b2545" flood-opacity=".3"/></filter>
    <filter id="carved" x="-20%" y="-20%" width="140%" height="140%" color-interpolation-filters="sRGB"><feColorMatrix values=".3 .6 .1 0 0 .3 .6 .1 0 0 .3 .6 .1 0 0 0 0 0 1 0"/>
      <feComponentTransfer result="cut"><feFuncR type="table" tableValues="${r}"/><feFuncG type="table" tableValues="${g}"/><feFuncB type="table" tableValues="${b}"/></feComponentTransfer>
      <feOffset in="SourceAlpha" dy="1.600" result="low"/><feFlood flood-color="#fff" flood-opacity=".7"/><feComposite in2="low" operator="in" result="edge"/><feMerge><feMergeNode in="edge"/><feMergeNode in="cut"/></feMerge></filter></defs>
    <path d="${shape}" fill="${darker(colour, 0.32)}" filter="url(#lift)"/><path d="${shape}" transform="translate(0 -1) scale(1 .96)" fill="url(#body)"/>
    <path d="M8 62Q40 44 94 58" fill="none" stroke="#fff" stroke-width="2.500" opacity=".22"/><path d="M14 76Q52 62 88 74" fill="none" stroke="${darker(colour, 0.5)}" stroke-width="2" opacity=".16"/>
    <ellipse cx="50" cy="22" rx="33" ry="14" fill="#fff" opacity=".32"/>
    <g ${turned ? 'transform="translate(100) scale(-1 1)"' : ''}><g filter="url(#carved)">${emoji(name, 50, 49, 70)}</g></g>`;
}

/**
 * The position in the list decides number, colour and outline, so an animal inserted in the middle
 * changes all stones after it. Steps of 7 through ten minerals use each of them once per ten
 * stones, and each further ten starts 3 later. Stone 11, the mirrored deer, gets mineral (77 + 3)
 * % 10 = 0 and outline 11 % 3 = 2.
 */
export async function stones() {
  for (const [i, animal] of animals.entries())
    await save(render(stone(animal, minerals[(i * 7 + Math.floor(i / 10) * 3) % minerals.length], shapes[i % shapes.length]), [-8, -4, 116, 116], 2), content(`stone/stone_${i}.png`));
}
