import { mkdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import {
  DEV_SERVER_URL,
  ENV,
  PACKAGED_SERVER_URL_PLACEHOLDER,
  PRODUCTION_ZORVEL_API_ORIGIN,
  readBundledConfig,
  resolveDesktopConfig,
} from './config.ts'
import { memoryLog, newFolder } from './testing/stand-ins.ts'

const bundled = { serverUrl: 'https://file.example' }

test.each([
  [false, 'https://shop.example/base//?a=1#b', 'https://shop.example/base', '', 0],
  [false, undefined, DEV_SERVER_URL, '', 0],
  [false, 'ftp://shop.example', DEV_SERVER_URL, 'Ignoring an invalid server URL', 1],
  [true, 'shop.example', PACKAGED_SERVER_URL_PLACEHOLDER, 'Ignoring an invalid server URL', 2],
  [true, undefined, 'https://file.example', '', 0],
  // A variable that is set hides the file, even when it is empty.
  [true, '', PACKAGED_SERVER_URL_PLACEHOLDER, 'No server URL was configured', 1],
  [true, 'http://localhost:4310', 'http://localhost:4310', '', 0],
])('packaged %s, server "%s" becomes %s', (packaged, value, serverUrl, warning, warnings) => {
  const { log, lines } = memoryLog()
  const env = { [ENV.serverUrl]: value }
  const config = resolveDesktopConfig({ env, packaged, version: '1', bundled, log })
  expect(config.serverUrl).toBe(serverUrl)
  expect(lines[0] ?? '').toContain(warning)
  expect(lines).toHaveLength(warnings)
})

test.each([
  'http://localhost:1',
  'http://a.localhost',
  'http://shop.local',
  'http://127.0.0.1:80',
  'http://[::1]:5',
  'http://0.0.0.0',
])('a packaged build does not sign in at %s', (origin) => {
  const env = { [ENV.zorvelApiOrigin]: `${origin}/path` }
  const resolve = (packaged: boolean) =>
    resolveDesktopConfig({ env, packaged, version: '1', bundled, log: memoryLog().log })
  expect(resolve(true)).toMatchObject({
    zorvelApiOrigin: PRODUCTION_ZORVEL_API_ORIGIN,
    ignoredLocalOrigin: new URL(origin).origin,
  })
  expect(resolve(false).zorvelApiOrigin).toBe(new URL(origin).origin)
})

test.each([
  [false, '/tmp/saved', '/tmp/saved'],
  [false, 'saved', null],
  [true, '/tmp/saved', null],
])('packaged %s, save folder "%s" becomes %s', (packaged, folder, e2eSaveDir) => {
  const { log, lines } = memoryLog()
  const env = { [ENV.saveDir]: folder }
  const config = resolveDesktopConfig({ env, packaged, version: '1', bundled, log })
  expect(config.e2eSaveDir).toBe(e2eSaveDir)
  expect(lines).toHaveLength(e2eSaveDir ? 0 : 1)
})

test.each([
  ['{"serverUrl":"https://a.example","zorvelApiOrigin":7}', { serverUrl: 'https://a.example' }, 0],
  ['[1]', null, 0],
  ['null', null, 0],
  ['{', null, 1],
])('the file %s gives %o', async (text, config, warnings) => {
  const { log, lines } = memoryLog()
  const appPath = await newFolder()
  expect(readBundledConfig(appPath, log)).toBeNull()
  await mkdir(join(appPath, 'resources'))
  await writeFile(join(appPath, 'resources/config.json'), text)
  expect(readBundledConfig(appPath, log)).toEqual(config)
  expect(lines).toHaveLength(warnings)
})

test.each([
  [false, ' retargeting, assistant,', ['retargeting', 'assistant']],
  [false, undefined, []],
  [true, 'retargeting', []],
])('packaged %s, the features "%s" open %j', (packaged, names, openFeatures) => {
  const env = { [ENV.openFeatures]: names, [ENV.demoFeatures]: names }
  const config = resolveDesktopConfig({
    env,
    packaged,
    version: '1',
    bundled,
    log: memoryLog().log,
  })
  expect(config).toMatchObject({ openFeatures, demoFeatures: openFeatures })
})
