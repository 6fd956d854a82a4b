import { execFile, spawnSync } from 'node:child_process'

export type Command = [program: string, ...args: string[]]

/**
 * Dialogs as dark as the window, whichever program draws them. Where the computer lacks a language
 * that it is set to, or is set to none, as after a start over SSH, the window would stay empty if the
 * path of its folder has a letter like "é".
 */
export const dialogEnvironment = () => ({
  ...process.env,
  ...(knowsAllLetters() ? {} : { LC_ALL: 'C.UTF-8' }),
  GTK_THEME: 'Adwaita:dark',
})

function knowsAllLetters() {
  if (process.platform !== 'linux') return true
  const { error, stdout, stderr } = spawnSync('locale', ['charmap'], { encoding: 'utf8' })
  // It complains when one language of several is missing, as only that of dates. The systems without
  // this program know all letters in every language.
  return Boolean(error) || (stdout.trim() === 'UTF-8' && !stderr)
}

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
