import { execFile } from 'node:child_process'

export type Command = [program: string, ...args: string[]]

/** Dialogs as dark as the window, whichever program draws them. */
export const dialogEnvironment = () => ({ ...process.env, GTK_THEME: 'Adwaita:dark' })

/**
 * Runs the first program that this computer has, and gives what it said. Null when it failed, as
 * dialogs do that were cancelled. Undefined when the computer has none of them.
 */
export async function runFirst(commands: Command[]): Promise<string | null | undefined> {
  for (const [program, ...args] of commands) {
    const answer = await run(program, args)
    if (answer !== undefined) return answer
  }
  return undefined
}

function run(program: string, args: string[]) {
  return new Promise<string | null | undefined>((resolve) => {
    // A dialog would stay on the screen when the window closes.
    const close = () => running.kill()
    process.once('exit', close)
    const options = { encoding: 'utf8', env: dialogEnvironment() } as const
    const running = execFile(program, args, options, (error, said) => {
      process.off('exit', close)
      if (error) resolve(error.code === 'ENOENT' ? undefined : null)
      else resolve(said.trimEnd())
    })
  })
}

export const powershell = (script: string): Command => [
  'powershell',
  '-NoProfile',
  '-STA',
  '-Command',
  script,
]

/** A text as a script may hold it. */
export const powershellText = (text: string) => `'${text.replaceAll("'", "''")}'`
