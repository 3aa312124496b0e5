// Generates all pictures and fonts of the game, or only the given groups: node make.mjs [fonts ...]
import { activities } from './activities.mjs';
import { backgrounds } from './backgrounds.mjs';
import { blocks } from './blocks.mjs';
import { fonts } from './fonts.mjs';
import { gardens } from './gardens.mjs';
import { gifts } from './gifts.mjs';
import { halloween } from './halloween.mjs';
import { icon } from './icon.mjs';
import { emojis } from './icons.mjs';
import { jar } from './jar.mjs';
import { journey } from './journey.mjs';
import { landmarks } from './landmarks.mjs';
import { map } from './map.mjs';
import { travel } from './postcards.mjs';
import { tileProps } from './props.mjs';
import { shop } from './shop.mjs';
import { stones } from './stones.mjs';
import { tiles } from './tiles.mjs';
import { title } from './title.mjs';
import { tournament } from './tournament.mjs';
import { ui } from './ui.mjs';

/**
 * The keys are the names accepted on the command line, and their order is the order of a full run.
 * Two of them differ from their functions: `postcards` runs `travel`, and `props` runs
 * `tileProps`.
 */
const groups = { fonts, ui, emojis, activities, blocks, backgrounds, gardens, gifts, halloween, icon, jar, journey, landmarks, map, postcards: travel, props: tileProps, shop, stones, tiles, title, tournament };

const chosen = process.argv.slice(2);
for (const name of chosen.length ? chosen : Object.keys(groups)) {
  // Names are checked one at a time, so in `map foo` the map is already written when `foo` throws.
  if (!groups[name]) throw new Error(`No group ${name}; there are ${Object.keys(groups).join(', ')}`);
  console.log(`pictures: ${name}`);
  // Waiting here keeps the groups in sequence, and a failing group stops the ones after it.
  await groups[name]();
}
