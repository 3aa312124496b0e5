// The round landmarks of the map's places: content/icons/icon_WORLD_PLACE.png.
import { circle, content, emoji, fade, halo, render, save } from './lib.mjs';
import { darker, lighter, mix } from './landscape/painting.mjs';
import { lightOf } from './landscape/worlds.mjs';

/**
 * A row is one world: the colour of its ground, then the emoji of its five places in order. The
 * loops in landmarks() count to 10 and 5, so the table must keep that shape.
 */
const places = [
  ['#6cc05a', 'deciduous-tree', 'cherry-blossom', 'sunflower', 'house-with-garden', 'owl'],
  ['#f0d396', 'sailboat', 'spiral-shell', 'umbrella-on-ground', 'crab', 'anchor'],
  ['#eeb468', 'cactus', 'two-hump-camel', 'lizard', 'palm-tree', 'camping'],
  ['#e3effb', 'snowman-without-snow', 'snow-capped-mountain', 'penguin', 'ice-skate', 'evergreen-tree'],
  ['#c9a048', 'maple-leaf', 'hedgehog', 'mushroom', 'chipmunk', 'fox'],
  ['#a385e4', 'honeybee', 'basket', 'butterfly', 'bouquet', 'honey-pot'],
  ['#f7dc9a', 'desert-island', 'parrot', 'turtle', 'volcano', 'dolphin'],
  ['#3f8f86', 'telescope', 'comet', 'full-moon', 'ringed-planet', 'rocket'],
  ['#d98255', 'deer', 'eagle', 'canoe', 'compass', 'hiking-boot'],
  ['#7fbf74', 'houses', 'tram', 'classical-building', 'ferris-wheel', 'sparkler'],
];

function landmark(world, place) {
  const { sky, tint, sun, haze } = lightOf(world, place), [ground, ...signs] = places[world];
  // A white tint means no tint, so it is skipped; mixing in 35% of it would only make the ground
  // paler.
  const land = mix(ground, tint, tint === '#ffffff' ? 0 : 0.35);
  // The fixed ids can be the same in each icon because each is rendered as a separate drawing. Sky
  // colours are spread evenly, so four of them stand at 0, 1/3, 2/3 and 1, and at least two are
  // needed to avoid dividing by zero. The scene is clipped to radius 44 inside a white disc of 50,
  // which leaves a rim of 6. The emoji comes after the clipped group, so the circle does not cut
  // it.
  return `<defs><filter id="s" x="-20%" y="-20%" width="140%" height="140%"><feDropShadow dx="0" dy="2.500" stdDeviation="2.500" flood-color="#0b2545" flood-opacity=".32"/></filter>
    <clipPath id="c"><circle cx="56" cy="56" r="44"/></clipPath>${fade('sky', ...sky.map((c, i) => [i / (sky.length - 1), c]))}
    ${fade('land', [0, lighter(land, 0.15)], [1, darker(land, 0.12)])}${halo('glow', [0, sun.halo ?? sun.colour, 0.8], [1, sun.halo ?? sun.colour, 0])}</defs>
    <g filter="url(#s)">${circle(56, 56, 50, '#fff')}</g>
    <g clip-path="url(#c)">${circle(56, 56, 45, 'url(#sky)')}${circle(56, 48, 42, 'url(#glow)')}
    <path d="M0 78Q30 66 58 74T112 70V112H0Z" fill="${mix(land, haze, 0.4)}"/><path d="M0 86Q34 74 64 82T112 80V112H0Z" fill="url(#land)"/></g>
    ${circle(56, 56, 44, 'none', 'stroke="#0b2545" stroke-width="1.500" opacity=".14"')}
    <g filter="url(#s)">${emoji(signs[place], 56, 55, 62)}</g>`;
}

export async function landmarks() {
  // Indexes start at 0 but file names at 1: world 1, place 0 is the sailboat and becomes icon_2_1.
  for (let world = 0; world < 10; world++)
    for (let place = 0; place < 5; place++)
      await save(render(landmark(world, place), [0, 0, 112, 112], 2), content(`icons/icon_${world + 1}_${place + 1}.png`));
}
