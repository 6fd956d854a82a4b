import { execFile } from 'node:child_process'
import { sep } from 'node:path'

const TITLE = 'Choose a folder'

/** Asks for a folder with the system's own dialog. Undefined when the system has none to offer. */
export async function askForFolder(startIn: string): Promise<string | null | undefined> {
  for (const [program, ...args] of folderDialogs(process.platform, startIn)) {
    const answer = await run(program, args)
    if (answer !== undefined) return answer
  }
  return undefined
}

function folderDialogs(platform: string, startIn: string): [string, ...string[]][] {
  if (platform === 'darwin') {
    // Handed in as an argument, a path needs no quoting inside the script.
    const script = `on run {startIn}
      return POSIX path of (choose folder with prompt "${TITLE}" default location POSIX file startIn)
    end run`
    return [['osascript', '-e', script, startIn]]
  }
  if (platform === 'win32') {
    const script = `Add-Type -AssemblyName System.Windows.Forms
      $dialog = New-Object System.Windows.Forms.FolderBrowserDialog
      $dialog.Description = '${TITLE}'
      $dialog.SelectedPath = '${startIn.replaceAll("'", "''")}'
      if ($dialog.ShowDialog() -ne 'OK') { exit 1 }
      [Console]::OutputEncoding = [Text.Encoding]::UTF8
      Write-Output $dialog.SelectedPath`
    return [['powershell', '-NoProfile', '-STA', '-Command', script]]
  }
  return [
    [
      'zenity',
      '--file-selection',
      '--directory',
      `--title=${TITLE}`,
      `--filename=${startIn}${sep}`,
    ],
    ['kdialog', '--title', TITLE, '--getexistingdirectory', startIn],
  ]
}

/** The chosen path, null when cancelled, undefined when the program is missing. */
function run(program: string, args: string[]) {
  return new Promise<string | null | undefined>((resolve) => {
    // It would stay on the screen when the window closes.
    const close = () => dialog.kill()
    process.once('exit', close)
    const dialog = execFile(program, args, { encoding: 'utf8' }, (error, said) => {
      process.off('exit', close)
      if (error) resolve(error.code === 'ENOENT' ? undefined : null)
      else resolve(said.trimEnd() || null)
    })
  })
}
