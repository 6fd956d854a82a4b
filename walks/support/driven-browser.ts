import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'

/**
 * Creates a browser command that always opens a debugging port, for walks in which the application
 * must not know that it is automated.
 */
export async function makeDrivenBrowser(folder: string, flags = '') {
  const path = join(folder, 'browser')
  const browser = process.env.CHROMIUM ?? 'chromium'
  const script = `#!/bin/sh\nexec '${browser}' "$@" --remote-debugging-port=0 ${flags}\n`
  await writeFile(path, script, { mode: 0o755 })
  return path
}
