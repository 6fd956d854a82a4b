import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'

/**
 * Only an automated run lets other programs drive its window. Where the application must not know
 * that it is automated, the walk gives it a browser that can be driven all the same.
 */
export async function makeDrivenBrowser(folder: string, flags = '') {
  const path = join(folder, 'browser')
  const browser = process.env.CHROMIUM ?? 'chromium'
  const script = `#!/bin/sh\nexec '${browser}' "$@" --remote-debugging-port=0 ${flags}\n`
  await writeFile(path, script, { mode: 0o755 })
  return path
}
