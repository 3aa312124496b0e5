// Bakes the letters into distance fields: content/fonts/NAME.png and NAME.json.
//
// The PNG is grey and holds the distance to the outline: 0.5 on the edge, more inside, and one whole grey is
// 2 x spread pixels. The JSON is in pixels of an em of `size`, y down:
//   glyphs   code point -> [x, y, width, height, offsetX, offsetY, advance, row, column]
//            x, y, width, height: the box in the PNG, with the field around the letter;
//            offsetX, offsetY: from the pen on the baseline to the box's upper left corner;
//            row, column: the letter's indices in `kerning`, as the left and as the right letter of a pair
//   kerning  what to add to the left letter's advance
import fs from 'node:fs';
import opentype from 'opentype.js';
import sharp from 'sharp';
import { takeApart } from './accents.mjs';
import { content, modulePath } from './lib.mjs';

// The picture must be as wide as the game's atlas, and not higher than Atlas.LettersHeight.
const size = 64, spread = 14, atlasWidth = 2048;
// For each font weight: its name, and half the stroke width of the signs that are drawn here, in em.
const weights = { 500: { name: 'Medium', half: 0.052 }, 600: { name: 'SemiBold', half: 0.062 }, 700: { name: 'Bold', half: 0.07 } };

/** A letter without any kerning. */
const unkerned = 'H';

const range = (from, to) => Array.from({ length: to - from + 1 }, (_, i) => from + i);
const letters = [...range(32, 126), ...range(0xa0, 0xff).filter(c => c !== 0xad), ...[...'…–—‘’“”•€'].map(c => c.codePointAt(0))];

// Letters for the names of players: all of Latin Extended-A, Romanian and Welsh. Letters that the font lacks and that can't be built are left out.
const forNames = [...range(0x100, 0x17f), ...range(0x218, 0x21b), ...range(0x1e80, 0x1e85), 0x1ef2, 0x1ef3];

// Signs that the font lacks, as strokes with round ends (in em, y down).
const infinity = range(0, 72).map(i => {
  const t = i / 72 * 2 * Math.PI, d = 1 + Math.sin(t) ** 2;
  return [0.45 + 0.36 * Math.cos(t) / d, -0.33 + 0.46 * Math.sin(t) * Math.cos(t) / d];
});
const signs = {
  '→': { advance: 0.82, strokes: [[[0.12, -0.34], [0.68, -0.34]], [[0.47, -0.56], [0.7, -0.34], [0.47, -0.12]]] },
  '←': { advance: 0.82, strokes: [[[0.7, -0.34], [0.14, -0.34]], [[0.35, -0.56], [0.12, -0.34], [0.35, -0.12]]] },
  '✓': { advance: 0.78, strokes: [[[0.12, -0.32], [0.31, -0.12], [0.66, -0.56]]] },
  '∞': { advance: 0.9, strokes: [infinity] },
};

function flatten(commands) {
  const segments = [];
  let x = 0, y = 0, startX = 0, startY = 0;
  const line = (toX, toY) => {
    if (toX !== x || toY !== y) segments.push([x, y, toX, toY]);
    x = toX; y = toY;
  };
  for (const c of commands) {
    if (c.type === 'M') { x = startX = c.x; y = startY = c.y; }
    else if (c.type === 'L') line(c.x, c.y);
    else if (c.type === 'Z') line(startX, startY);
    else if (c.type === 'Q') {
      const fromX = x, fromY = y;
      for (let i = 1; i <= 8; i++) {
        const t = i / 8, u = 1 - t;
        line(u * u * fromX + 2 * u * t * c.x1 + t * t * c.x, u * u * fromY + 2 * u * t * c.y1 + t * t * c.y);
      }
    } else throw new Error(`Unexpected outline command ${c.type}`);
  }
  return segments;
}

function inside(segments, x, y) {
  let winding = 0;
  for (const [x0, y0, x1, y1] of segments) {
    if (y0 <= y === y1 <= y) continue;
    if (x0 + (y - y0) / (y1 - y0) * (x1 - x0) > x) winding += y1 > y0 ? 1 : -1;
  }
  return winding !== 0;
}

