// Paints a landscape in layers, from far to near. Colours are given for daylight. The light of the scene changes them, and haze covers distant
// layers.
import { random } from '../lib.mjs';

export const width = 900, height = 1500;

const parse = hex => [1, 3, 5].map(i => parseInt(hex.slice(i, i + 2), 16));
const write = rgb => '#' + rgb.map(v => Math.max(0, Math.min(255, Math.round(v))).toString(16).padStart(2, '0')).join('');
export const mix = (a, b, t) => { const [p, q] = [parse(a), parse(b)]; return write(p.map((v, i) => v + (q[i] - v) * t)); };
const multiply = (a, b) => { const q = parse(b); return write(parse(a).map((v, i) => v * q[i] / 255)); };
export const lighter = (c, t) => mix(c, '#ffffff', t);
export const darker = (c, t) => mix(c, '#0a1433', t);
export const n = v => Math.round(v * 10) / 10;

/** The kinds of paintings: a complete picture, a picture without its moving parts, and a map of land and water. */
export const Kind = { still: 'still', living: 'living', map: 'map' };
export const waterMark = '#ff00ff';

export class Painting {
  shapes = [];
  ids = 0;
  /** The moving parts, which a living picture leaves out because the game draws them. */
  live = { clouds: [], things: [], stars: [] };

  /** The range [from, to] is larger than the picture for landscapes that extend to both sides in wide windows. */
  constructor(light, seed, kind = Kind.still, [from, to] = [0, width]) {
    [this.from, this.to, this.strips] = [from, to, (to - from) / width];
    this.light = light;
    this.kind = kind;
    this.random = random(seed);
    /** 1 if the light comes from the right, otherwise -1. */
    this.side = light.sun.x > width / 2 ? 1 : -1;
    this.mirrored = false;
  }

  /** Returns a random number between low and high. */
  pick(low, high) { return low + (high - low) * this.random(); }
  add(...shapes) { this.shapes.push(...shapes); }

  /** Adds something that moves: the kind of motion, its centre, and half the width and height of the picture that it needs. */
  move(motion, [x, y], [w, h], ...shapes) {
    if (this.kind === Kind.living) this.live.things.push({ motion, x: n(x), y: n(y), w: Math.ceil(w), h: Math.ceil(h), shapes: shapes.join('') });
    else this.add(...shapes);
  }

  /** Returns how a colour looks in this light. The depth is 0 at the horizon and 1 in the foreground. */
  shade(colour, depth) {
    return mix(multiply(colour, this.light.tint), this.light.haze, (1 - depth) ** 1.3 * this.light.fog);
  }

  /** Returns a vertical gradient between two heights, in the picture's pixels. */
  down(from, to, ...stops) {
    const id = `g${this.ids++}`;
    this.add(`<linearGradient id="${id}" gradientUnits="userSpaceOnUse" x1="0" y1="${n(from)}" x2="0" y2="${n(to)}">${stops.map(stop).join('')}</linearGradient>`);
    return `url(#${id})`;
  }

  /**
   * Registers a window of a building with its base at x, y. The window is [x, y, width, height], relative to the building. The game lights it in the
   * evening.
   */
  window(x, y, size, flip, [wx, wy, w, h]) {
    (this.live.lamps ??= []).push([n(x + size * flip * (wx + w / 2)), n(y + size * (wy + h / 2)), n(w * size), n(h * size)]);
  }

  glow(x, y, r, colour, strength = 1) {
    const id = `g${this.ids++}`;
    this.add(`<radialGradient id="${id}">${[[0, colour, 0.75 * strength], [0.25, colour, 0.42 * strength], [0.6, colour, 0.12 * strength], [1, colour, 0]].map(stop).join('')}</radialGradient>`,
      `<circle cx="${n(x)}" cy="${n(y)}" r="${n(r)}" fill="url(#${id})"/>`);
  }

  clip(path) {
    const id = `c${this.ids++}`;
    this.add(`<clipPath id="${id}"><path d="${path}"/></clipPath>`);
    return `clip-path="url(#${id})"`;
  }

