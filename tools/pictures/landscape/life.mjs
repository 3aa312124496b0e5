// The animated parts of a landscape, which the game draws over its picture: content/bgeffect/NAME.json, with pictures beside it.
import fs from 'node:fs';
import { content, random, render, save } from '../lib.mjs';
import { Painting, height, n, width } from './painting.mjs';

const clouds = 5, grain = 10;

/** Saves the pictures that all landscapes share: a disc for the sun, a moon, a halo, glints on water, stars, leaves and clouds. */
export async function sharedPictures() {
  const part = (name, box, shapes, scale = 1) => save(render(shapes, box, scale), content(`bgeffect/${name}.png`));
  const craters = [[-0.35, -0.3, 0.24], [0.3, 0.1, 0.3], [-0.2, 0.45, 0.17], [0.25, -0.5, 0.12], [-0.62, 0.12, 0.1]];
  await part('sun', [-66, -66, 132, 132], '<circle r="64" fill="#fff"/>');
  await part('moon', [-66, -66, 132, 132], '<circle r="64" fill="#fff"/>'
    + craters.map(([x, y, r]) => `<circle cx="${x * 64}" cy="${y * 64}" r="${r * 64}" fill="#b9c6dc" opacity=".5"/>`).join(''));
  await part('halo', [-128, -128, 256, 256], `<radialGradient id="g">${[[0, 0.75], [0.25, 0.42], [0.6, 0.12], [1, 0]]
    .map(([at, alpha]) => `<stop offset="${at}" stop-color="#fff" stop-opacity="${alpha}"/>`).join('')}</radialGradient><circle r="128" fill="url(#g)"/>`);
  await part('glint', [-32, -5, 64, 10], '<path d="M-31 0Q0 -6 31 0Q0 6 -31 0Z" fill="#fff"/>');
  await part('star', [-16, -16, 32, 32], '<circle r="4" fill="#fff"/><path d="M0 -15L2.500 0L0 15L-2.500 0ZM-15 0L0 2.500L15 0L0 -2.500Z" fill="#fff" opacity=".8"/>');
  await part('leaf', [-16, -16, 32, 32], '<path d="M-14 2Q-6 -13 14 -8Q10 12 -14 2Z" fill="#fff"/><path d="M-14 2Q0 0 12 -7" stroke="#000" stroke-width="1.500" opacity=".25" fill="none"/>');
  for (let i = 0; i < clouds; i++) {
    const painting = new Painting({ sun: { x: 0 }, cloud: '#ffffff' }, 40 + i);
    painting.cloud(0, 0, 100);
    await part(`cloud-${i}`, [-120, -90, 240, 120], painting.toSvg());
  }
}

/** Finds the water in a picture, and the height of the skyline at each x. */
async function survey(map) {
  const columns = width / grain, { data } = await render(map.toSvg(), [0, 0, width, height], 1 / grain).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  const isWater = (x, y) => { const i = (y * columns + x) * 4; return data[i] > 190 && data[i + 1] < 80 && data[i + 2] > 190 && data[i + 3] > 250; };
  const water = [];
  for (let y = 1; y < height / grain - 1; y++)
    for (let x = 2; x < columns - 2; x++) if ([-2, -1, 0, 1, 2].every(dx => isWater(x + dx, y))) water.push([(x + 0.5) * grain, (y + 0.5) * grain]);
  const skyline = x => { for (let y = 0; y < height / grain; y++) if (data[(y * columns + Math.max(0, Math.min(columns - 1, Math.round(x)))) * 4 + 3] > 200) return y * grain; return height; };
  return { water, skyline };
}

/** Writes the list of everything that moves in a picture. */
export async function life(name, living, map) {
  const { light, live, mirrored } = living, { water, skyline } = await survey(map), flip = x => n(mirrored ? width - x : x);
  const { sun } = light, x = flip(sun.x);
  // The sun and the moon must stay above the land, since they are drawn over the picture.
  const top = Math.min(...[-1, -0.5, 0, 0.5, 1].map(side => skyline((x + side * sun.r) / grain) + (side ? sun.r * 0.5 * Math.abs(side) : 0)));
  const chance = random(name.length * 31 + water.length), glints = [];
  for (let i = 0; i < 46 && water.length; i++) {
    const [gx, gy] = water[Math.floor(chance() * water.length)];
    glints.push([n(gx), n(gy + chance() * 8), n(8 + (gy - 780) / 14 + chance() * 8)]);
  }
  const things = [];
  for (const [i, { motion, x: tx, y, w, h, shapes }] of live.things.entries()) {
    const picture = `${name}-${i}`, center = flip(tx);
    await save(render(living.turned(shapes), [center - w, y - h, 2 * w, 2 * h], 2), content(`bgeffect/${picture}.png`));
    things.push({ motion, picture, x: center, y, w: 2 * w, h: 2 * h });
  }
  const written = {
    sun: { x, y: n(Math.min(sun.y, top - sun.r - 6)), r: n(sun.r), colour: sun.colour, halo: sun.halo ?? sun.colour, size: sun.glow ?? 430, moon: !!sun.moon },
    cloud: light.cloud, clouds: live.clouds.map(([cx, y, size, opacity], i) => [i % clouds, flip(cx), y, size, opacity]),
    stars: live.stars.map(([sx, y, r]) => [flip(sx), y, r]), glints, things, falls: live.falls, leaves: live.leaves?.flat().map(colour => living.shade(colour, 0.9)),
  };
  fs.writeFileSync(content(`bgeffect/${name}.json`), JSON.stringify(written) + '\n');
}

