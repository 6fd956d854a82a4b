import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

/** Saves the page's printouts in the download folder of an automated run. */
export const keepPrints = (folder: string) => (pdf: Uint8Array) => {
  mkdirSync(folder, { recursive: true })
  writeFileSync(join(folder, 'printed.pdf'), pdf)
}
