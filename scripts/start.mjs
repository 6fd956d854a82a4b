import { openAddress } from '../src/runtime/browser/open-address.mjs'
import { buildWhenOld } from './build.mjs'
import { startDemoService } from './demo-service.mjs'
import { stop } from './project.mjs'
import { setUp } from './setup.mjs'

setUp()
if (!buildWhenOld()) {
  stop(
    'The application could not be built. If you have not changed anything, delete node_modules and try again.',
  )
}

const { env } = process
// Without the address of a real server, the demo service is used.
if (!env.PLIVAN_SERVER_URL) {
  const service = await startDemoService({
    // Shows the sign-in code, which a real server would send by email.
    onFirstMail() {
      if (env.PLIVAN_SAVE_DIR) return
      openAddress(env.PLIVAN_MAIL_PAGE).catch(({ message }) => console.error(message))
    },
  })
  env.PLIVAN_SERVER_URL = service.url
  env.PLIVAN_MAIL_PAGE = `${service.url}/mail`
  env.PLIVAN_ZORVEL_API_ORIGIN = service.url
  // The window opens immediately; its page loads once the service listens.
  env.PLIVAN_SERVER_STARTS = '1'
  console.log(`Demo service: ${service.url}\nIts emails: ${env.PLIVAN_MAIL_PAGE}`)

  process.on('exit', () => service.end())
  // A signal alone would end this process without the `exit` event, and leave the service running.
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => process.exit())
}

await import('../dist/main/main.js')
