import { sep } from 'node:path'
import { type Command, powershell, powershellText, runFirst } from './system-program.ts'

const FILE_TITLE = 'Save file'
const FOLDER_TITLE = 'Choose a folder'

/**
 * Asks in the system's own dialog where to save a file. Resolves to the path, to null if the
 * operator cancelled, or to undefined if the browser's dialog has to be used, which on macOS and
 * Windows is the system's own.
 */
export async function askForFile(suggestedPath: string) {
  if (process.platform !== 'linux') return undefined
  const answer = await runFirst([
    [
      'zenity',
      '--file-selection',
      '--save',
      '--confirm-overwrite',
      `--title=${FILE_TITLE}`,
      `--filename=${suggestedPath}`,
    ],
    ['kdialog', '--title', FILE_TITLE, '--getsavefilename', suggestedPath],
  ])
  return answer === '' ? null : answer
}

/**
 * Asks for a folder. Null when the operator cancelled; undefined when the system has no such
 * dialog.
 */
export async function askForFolder(startIn: string) {
  const answer = await runFirst(folderDialogs(process.platform, startIn))
  return answer === '' ? null : answer
}

function folderDialogs(platform: string, startIn: string): Command[] {
  if (platform === 'darwin') {
    // Passed as an argument, the path needs no quoting in the script.
    const script = `on run {startIn}
      return POSIX path of (choose folder with prompt "${FOLDER_TITLE}" default location POSIX file startIn)
    end run`
    return [['osascript', '-e', script, startIn]]
  }
  if (platform === 'win32') {
    // Without an owner in front, the dialog would open behind the window.
    const script = `Add-Type -AssemblyName System.Windows.Forms
      $dialog = New-Object System.Windows.Forms.FolderBrowserDialog
      $dialog.Description = '${FOLDER_TITLE}'
      $dialog.SelectedPath = ${powershellText(startIn)}
      $inFront = New-Object System.Windows.Forms.Form -Property @{ TopMost = $true }
      if ($dialog.ShowDialog($inFront) -ne 'OK') { exit 1 }
      [Console]::OutputEncoding = [Text.Encoding]::UTF8
      Write-Output $dialog.SelectedPath`
    return [powershell(script)]
  }
  const options = ['--file-selection', '--directory', `--title=${FOLDER_TITLE}`]
  return [
    ['zenity', ...options, `--filename=${startIn}${sep}`],
    ['kdialog', '--title', FOLDER_TITLE, '--getexistingdirectory', startIn],
  ]
}
