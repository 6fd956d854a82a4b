import { createHash, createPrivateKey, generateKeyPairSync, sign } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { basename, dirname } from 'node:path'

/**
 * Reads the key that signs releases, or creates it. The file must not get lost: installed
 * applications accept updates only from the key that they were packaged with.
 */
export function openSigningKey(path) {
  if (!existsSync(path)) {
    console.log(`Creating the key that signs releases. Do not lose it: ${path}`)
    const { privateKey } = generateKeyPairSync('ed25519')
    mkdirSync(dirname(path), { recursive: true })
    writeFileSync(path, privateKey.export({ type: 'pkcs8', format: 'pem' }), { mode: 0o600 })
  }
  return createPrivateKey(readFileSync(path))
}

/**
 * The description of a release that installed applications read. The signature covers the exact
 * text of `release`.
 */
export function signedRelease(archive, { version, platform }, key) {
  const bytes = readFileSync(archive)
  const release = JSON.stringify({
    version,
    platform,
    file: basename(archive),
    size: bytes.length,
    sha256: createHash('sha256').update(bytes).digest('hex'),
  })
  return { release, signature: sign(null, Buffer.from(release), key).toString('base64') }
}
