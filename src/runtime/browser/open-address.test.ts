import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { beforeEach, expect, test } from 'vitest'
import { openAddress } from './open-address.mjs'

const PAGE = 'https://shop.example/a?b=c'

let folder = ''
beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'zorvel-opener-'))
  return () => rm(folder, { recursive: true })
})

/** Puts a program on the machine that notes what it was started with and ends with the code. */
const install = (program: string, exitCode: number) =>
  writeFile(
    join(folder, program),
    `#!/bin/sh\necho ${program} "$@" >> '${folder}/started'\nexit ${exitCode}\n`,
    { mode: 0o755 },
  )

const SYSTEM = `xdg-open ${PAGE}`
const OWN = `chromium ${PAGE}`
const OWN_AS_ROOT = `chromium --no-sandbox ${PAGE}`

test.runIf(process.platform === 'linux').each([
  ['the system opens the page', { root: false, system: 0, own: 0 }, [SYSTEM], true],
  ['the window’s browser steps in', { root: false, system: 4, own: 0 }, [SYSTEM, OWN], true],
  ['root gets a browser that takes root', { root: true, system: 0, own: 0 }, [OWN_AS_ROOT], true],
  ['no browser opens', { root: true, system: 4, own: 1 }, [OWN_AS_ROOT, SYSTEM], false],
])('%s', async (_, { root, system, own }, started, opened) => {
  await install('xdg-open', system)
  await install('chromium', own)
  const env = { PATH: `${folder}:/usr/bin:/bin`, CHROMIUM: join(folder, 'chromium') }
  const opening = openAddress(PAGE, { env, root }).then(
    () => true,
    () => false,
  )
  expect(await opening).toBe(opened)
  const lines = (await readFile(join(folder, 'started'), 'utf8')).trim().split('\n')
  expect(lines.map((line) => line.replace(' --disable-dev-shm-usage', ''))).toEqual(started)
})
