import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { beforeEach, expect, test } from 'vitest'
import { openAddress } from './open-address.mjs'

const PAGE = 'https://shop.example/a?b=c'

let folder = ''
beforeEach(async () => {
  const machine = await mkdtemp(join(tmpdir(), 'zorvel-opener-'))
  folder = join(machine, 'Chromium.app')
  await mkdir(folder)
  return () => rm(machine, { recursive: true })
})

/** Installs a program that records what it was started with, and exits with the given code. */
const install = (program: string, exitCode: number) =>
  writeFile(
    join(folder, program),
    `#!/bin/sh\necho ${program} "$@" >> '${folder}/started'\nexit ${exitCode}\n`,
    { mode: 0o755 },
  )

/** Opens the page, and returns which programs were started and whether one succeeded. */
async function open(machine: { root: boolean; platform?: string }) {
  const env = { PATH: `${folder}:/usr/bin:/bin`, CHROMIUM: join(folder, 'chromium') }
  const opened = await openAddress(PAGE, { env, ...machine }).then(
    () => true,
    () => false,
  )
  const lines = (await readFile(join(folder, 'started'), 'utf8')).trim().split('\n')
  return { opened, started: lines.map((line) => line.replace(' --disable-dev-shm-usage', '')) }
}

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
  expect(await open({ root })).toEqual({ opened, started })
})

test.runIf(process.platform === 'linux').each([
  ['Safari.app', false],
  ['Chromium.app', true],
  ['', true],
])('macOS asks a new process of the default browser "%s": %s', async (app, isNew) => {
  await writeFile(join(folder, 'osascript'), `#!/bin/sh\necho '${app}'\n`, { mode: 0o755 })
  await install('open', 0)
  expect(await open({ root: false, platform: 'darwin' })).toEqual({
    opened: true,
    started: [isNew ? `open -n -a ${folder} --args ${PAGE}` : `open ${PAGE}`],
  })
})
