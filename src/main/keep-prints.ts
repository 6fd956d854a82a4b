import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

/** In an automated run, puts what the page prints beside its downloads. */
export const keepPrints = (folder: string) => (pdf: Uint8Array) => {
  mkdirSync(folder, { recursive: true })
  writeFileSync(join(folder, 'printed.pdf'), pdf)
}
