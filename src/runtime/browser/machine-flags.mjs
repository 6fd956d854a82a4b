// Plain JavaScript: the start command opens addresses before anything is built.
import { statfsSync } from 'node:fs'

const SHARED_MEMORY_MIN = 1024 ** 3

/** What a browser of the Chromium family needs in order to start on this machine at all. */
export const machineFlags = (root = isRoot()) => [
  // The browser's own sandbox does not start for root, and must stay on for everybody else.
  ...(root ? ['--no-sandbox'] : []),
  ...(hasLittleSharedMemory() ? ['--disable-dev-shm-usage'] : []),
]

export const isRoot = () => process.getuid?.() === 0

/** True in most containers, where pages crash unless they share memory in another way. */
function hasLittleSharedMemory() {
  try {
    const { bavail, bsize } = statfsSync('/dev/shm')
    return bavail * bsize < SHARED_MEMORY_MIN
  } catch {
    // Only Linux has this folder.
    return false
  }
}
