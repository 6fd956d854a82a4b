import { generateKeyPairSync, sign } from 'node:crypto'
import { expect, test } from 'vitest'
import { readRelease } from './release.ts'
import { isNewer } from './version.ts'

const maker = newKey()
const release = {
  version: '1.2.0',
  platform: 'linux-x64',
  file: 'application.tar.gz',
  size: 9,
  sha256: 'ab',
}

function newKey() {
  const { privateKey, publicKey } = generateKeyPairSync('ed25519')
  return { privateKey, publicKey: publicKey.export({ type: 'spki', format: 'pem' }).toString() }
}

function feedOf(content: object, { privateKey } = maker) {
  const text = JSON.stringify(content)
  return { release: text, signature: sign(null, Buffer.from(text), privateKey).toString('base64') }
}

const read = (feed: unknown) => readRelease(JSON.stringify(feed), maker.publicKey, 'linux-x64')

test('a signed release is read', () => {
  expect(read(feedOf(release))).toEqual(release)
})

test.each([
  ['signed by somebody else', feedOf(release, newKey())],
  [
    'changed after it was signed',
    { ...feedOf(release), release: JSON.stringify({ ...release, size: 8 }) },
  ],
  ['of another system', feedOf({ ...release, platform: 'win32-x64' })],
  ['with a version that leads out of its folder', feedOf({ ...release, version: '../1.2.0' })],
  ['that is a page of somebody’s router', '<html>'],
])('a release %s is refused', (_, feed) => {
  expect(() => read(feed)).toThrow(/^The /)
})

test.each([
  ['1.10.0', '1.9.9', true],
  ['2.0.0', '2.0.0', false],
  ['1.9.9', '1.10.0', false],
])('%s is newer than %s: %o', (version, than, newer) => {
  expect(isNewer(version, than)).toBe(newer)
})
