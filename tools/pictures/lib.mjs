import fs from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

const here = path.dirname(fileURLToPath(import.meta.url));

/** A file below content/; its folder is made. */
export function content(name) {
    const file = path.join(here, '../../content', name);
    fs.mkdirSync(path.dirname(file), { recursive: true });
    return file;
}

export const modulePath = name => path.join(here, 'node_modules', name);
