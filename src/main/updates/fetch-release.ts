import { execFile } from 'node:child_process'
import { createHash } from 'node:crypto'
import { createWriteStream } from 'node:fs'
import { mkdir, rename, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { setTimeout as wait } from 'node:timers/promises'
import { promisify } from 'node:util'
import { createIdleTimeout } from '../server/idle-timeout.ts'
import { serverFetch } from '../server/server-fetch.ts'
import type { InstalledVersions } from './installed-versions.ts'
import type { Release } from './release.ts'

const RELEASE_DAMAGED = 'The update arrived damaged and was thrown away.'
const BROKE_OFF = 'The connection to the update server broke off.'
const NO_SPACE = 'There is not enough free space on this computer for the update.'

/** How long the update server may send nothing. */
const IDLE_TIMEOUT_MS = 60_000

const ARCHIVE = 'release.tar.gz'
const CONTENT = 'content'
const MOVE = { tries: 20, restMs: 500 }

/** Adds a complete and verified release to the installed versions, or leaves nothing behind. */
export async function fetchRelease(release: Release, address: URL, versions: InstalledVersions) {
  // Only folders that are named after a version are ever started, so this one is safe for drafts.
  const draft = join(versions.folder, 'incoming')
  const content = join(draft, CONTENT)
  try {
    await rm(draft, { recursive: true, force: true })
    await mkdir(content, { recursive: true })
    await pipeline(checked(release, openFile(address)), createWriteStream(join(draft, ARCHIVE)))
    // Runs in the folder, because some versions of tar read "C:" at the start of a path as the name
    // of another computer.
    const unpack = ['-xzf', ARCHIVE, '-C', CONTENT, '--strip-components=1']
    await promisify(execFile)('tar', unpack, { cwd: draft })
    await moveFolder(content, versions.pathOf(release.version))
  } catch (error) {
    // The message of tar is only a part of the error's text.
    throw /ENOSPC|no space left/i.test(String(error)) ? new Error(NO_SPACE) : error
  } finally {
    await rm(draft, { recursive: true, force: true, maxRetries: MOVE.tries })
  }
}

/** Retries on Windows, which cannot move a folder while a virus scanner reads the files in it. */
async function moveFolder(from: string, to: string, tries = MOVE.tries): Promise<void> {
  try {
    await rename(from, to)
  } catch (error) {
    if (tries === 1 || process.platform !== 'win32') throw error
    await wait(MOVE.restMs)
    await moveFolder(from, to, tries - 1)
  }
}

/** Throws at the end of a file that differs from the signed one, so that it is never unpacked. */
async function* checked({ size, sha256 }: Release, body: AsyncIterable<Uint8Array>) {
  const hash = createHash('sha256')
  let arrived = 0
  for await (const piece of body) {
    arrived += piece.length
    if (arrived > size) throw new Error(RELEASE_DAMAGED)
    hash.update(piece)
    yield piece
  }
  if (hash.digest('hex') !== sha256) throw new Error(RELEASE_DAMAGED)
}

/** Streams a file from the update server. */
export async function* openFile(address: URL) {
  const clock = createIdleTimeout()
  const brokeOff = () => {
    throw new Error(BROKE_OFF)
  }
  clock.arm(IDLE_TIMEOUT_MS)
  const answer = await serverFetch(address, { signal: clock.signal }).catch(brokeOff)
  clock.stop()
  if (!answer.ok || !answer.body) {
    throw new Error(`The update server refused the request (HTTP ${answer.status}).`)
  }
  try {
    yield* clock.watch(answer.body, IDLE_TIMEOUT_MS)
  } catch {
    brokeOff()
  }
}