  sky() {
    const { sky, sun, stars } = this.light;
    if (this.kind === Kind.map) return;
    this.add(`<rect x="${this.from}" width="${this.to - this.from}" height="${height}" fill="${this.down(0, height * 0.6, ...sky.map((c, i) => [i / (sky.length - 1), c]))}"/>`);
    if (stars) this.stars(stars);
    if (this.kind === Kind.living) return;
    this.glow(sun.x, sun.y, sun.glow ?? 430, sun.halo ?? sun.colour, sun.moon ? 0.5 : 0.85);
    if (sun.moon) this.moon(sun);
    else if (sun.r) this.add(`<circle cx="${sun.x}" cy="${sun.y}" r="${sun.r}" fill="${sun.colour}"/>`);
  }

  moon({ x, y, r, colour }) {
    const spot = mix(colour, this.light.sky[1], 0.22);
    this.add(`<circle cx="${x}" cy="${y}" r="${r}" fill="${colour}"/>`,
      ...[[-0.35, -0.3, 0.24], [0.3, 0.1, 0.3], [-0.2, 0.45, 0.17], [0.25, -0.5, 0.12], [-0.62, 0.12, 0.1]]
        .map(([dx, dy, s]) => `<circle cx="${n(x + dx * r)}" cy="${n(y + dy * r)}" r="${n(s * r)}" fill="${spot}" opacity=".55"/>`));
  }

  /** Adds stars. They have their own random numbers, so that the rest of the picture is the same with and without them. */
  stars(count) {
    const chance = random(count), pick = (low, high) => low + (high - low) * chance();
    for (let i = 0; i < count; i++) {
      const y = chance() ** 1.4 * height * 0.5, x = pick(this.from, this.to), big = chance() < 0.08, r = big ? pick(2.2, 3.2) : pick(0.7, 1.8);
      this.add(`<circle cx="${n(x)}" cy="${n(y)}" r="${n(r)}" fill="#fff" opacity="${n(pick(0.35, 0.95) * (1 - y / height))}"/>`);
      if (big && this.kind === Kind.living) this.live.stars.push([n(x), n(y), n(r)]);
      else if (big) this.add(`<path transform="translate(${n(x)} ${n(y)})" d="M0 -9L1.500 0L0 9L-1.500 0ZM-9 0L0 1.500L9 0L0 -1.500Z" fill="#fff" opacity=".7"/>`);
    }
  }

  /** Adds a cloud of round puffs, lit from above and fading out below. */
  cloud(x, y, size, opacity = 1) {
    const { cloud } = this.light, puffs = Math.round(this.pick(5, 8)), shapes = [];
    const half = size * 0.98;
    for (let i = 0; i < puffs; i++) {
      const t = (i + 0.5) / puffs * 2 - 1, r = size * (0.2 + 0.3 * (1 - t * t)) * this.pick(0.8, 1.2);
      shapes.push(`M${n(x + t * half * 0.8 - r)} ${n(y - r * 0.5)}a${n(r)} ${n(r)} 0 1 0 ${n(2 * r)} 0a${n(r)} ${n(r)} 0 1 0 ${n(-2 * r)} 0`);
    }
    shapes.push(`M${n(x - half)} ${n(y)}a${n(half)} ${n(size * 0.2)} 0 1 0 ${n(2 * half)} 0a${n(half)} ${n(size * 0.2)} 0 1 0 ${n(-2 * half)} 0`);
    if (this.kind !== Kind.still) { this.live.clouds.push([n(x), n(y), n(size), opacity]); return; }
    const fill = this.down(y - size * 0.8, y + size * 0.2, [0, cloud, 0.95], [0.6, cloud, 0.6], [1, cloud, 0.08]);
    this.add(`<path d="${shapes.join('')}" fill="${fill}" opacity="${opacity}"/>`);
  }

  clouds(count, low = 0.07, high = 0.4) {
    for (let i = 0; i < count; i++) {
      const t = (i + this.pick(0.1, 0.9)) / count;
      this.cloud(this.strips > 1 ? this.from + (i * 7 % count + this.pick(0, 0.8)) / count * (this.to - this.from) : this.pick(0, width), height * (low + (high - low) * t), this.pick(60, 125) * (1.15 - t * 0.6), n(this.pick(0.55, 0.9)));
    }
  }

