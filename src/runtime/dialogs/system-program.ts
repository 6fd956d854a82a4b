import { execFile, spawnSync } from 'node:child_process'

export type Command = [program: string, ...args: string[]]

/**
 * Gives dialogs the window's dark theme, whichever program draws them. Sets `LC_ALL` if the
 * computer's language is not installed or not set, as after a start over SSH: otherwise the window
 * would stay empty if the path of its folder contains a letter like "é".
 */
export const dialogEnvironment = () => ({
  ...process.env,
  ...(hasUnicodeLocale() ? {} : { LC_ALL: 'C.UTF-8' }),
  GTK_THEME: 'Adwaita:dark',
})

function hasUnicodeLocale() {
  if (process.platform !== 'linux') return true
  const { error, stdout, stderr } = spawnSync('locale', ['charmap'], { encoding: 'utf8' })
  // `locale` prints an error when any configured language is missing, even if it is only used for
  // dates. Systems without this program support Unicode in every language.
  return Boolean(error) || (stdout.trim() === 'UTF-8' && !stderr)
}

/**
 * Runs the first of the programs that this computer has, and resolves to its output. Null when the
 * program failed, as a cancelled dialog does; undefined when the computer has none of them.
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
    // Closes the dialog when the window closes, instead of leaving it on the screen.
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

/** Quotes a text for use in a PowerShell script. */
export const powershellText = (text: string) => `'${text.replaceAll("'", "''")}'`
