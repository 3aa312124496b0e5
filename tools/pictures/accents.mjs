// Builds accented letters that the font lacks from its letters and accents. Units are thousandths of an em, with y pointing up.

const grave = '\u0300', acute = '\u0301', macron = '\u0304', dot = '\u0307', twoAcutes = '\u030b', comma = '\u0326', cedilla = '\u0327', ogonek = '\u0328';

/** Letters whose accent looks different from the one in their Unicode name: [letter, accent, x of its centre, offset upwards, scale]. */
const others = {
  Đ: ['D', macron, 100, -260], đ: ['d', macron, 450, -40], Ħ: ['H', '_', 338, 655, 0.95], ħ: ['h', macron, 115, -40], Ŧ: ['T', macron, 328, -270], ŧ: ['t', macron, 190, -345],
  ď: ['d', '’', 630, 205, 0.8], ľ: ['l', '’', 318, 205, 0.8], Ľ: ['L', '’', 380, 205, 0.8], ť: ['t', '’', 425, 205, 0.8], ģ: ['g', '‘', 275, 210, 0.8],
};

/** Accents that aren't centred above the letter, or are too high for a line: [offset to the right, offset upwards, scale]. */
const moved = { [grave]: [-33, 0], [acute]: [42, 0], [dot]: [0, -95], [twoAcutes]: [10, 120, 0.78] };

/** The x position at which an ogonek ends, as a share of the letter's width. */
const feet = { A: 0.92, I: 1.26, i: 1.26, U: 0.62 };

/** Returns the five values of `others` for any letter, or null if it has no accent that can be added. */
export function takeApart(code, font) {
  const letter = String.fromCodePoint(code), [base, accent] = letter.normalize('NFD');
  if (others[letter]) return others[letter];
  if (!accent || letter === 'ĵ') return null;
  const { x1, x2, y2 } = font.charToGlyph(base).getBoundingBox(), middle = (x1 + x2) / 2;
  if (accent === ogonek) return [base, accent, x2 * (feet[base] ?? 1) - 88, 53];
  if (accent === cedilla && 'Ss'.includes(base)) return [base, accent, middle, 0];
  if (accent === cedilla || accent === comma) return [base, ',', middle, -145, 0.75];
  const [x, y, scale] = moved[accent] ?? [0, 0];
  if (base === 'i') return ['ı', accent, middle + x, y, scale];
  return [base, accent, middle + x, y + (y2 > 600 ? 200 : 0), scale];
}