  /** Adds long, thin clouds. */
  veils(count, low = 0.1, high = 0.45) {
    for (let i = 0; i < count; i++) {
      const y = height * this.pick(low, high), x = this.pick(0, width), w = this.pick(140, 420), t = this.pick(5, 14);
      this.add(`<path d="M${n(x - w)} ${n(y)}Q${n(x - w * 0.2)} ${n(y - t * 2)} ${n(x + w)} ${n(y - t * 0.3)}Q${n(x + w * 0.2)} ${n(y + t)} ${n(x - w)} ${n(y)}Z" fill="${this.light.cloud}" opacity="${n(this.pick(0.2, 0.5))}"/>`);
    }
  }

  /** Returns the outline of hills: a function from x to y. */
  ridge(y, swing, waves = 1.3) {
    const phases = [0, 1, 2].map(() => this.random() * 7);
    return x => y + swing * (Math.sin(x / width * waves * 6.28 + phases[0]) * 0.65
      + Math.sin(x / width * waves * 14.4 + phases[1]) * 0.25 + Math.sin(x / width * waves * 31 + phases[2]) * 0.07);
  }

  outline(ridge, bottom = height) {
    let path = `M${this.from} ${bottom}`;
    for (let x = this.from; x <= this.to; x += 12) path += `L${x} ${n(ridge(x))}`;
    return path + `L${this.to} ${bottom}Z`;
  }

  /** Adds the land below a ridge, lit along its crest, with softer folds further down. */
  land(ridge, colour, depth, { folds = 2, deep = 300 } = {}) {
    const tone = this.shade(colour, depth), top = Math.min(...[0, 0.25, 0.5, 0.75, 1].map(t => ridge(t * width))) - 20;
    const below = mix(darker(tone, 0.16), this.light.haze, 0.25 * (1 - depth));
    this.add(`<path d="${this.outline(ridge)}" fill="${this.down(top, top + deep, [0, lighter(tone, 0.1)], [0.35, tone], [1, below])}"/>`);
    for (let i = 1; i <= folds; i++) {
      const shift = this.random() * 7, drop = i * (22 + 46 * depth);
      const fold = x => ridge(x) + drop * (1 + 0.75 * Math.sin(x / width * 5.2 + shift));
      this.add(`<path d="${this.outline(fold)}" fill="${i % 2 ? darker(tone, 0.3) : lighter(tone, 0.3)}" opacity=".13"/>`);
    }
  }

  /** Adds mist in a valley. */
  mist(y, thick, strength = 0.5) {
    const { haze } = this.light;
    this.add(`<rect y="${n(y - thick)}" width="${width}" height="${n(thick * 2)}" fill="${this.down(y - thick, y + thick, [0, haze, 0], [0.5, haze, strength], [1, haze, 0])}"/>`);
  }

  /** Adds a mountain with a bright and a shaded side. Snow covers the share `snow` of its height. */
  peak(x, top, base, half, colour, depth, { snow = 0, snowColour = '#ffffff' } = {}) {
    const tone = this.shade(colour, depth), steps = 9, left = [], right = [], middle = [];
    const rise = base - top, shadeSide = -this.side;
    for (let i = 0; i <= steps; i++) {
      const t = i / steps, y = top + rise * t, rough = half * 0.07 * (i && i < steps ? 1 : 0);
      left.push([x - half * t ** 1.12 + this.pick(-rough, rough), y]);
      right.push([x + half * t ** 1.12 + this.pick(-rough, rough), y]);
      middle.push([x + shadeSide * half * (0.16 * t + (i && i < steps ? (i % 2 ? 0.1 : -0.06) * (0.3 + t) : 0)), y]);
    }
    const path = points => 'M' + points.map(([px, py]) => `${n(px)} ${n(py)}`).join('L') + 'Z';
    const far = shadeSide > 0 ? right : left;
    const haze = this.light.haze;
    const fill = c => this.down(top, base, [0, c], [0.45, c], [1, mix(c, haze, 0.75)]);
    this.add(`<path d="${path([...left, ...right.toReversed()])}" fill="${fill(lighter(tone, 0.08))}"/>`);
    const dark = path([...middle, ...far.toReversed()]);
    this.add(`<path d="${dark}" fill="${fill(darker(tone, 0.2))}"/>`);
    if (!snow) return;
    const cut = Math.round(steps * snow), white = this.shade(snowColour, Math.min(1, depth + 0.35));
    const zigzag = [];
    for (let i = 0; i <= 8; i++) {
      const t = i / 8, [lx, ly] = left[cut], rx = right[cut][0];
      zigzag.push([lx + (rx - lx) * t, ly + (i === 0 || i === 8 ? 0 : (i % 2 ? -0.05 : 0.09) * rise)]);
    }
    const cap = path([...left.slice(0, cut + 1), ...zigzag, ...right.slice(0, cut + 1).toReversed()]);
    this.add(`<path d="${cap}" fill="${white}"/>`, `<path d="${cap}" fill="${darker(mix(white, tone, 0.35), 0.05)}" ${this.clip(dark)}/>`);
  }

