import { lstatSync, mkdtempSync, rmSync, symlinkSync } from 'node:fs'
import { homedir, hostname, tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { browserFolder, prepareBrowserFolder } from './browser-folder.ts'

test.each([
  ['of another name of this computer goes', `not-${hostname()}-12`, false],
  ['that a browser here may still hold stays', `${hostname()}-12`, true],
])('a lock %s', (_, owner, stays) => {
  const folder = mkdtempSync(join(tmpdir(), 'browser-folder-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  const lock = join(folder, 'SingletonLock')
  symlinkSync(owner, lock)
  prepareBrowserFolder(folder)
  expect(lstatSync(lock, { throwIfNoEntry: false }) !== undefined).toBe(stays)
})

test.runIf(process.platform === 'linux').each([
  ['/usr/bin/google-chrome', ''],
  ['/snap/bin/chromium', `${homedir()}/snap/chromium/common`],
])('%s keeps its data where it may write', (program, place) => {
  expect(browserFolder('/home/ida/.config/app', program)).toBe(
    `${place}/home/ida/.config/app/window`,
  )
})
