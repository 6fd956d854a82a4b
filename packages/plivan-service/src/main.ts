import { join } from 'node:path'
import { parseArgs } from 'node:util'
import { hiddenBrowsers } from './films/hidden-browser.ts'
import { createService } from './service.ts'
import { isDiskFull } from './store/journal.ts'

const { values } = parseArgs({
  options: {
    data: { type: 'string' },
    port: { type: 'string', default: '0' },
    /** Makes codes and tokens reproducible. */
    seed: { type: 'string' },
    /** Disables the drawing of films, for measurements and tests of other features. */
    'no-films': { type: 'boolean', default: false },
  },
})
if (!values.data) throw new Error('Say where the data goes: --data <folder>')

const { data, port, seed } = values
const service = await createService({
  dataDir: data,
  port: Number(port),
  ...(seed && { seed }),
  print: (line) => console.log(line),
  ...(!values['no-films'] && { openHidden: hiddenBrowsers(join(data, 'browser')) }),
}).catch((error: unknown) => {
  if (!isDiskFull(error)) throw error
  console.error(`The demo service cannot keep its data in ${data}: the disk is full.`)
  process.exit(1)
})
// Programs that start the service read its address from this line.
console.log(JSON.stringify({ url: service.url }))

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  // A second signal ends the process immediately, in case stopping the service hangs.
  process.once(signal, () => void service.stop().finally(() => process.exit()))
}