// The outlines of a variable font overlap. Parts of them with ink on both sides aren't edges.
function edges(segments) {
  return segments.filter(([x0, y0, x1, y1]) => {
    const length = Math.hypot(x1 - x0, y1 - y0), nx = (y0 - y1) / length * 0.01, ny = (x1 - x0) / length * 0.01;
    const x = (x0 + x1) / 2, y = (y0 + y1) / 2;
    return inside(segments, x + nx, y + ny) !== inside(segments, x - nx, y - ny);
  });
}

function distance(segments, x, y) {
  let best = Infinity;
  for (const [x0, y0, x1, y1] of segments) {
    const dx = x1 - x0, dy = y1 - y0;
    const t = Math.max(0, Math.min(1, ((x - x0) * dx + (y - y0) * dy) / (dx * dx + dy * dy)));
    const ex = x0 + t * dx - x, ey = y0 + t * dy - y;
    best = Math.min(best, ex * ex + ey * ey);
  }
  return Math.sqrt(best);
}

function field(code, segments, signedDistance, grow, advance) {
  if (segments.length === 0) return { code, width: 0, height: 0, left: 0, top: 0, advance };
  const xs = segments.flatMap(s => [s[0], s[2]]), ys = segments.flatMap(s => [s[1], s[3]]);
  const left = Math.floor(Math.min(...xs) - grow - spread), top = Math.floor(Math.min(...ys) - grow - spread);
  const width = Math.ceil(Math.max(...xs) + grow + spread) - left, height = Math.ceil(Math.max(...ys) + grow + spread) - top;
  const alpha = new Uint8Array(width * height);
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) {
      const d = signedDistance(left + x + 0.5, top + y + 0.5);
      alpha[y * width + x] = Math.max(0, Math.min(255, Math.round((0.5 + d / (2 * spread)) * 255)));
    }
  return { code, alpha, width, height, left, top, advance };
}

function letter(font, code) {
  const glyph = font.charToGlyph(String.fromCodePoint(code));
  return pieces(code, glyph.advanceWidth, [glyph, 0, 0, 1]);
}

/** Builds a letter that the font lacks from a base letter and an accent. */
function accented(font, accents, code) {
  const parts = takeApart(code, font);
  if (!parts) return null;
  const [base, accent, middle, y, scale = 1] = parts;
  const glyph = font.charToGlyph(base), mark = accents.charToGlyph(accent), { x1, x2, y2 } = mark.getBoundingBox();
  const x = middle - (x1 + x2) / 2 * scale;
  const advance = accent === '’' ? Math.max(glyph.advanceWidth, x + x2 * scale + 25) : glyph.advanceWidth;
  // Accented letters are kerned like their base letter. Low letters are the exception, or their accent would touch a T.
  const pushes = glyph.getBoundingBox().y2 < 600 && y2 * scale + y > 600;
  return { ...pieces(code, advance, [glyph, 0, 0, 1], [mark, x, y, scale]), like: [base, pushes ? unkerned : base] };
}

/** Combines glyphs to one letter. Positions are in thousandths of an em, with y pointing up. */
function pieces(code, advance, ...glyphs) {
  const outlines = glyphs.map(([glyph, x, y, scale]) => flatten(glyph.getPath(x / 1000 * size, -y / 1000 * size, scale * size).commands));
  const borders = outlines.map(edges);
  const signed = (x, y) => Math.max(...outlines.map((outline, i) => distance(borders[i], x, y) * (inside(outline, x, y) ? 1 : -1)));
  return field(code, outlines.flat(), signed, 0, advance / 1000 * size);
}

function sign(text, half) {
  const { advance, strokes } = signs[text];
  const segments = strokes.flatMap(points => points.slice(1).map((p, i) => [...points[i], ...p].map(v => v * size)));
  return field(text.codePointAt(0), segments, (x, y) => half * size - distance(segments, x, y), half * size, advance * size);
}

