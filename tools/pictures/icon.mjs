// The icon of the game's window and program: a letter tile with a Q.
import fs from 'node:fs';
import opentype from 'opentype.js';
import { content, modulePath, render, save } from './lib.mjs';

const file = fs.readFileSync(modulePath('@fontsource/fredoka/files/fredoka-latin-700-normal.woff'));
/**
 * A Buffer can be a view into a larger block of memory, while parse() takes an ArrayBuffer. The
 * slice copies just the bytes of the font.
 */
const font = opentype.parse(file.buffer.slice(file.byteOffset, file.byteOffset + file.length));

export async function icon() {
  // Starting at 96 minus half the advance width centres the letter in the box of 192. Its baseline
  // is at 144.
  const size = 150, width = font.getAdvanceWidth('Q', size), q = font.getPath('Q', 96 - width / 2, 144, size).toPathData(1);
  const svg = `<defs><linearGradient id="a" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#6fb6ff"/><stop offset="1" stop-color="#4a5fe0"/></linearGradient></defs>
    <rect x="6" y="10" width="180" height="178" rx="44" fill="#2c2f8f"/><rect x="6" y="4" width="180" height="176" rx="44" fill="url(#a)"/>
    <path d="${q}" fill="#fff" stroke="#2c2f8f" stroke-width="14" stroke-linejoin="round" paint-order="stroke"/>`;
  // 192 * 0.666667 makes a picture of 128 pixels.
  await save(render(svg, [0, 0, 192, 192], 0.666667), content('title/icon.png'));
}
