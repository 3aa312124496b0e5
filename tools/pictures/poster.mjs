// Makes the picture at the top of the README from a robot's screenshots: node poster.mjs FOLDER FILE
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import sharp from 'sharp';

const [folder, file] = process.argv.slice(2);
const width = 300, height = 650, gap = 16;
const names = ['map', 'word', 'b4-3', 'tiles-12', 'blocks-8'];
// From a series of screenshots, the last one is used.
const shots = names.map(name => readdirSync(folder).filter(shot => shot.endsWith(`-${name}.png`)).sort().at(-1));

const corners = Buffer.from(`<svg width="${width}" height="${height}"><rect width="${width}" height="${height}" rx="22"/></svg>`);
const pictures = await Promise.all(shots.map(async (shot, place) => ({
    input: await sharp(join(folder, shot)).resize(width, height).composite([{ input: corners, blend: 'dest-in' }]).png().toBuffer(),
    left: place * (width + gap), top: 0,
})));
await sharp({ create: { width: names.length * (width + gap) - gap, height, channels: 4, background: '#ffffff00' } })
    .composite(pictures).webp({ quality: 82 }).toFile(file);