// Packs the letters into rows, the highest letters first.
function pack(glyphs) {
  let x = 0, y = 0, row = 0;
  for (const g of [...glyphs].sort((a, b) => b.height - a.height || a.code - b.code)) {
    if (x + g.width > atlasWidth) { x = 0; y += row + 1; row = 0; }
    Object.assign(g, { x, y });
    x += g.width + 1;
    row = Math.max(row, g.height);
  }
  return Math.ceil((y + row) / 4) * 4;
}

// Letters with the same kerning as left letters share a row, and those with the same kerning as right letters share a column. The values of
// all kerning tables of the font are added. Spaces aren't kerned: the font would move a V so close that two words look like one.
function kerning(font, codes) {
  const tables = font.position.getKerningTables('latn');
  const indexes = codes.map(c => font.charToGlyphIndex(String.fromCodePoint(c)));
  const all = indexes.map((left, i) => indexes.map(right => {
    if (codes[i] === 32) return 0;
    const value = tables.reduce((sum, table) => sum + font.position.getKerningValue([table], left, right), 0) / font.unitsPerEm * size;
    return Math.abs(value) >= 0.25 ? round(value) : 0;
  }));
  const rows = alike(all), columns = alike(indexes.map((_, i) => all.map(row => row[i])));
  const find = ({ code, like = [unkerned, unkerned] }, side) => codes.indexOf(codes.includes(code) ? code : like[side].codePointAt(0));
  return {
    row: glyph => rows.of[find(glyph, 0)],
    column: glyph => columns.of[find(glyph, 1)],
    values: rows.first.map(i => columns.first.map(j => all[i][j])),
  };
}

function alike(lists) {
  const texts = lists.map(String), different = [...new Set(texts)];
  return { of: texts.map(text => different.indexOf(text)), first: different.map(text => texts.indexOf(text)) };
}

const round = v => Math.round(v * 100) / 100;

function read(name) {
  const file = fs.readFileSync(modulePath(name));
  return opentype.parse(file.buffer.slice(file.byteOffset, file.byteOffset + file.length));
}

async function bake(weight, { half, name }) {
  const [font, more] = ['latin', 'latin-ext'].map(part => read(`@fontsource/fredoka/files/fredoka-${part}-${weight}-normal.woff`));
  const accents = read(`@expo-google-fonts/fredoka/${weight}${name}/Fredoka_${weight}${name}.ttf`);
  const has = (font, code) => font.charToGlyphIndex(String.fromCodePoint(code)) > 0;
  const glyphs = [
    ...[...letters, ...forNames].map(code => has(font, code) ? letter(font, code) : has(more, code) ? letter(more, code) : accented(font, accents, code)).filter(Boolean),
    ...Object.keys(signs).map(text => sign(text, half)),
  ];
  const height = pack(glyphs), pixels = Buffer.alloc(atlasWidth * height);
  for (const g of glyphs)
    for (let y = 0; y < g.height; y++) pixels.set(g.alpha.subarray(y * g.width, (y + 1) * g.width), (g.y + y) * atlasWidth + g.x);
  await sharp(pixels, { raw: { width: atlasWidth, height, channels: 1 } }).toColourspace('b-w')
    .png({ compressionLevel: 9 }).toFile(content(`fonts/fredoka-${weight}.png`));

  const scale = size / font.unitsPerEm;
  const { row, column, values } = kerning(font, glyphs.map(g => g.code).filter(code => has(font, code)));
  fs.writeFileSync(content(`fonts/fredoka-${weight}.json`), JSON.stringify({
    size, spread,
    lineHeight: round((font.ascender - font.descender) * scale),
    capHeight: round(font.tables.os2.sCapHeight * scale),
    glyphs: Object.fromEntries(glyphs.map(g => [g.code, [g.x, g.y, g.width, g.height, g.left, g.top, round(g.advance), row(g), column(g)]])),
    kerning: values,
  }) + '\n');
}

export async function fonts() {
  for (const [weight, look] of Object.entries(weights)) await bake(weight, look);
}
