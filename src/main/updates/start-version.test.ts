import { mkdir, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { newFolder } from '../testing/stand-ins.ts'
import { openInstalledVersions } from './installed-versions.ts'
import { EXIT_COMPUTER, runNewerVersion } from './start-version.ts'

test.each([
  ['kept when its page has come', "process.send('works', () => process.exit(1))", true],
  ['kept when the computer fails it', `process.exit(${EXIT_COMPUTER})`, true],
  ['kept when somebody kills it', "process.kill(process.pid, 'SIGKILL')", true],
  ['given up when it ends before its page has come', 'process.exit(1)', false],
])('a new version is %s', async (_, program, kept) => {
  onTestFinished(() => void (process.exitCode = undefined))
  const folder = await newFolder()
  const versions = openInstalledVersions(folder)
  const file = join(versions.pathOf('1.1.0'), 'dist/main/main.js')
  await mkdir(dirname(file), { recursive: true })
  await writeFile(file, program)

  expect(await runNewerVersion(versions, folder, '1.0.0')).toBe(kept)
  expect(versions.has('1.1.0')).toBe(kept)
  expect(versions.hasFailed('1.1.0')).toBe(!kept)
})
