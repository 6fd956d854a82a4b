import { type Command, powershell, powershellText, runFirst } from './system-program.ts'

/**
 * Shows the operator a message while there is no window for it. Settles when they have read it, or
 * when this computer cannot show it.
 */
export async function showSystemMessage(title: string, text: string) {
  await runFirst(messageBoxes(process.platform, title, text))
}

function messageBoxes(platform: string, title: string, text: string): Command[] {
  if (platform === 'darwin') {
    const script = `on run {heading, body}
      display alert heading message body as critical
    end run`
    return [['osascript', '-e', script, title, text]]
  }
  if (platform === 'win32') {
    const box = [text, title, 'OK', 'Error'].map(powershellText).join(', ')
    const script = `Add-Type -AssemblyName System.Windows.Forms
      [System.Windows.Forms.MessageBox]::Show(${box})`
    return [powershell(script)]
  }
  return [
    ['zenity', '--error', '--no-markup', '--width=420', `--title=${title}`, `--text=${text}`],
    ['kdialog', '--title', title, '--error', text],
    ['xmessage', '-center', '-title', title, text],
    ['notify-send', title, text],
  ]
}
