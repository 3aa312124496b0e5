// Coloured icons for the user interface: content/ui/icon-NAME.png, 96 units square.
import { content, emoji, render, save } from './lib.mjs';

// Names of emojis, or "file name: emoji" if the names differ.
const icons = `
coin, coins: money-bag, gem: gem-stone, key, heart: red-heart, star, glowing-star, crown, trophy, medal: sports-medal, gold: 1st-place-medal,
silver: 2nd-place-medal, bronze: 3rd-place-medal, ribbon: reminder-ribbon, rosette, military-medal, ticket: admission-tickets, gift: wrapped-gift,
party: party-popper, confetti: confetti-ball, balloon, cake: birthday-cake, fire, rocket, lightning: high-voltage, bomb, magnet, wand: magic-wand, crystal-ball,
hint: light-bulb, search: magnifying-glass-tilted-left, sparkles, target: bullseye, hammer, paintbrush, scissors, puzzle: puzzle-piece, dice: game-die,
book: open-book, books, notebook: notebook-with-decorative-cover, scroll, pencil, newspaper, abc: input-latin-letters, speech: speech-balloon, thought: thought-balloon,
calendar, clock: alarm-clock, hourglass: hourglass-not-done, stopwatch, bell, envelope, love-letter, robot, mailbox: open-mailbox-with-raised-flag, package, shop: shopping-bags, cart: shopping-cart,
card: credit-card, gear, lock: locked, unlock: unlocked, shield, television, speaker: speaker-high-volume, clapper: clapper-board, camera, phone: mobile-phone, globe: globe-showing-europe-africa, map: world-map, compass, flag: triangular-flag,
hand: backhand-index-pointing-up, thumbs-up, clap: clapping-hands, wave: waving-hand, muscle: flexed-biceps, smile: smiling-face-with-smiling-eyes, happy: grinning-face-with-smiling-eyes,
star-struck, cool: smiling-face-with-sunglasses, thinking: thinking-face, sad: crying-face, sleepy: sleeping-face,
butterfly, bee: honeybee, honey: honey-pot, beetle: lady-beetle, snail, pig: pig-face, owl, cat: cat-face, dog: dog-face, fox, panda, penguin, frog, bird, fish: tropical-fish, turtle, unicorn,
flower: cherry-blossom, sunflower, tulip, rose, bouquet, clover: four-leaf-clover, seedling, tree: deciduous-tree, leaf: maple-leaf, mushroom, cactus,
apple: red-apple, strawberry, cherries, lemon, watermelon, grapes, cookie, candy, lollipop, ice-cream, doughnut, cupcake, coffee: hot-beverage,
sun, moon: crescent-moon, rainbow, cloud, snowflake, snowman: snowman-without-snow, christmas-tree, pumpkin: jack-o-lantern, egg, gem-ring: ring,
painting: framed-picture, postcard: national-park, suitcase: luggage, airplane, sailboat, house: house-with-garden, castle, ferris-wheel, tent, umbrella: umbrella-on-ground, headphone, music: musical-notes, microphone,
chart: bar-chart, plus, check: check-mark-button, cross: cross-mark, question: red-question-mark, exclamation: red-exclamation-mark, warning, infinity
`;

/**
 * Writes one picture for each entry of the list, one after the other. gifts.mjs and jar.mjs put
 * icons into the same folder, so the names wheel, jar, jar-full and jar-grey must stay out of the
 * list, as must no-ads, which is written below. If a name is listed twice, the later picture
 * replaces the earlier one.
 */
export async function emojis() {
  // Line breaks in the list do no harm, since trim() removes them, but commas count: one after the
  // last entry would add an entry with an empty name.
  for (const entry of icons.split(',')) {
    // "coins: money-bag" gives the name coins and the source money-bag. "key" has no second part,
    // so the source falls back to the name.
    const [name, source = name] = entry.split(':').map(s => s.trim());
    // An emoji of 94 units centred on (48, 48) leaves a margin of 1 unit on each side.
    await save(render(emoji(source, 48, 48, 94), [0, 0, 96, 96], 2), content(`ui/icon-${name}.png`));
  }
  // A television with the sign over its corner: no more ads.
  await save(render(emoji('television', 42, 42, 84) + emoji('prohibited', 68, 66, 52), [0, 0, 96, 96], 2), content('ui/icon-no-ads.png'));
  // The wings of a butterfly are separate pictures, since the game animates them.
  for (const [name, x] of [['left', 0], ['right', 48]]) {
    // Both passes place the whole butterfly alike and differ only in the box, 0 to 48 and 48 to
    // 96, so the halves meet exactly at the middle. They are rendered at 4, twice as finely as the
    // icons.
    await save(render(emoji('butterfly', 48, 48, 94), [x, 0, 48, 96], 4), content(`ui/wing-${name}.png`));
  }
}
