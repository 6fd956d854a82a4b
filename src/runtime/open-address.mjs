import { spawn } from 'node:child_process'

/** Opens a web address in the system's browser. Settles when the system took it. */
export function openAddress(url) {
  const [program, ...args] = openerFor(process.platform, url)
  return new Promise((resolve, reject) => {
    const opener = spawn(program, args, { stdio: 'ignore', detached: true })
    opener.on('error', () => reject(new Error('The system browser could not be started.')))
    opener.on('spawn', () => {
      opener.unref()
      resolve()
    })
  })
}

function openerFor(platform, url) {
  if (platform === 'darwin') return ['open', url]
  if (platform === 'win32') return ['rundll32', 'url.dll,FileProtocolHandler', url]
  return ['xdg-open', url]
}