  /** Adds a chain of mountains, with the tall ones behind. */
  range(base, tall, few, colour, depth, options) {
    const count = Math.round(few * this.strips), peaks = Array.from({ length: count }, (_, i) => ({
      x: this.from + (i + this.pick(0.2, 0.8)) / count * (this.to - this.from + 100) - 50, rise: tall * this.pick(0.55, 1),
    })).sort((a, b) => b.rise - a.rise);
    for (const { x, rise } of peaks) this.peak(x, base - rise, base + 20, rise * this.pick(0.85, 1.15), colour, depth, options);
  }

  /** Adds water from `y` down, which reflects the sky's light. */
  water(y, bottom, colour, { streaks = 46, bank } = {}) {
    const tone = this.shade(colour, 0.8), { sun, haze } = this.light;
    const fill = this.down(y, bottom, [0, mix(tone, haze, 0.6)], [0.25, lighter(tone, 0.12)], [1, darker(tone, 0.2)]);
    const area = bank ?? `M${this.from} ${n(y)}H${this.to}V${bottom}H${this.from}Z`;
    this.add(`<path d="${area}" fill="${this.kind === Kind.map ? waterMark : fill}"/>`);
    const inside = this.clip(area), shine = [];
    for (let i = 0; i < streaks * this.strips; i++) {
      const t = this.random() ** 1.5, sy = y + (bottom - y) * t, near = this.random() < 0.6;
      const sx = near ? sun.x + this.pick(-1, 1) * (30 + 130 * t) : this.pick(this.from, this.to), w = this.pick(14, 60) * (0.5 + t);
      shine.push(`<rect x="${n(sx - w / 2)}" y="${n(sy)}" width="${n(w)}" height="${n(1.5 + 4 * t)}" rx="${n(1 + 2 * t)}" fill="${near ? lighter(sun.colour, 0.3) : lighter(tone, 0.5)}" opacity="${n(this.pick(0.25, near ? 0.75 : 0.4))}"/>`);
    }
    if (this.kind !== Kind.map) this.add(`<g ${inside}>${shine.join('')}</g>`);
  }

  /** Puts things along a ridge, from far to near: place(x, y, size). */
  along(ridge, count, place, { from = 0, to = width, drop = 0, size = [0.8, 1.2] } = {}) {
    const spots = Array.from({ length: count }, (_, i) => {
      const x = from + (to - from) * (i + this.pick(0, 1)) / count;
      return { x, y: ridge(x) + this.pick(0, drop) };
    }).sort((a, b) => a.y - b.y);
    for (const { x, y } of spots) place(x, y, this.pick(...size));
  }

  toSvg() { return this.turned(this.shapes.join('')); }
  turned(shapes) { return this.mirrored ? `<g transform="translate(${width}) scale(-1 1)">${shapes}</g>` : shapes; }
}

const stop = ([offset, colour, opacity = 1]) => `<stop offset="${offset}" stop-color="${colour}" stop-opacity="${n(opacity * 100) / 100}"/>`;
