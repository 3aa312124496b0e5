// The light at different times of day: the colours of the sky from the top to the horizon, the sun or moon, the colour and strength of the haze over
// distant things, and a tint for everything. `dark` lights the windows.
import { mix } from './painting.mjs';

/**
 * The given values are spread last, so they replace the defaults, as the fog of noon does. Stars
 * and dark have no default and stay undefined by day.
 */
const light = values => ({ fog: 0.85, cloud: '#ffffff', tint: '#ffffff', ...values });

/**
 * A sky may have three or four colours, since between() resamples it. The halo of a sun is
 * optional, and code that reads it falls back to the colour of the sun. A smaller y is higher in
 * the picture.
 */
export const lights = {
  morning: light({ sky: ['#2f8fea', '#63b8f5', '#b5e4f6'], haze: '#b3e0f3', sun: { x: 690, y: 300, r: 56, colour: '#fff6cf' } }),
  noon: light({ sky: ['#1c7fe0', '#49aef2', '#9cdcf8'], haze: '#a3dbf5', sun: { x: 220, y: 170, r: 50, colour: '#fffbe6' }, fog: 0.75 }),
  spring: light({ sky: ['#5d9df0', '#a5b4f3', '#f7c6dc'], haze: '#e5c4e4', tint: '#fff4f6', cloud: '#fff1f6', sun: { x: 250, y: 330, r: 54, colour: '#fff2e0', halo: '#ffd9e4' } }),
  dawn: light({ sky: ['#4f7fd6', '#b795d8', '#ffb59a', '#ffdba0'], haze: '#f5b8a8', tint: '#ffe3da', cloud: '#ffe3dc', sun: { x: 240, y: 640, r: 62, colour: '#fff0c0', halo: '#ffd08a' } }),
  gold: light({ sky: ['#3f8fd2', '#86bcc9', '#f2c574', '#ffd98a'], haze: '#f3ca85', tint: '#fff0c6', cloud: '#fff3d6', sun: { x: 680, y: 480, r: 64, colour: '#fff4c4', halo: '#ffe08a' } }),
  sunset: light({ sky: ['#4a3f8f', '#a9538f', '#f0736c', '#ffb866'], haze: '#ee8e78', tint: '#f7bfb0', cloud: '#ffc2b0', sun: { x: 660, y: 620, r: 74, colour: '#ffe9a8', halo: '#ffb45e' } }),
  dusk: light({ sky: ['#262a6b', '#5a4a9c', '#b06bb0', '#f39a9a'], haze: '#a878b8', tint: '#a899d0', cloud: '#d9a8d6', stars: 70, dark: true, sun: { x: 240, y: 300, r: 40, colour: '#fff0dc', moon: true } }),
  night: light({ sky: ['#0c1a4a', '#1c377c', '#3c64ab'], haze: '#38609f', tint: '#6f8cc6', cloud: '#6f8fc9', stars: 170, dark: true, sun: { x: 650, y: 280, r: 58, colour: '#fdf3d2', halo: '#a9c4ff', moon: true } }),
  mist: light({ sky: ['#3f9dae', '#76c3bd', '#cfeac6'], haze: '#b9e0cc', tint: '#f3fbea', fog: 0.95, cloud: '#f2fbf0', sun: { x: 640, y: 380, r: 50, colour: '#fffbd8' } }),
  cool: light({ sky: ['#5480b8', '#85aed2', '#c0d8e6'], haze: '#b4cfe2', tint: '#e3ecf7', cloud: '#f3f8fc', sun: { x: 640, y: 260, r: 46, colour: '#fdfdf4' } }),
};

/** Returns a light with some of its values changed. */
export const lit = (name, changes = {}) => ({ ...lights[name], ...changes, sun: { ...lights[name].sun, ...changes.sun } });

/** Interpolates between two lights. */
export function between(a, b, t) {
  // The zeros stand in for a number that one of the lights lacks: halfway from noon, which has no
  // stars, to night with 170, there are 85.
  const number = (x = 0, y = 0) => x + (y - x) * t, colour = (x, y) => mix(x, y, t);
  // Finds the colour at a share of the way down a sky. With four colours, a share of 0.25 is
  // position 0.75, so the first two are mixed at 0.75. The limit on the index matters at a share
  // of 1, where the next colour would otherwise lie past the end of the list.
  const at = (sky, part) => { const i = Math.min(sky.length - 2, Math.floor(part * (sky.length - 1))); return mix(sky[i], sky[i + 1], part * (sky.length - 1) - i); };
  // Both skies are sampled at the same five heights, so lists of different lengths can be mixed,
  // and the result has five colours even at t = 0 or 1. Flags cannot be mixed, so dark and moon
  // switch to those of the second light at t = 0.5. A missing halo is replaced by the sun's colour
  // before mixing, so the result has one in any case.
  return {
    sky: [0, 1, 2, 3, 4].map(i => colour(at(a.sky, i / 4), at(b.sky, i / 4))),
    haze: colour(a.haze, b.haze), tint: colour(a.tint, b.tint), cloud: colour(a.cloud, b.cloud), fog: number(a.fog, b.fog),
    stars: Math.round(number(a.stars, b.stars)), dark: t < 0.5 ? a.dark : b.dark,
    sun: {
      x: number(a.sun.x, b.sun.x), y: number(a.sun.y, b.sun.y), r: number(a.sun.r, b.sun.r), moon: t < 0.5 ? a.sun.moon : b.sun.moon,
      colour: colour(a.sun.colour, b.sun.colour), halo: colour(a.sun.halo ?? a.sun.colour, b.sun.halo ?? b.sun.colour),
    },
  };
}
