import { spawn } from 'node:child_process'
import { once } from 'node:events'

const { env, platform } = process

/** Whether there is a screen to show a window on. */
export const hasScreen = () => platform !== 'linux' || Boolean(env.DISPLAY || env.WAYLAND_DISPLAY)

/**
 * Makes sure that windows have a screen to open on, because people wait for a visible window, which
 * takes longer than a hidden one. Resolves to false when there is no screen and none can be
 * started.
 */
export async function openScreen() {
  if (hasScreen()) return true
  const options = ['-displayfd', '1', '-noreset', '-screen', '0', '1600x1000x24']
  const screen = spawn('Xvfb', options, { stdio: ['ignore', 'pipe', 'ignore'] })
  const number = await Promise.race([
    once(screen.stdout, 'data').then(([said]) => said.toString().trim()),
    once(screen, 'error').then(() => null),
  ])
  if (number === null) return false
  env.DISPLAY = `:${number}`
  process.on('exit', () => screen.kill())
  screen.unref()
  screen.stdout.unref()
  return true
}
