import { spawn } from 'node:child_process'
import { createInterface } from 'node:readline'

/** Starts a program and keeps every line that it prints. */
export function startProgram(command: string, args: string[], env: Record<string, string> = {}) {
  const child = spawn(command, args, {
    env: { ...process.env, ...env },
    stdio: ['ignore', 'pipe', 'pipe'],
  })
  const lines: string[] = []
  const listeners = new Set<() => void>()
  const tell = () => listeners.forEach((listener) => listener())
  for (const output of [child.stdout, child.stderr]) {
    createInterface(output).on('line', (line) => {
      lines.push(line)
      tell()
    })
  }
  const kill = () => child.kill()
  // Ends the program when the run is aborted.
  process.once('exit', kill)
  const ended = new Promise<void>((resolve) => {
    child.once('exit', () => {
      process.off('exit', kill)
      resolve()
    })
  })

  return {
    lines,
    ended,
    /** Resolves to the first matching line, whether it was printed before or after the call. */
    line: (fits: (line: string) => boolean) =>
      new Promise<string>((resolve, reject) => {
        const look = () => {
          const found = lines.find(fits)
          if (found === undefined) return
          listeners.delete(look)
          resolve(found)
        }
        listeners.add(look)
        void ended.then(() => reject(new Error(`${command} ended:\n${lines.join('\n')}`)))
        look()
      }),
    stop: () => {
      kill()
      return ended
    },
  }
}
