// Plain JavaScript: the start command opens addresses before anything is built.
import { statfsSync } from 'node:fs'

const SHARED_MEMORY_MIN = 1024 ** 3

/** The flags without which a Chromium-based browser would not start on this machine. */
export const machineFlags = (root = isRoot()) => [
  // The browser's sandbox does not work for root, and must stay on for all other users.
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
