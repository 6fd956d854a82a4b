// Packs the build into one archive, for new installations and for updates of existing ones.
import { spawnSync } from 'node:child_process'
import { createPublicKey } from 'node:crypto'
import { cpSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { basename, dirname, join, resolve } from 'node:path'
import { parseArgs } from 'node:util'
import { projectFolder, stop } from '../project.mjs'
import { licencesOf } from './licences.mjs'
import { openSigningKey, signedRelease } from './sign-release.mjs'

const NAME = 'zorvel-marketing'
const PLATFORM = `${process.platform}-${process.arch}`
const PROGRAMS = ['main', 'renderer', 'bridge', 'layer']
const at = (path) => join(projectFolder, path)
const { env } = process

const { values } = parseArgs({
  options: {
    /** A version other than the project's, for trying out updates. */
    version: { type: 'string', default: JSON.parse(readFileSync(at('package.json'))).version },
    out: { type: 'string', default: at('dist/release') },
  },
})
const { version } = values
const out = resolve(values.out)
const folder = join(out, NAME)
const archive = join(out, `${NAME}-${version}-${PLATFORM}.tar.gz`)
const feed = join(out, `latest-${PLATFORM}.json`)
const key = openSigningKey(env.PLIVAN_RELEASE_KEY_FILE ?? at('.data/release-key.pem'))

rmSync(folder, { recursive: true, force: true })
copyApplication()
writeSettings()
// Runs in the folder, because some versions of tar read "C:" at the start of a path as the name of
// another computer.
const packing = spawnSync('tar', ['-czf', basename(archive), NAME], { cwd: out, stdio: 'inherit' })
if (packing.status !== 0) stop('The archive could not be made.')
rmSync(folder, { recursive: true })
writeJson(feed, signedRelease(archive, { version, platform: PLATFORM }, key))
console.log(`Created ${archive}\nTo publish it as an update, upload it together with ${feed}`)

function copyApplication() {
  for (const program of PROGRAMS) {
    cpSync(at(`dist/${program}`), join(folder, 'dist', program), { recursive: true })
    rmSync(join(folder, 'dist', program, 'licences.json'))
  }
  writeFileSync(join(folder, 'licences.txt'), licencesOf(PROGRAMS))
  // The one package that cannot be bundled, with its binary for this system.
  cpSync(at('node_modules/@napi-rs'), join(folder, 'node_modules/@napi-rs'), { recursive: true })
  cpSync(at('scripts/package/files'), folder, { recursive: true })
  writeJson(join(folder, 'package.json'), { name: NAME, version, type: 'module' })
}

function writeSettings() {
  writeJson(join(folder, 'resources/config.json'), {
    serverUrl: env.PLIVAN_SERVER_URL ?? '',
    zorvelApiOrigin: env.PLIVAN_ZORVEL_API_ORIGIN ?? '',
  })
  writeJson(join(folder, 'resources/releases.json'), {
    feedUrl: env.PLIVAN_UPDATE_FEED_URL ?? 'https://releases.zorvel.example/marketing',
    publicKey: createPublicKey(key).export({ type: 'spki', format: 'pem' }),
  })
}

function writeJson(path, value) {
  mkdirSync(dirname(path), { recursive: true })
  writeFileSync(path, `${JSON.stringify(value, null, 2)}\n`)
}
