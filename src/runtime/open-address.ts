import { spawn } from 'node:child_process'

/** Opens a web address in the system's browser. Settles when the system took it. */
export function openAddress(url: string) {
  const [program, ...args] = openerFor(process.platform, url)
  return new Promise<void>((resolve, reject) => {
    const opener = spawn(program, args, { stdio: 'ignore', detached: true })
    opener.on('error', () => reject(new Error('The system browser could not be started.')))
    opener.on('spawn', () => {
      opener.unref()
      resolve()
    })
  })
}

function openerFor(platform: string, url: string): [string, ...string[]] {
  if (platform === 'darwin') return ['open', url]
  if (platform === 'win32') return ['rundll32', 'url.dll,FileProtocolHandler', url]
  return ['xdg-open', url]
}
