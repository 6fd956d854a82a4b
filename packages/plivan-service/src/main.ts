import { parseArgs } from 'node:util'
import { createService } from './service.ts'

const { values } = parseArgs({
  options: {
    data: { type: 'string' },
    port: { type: 'string', default: '0' },
    /** Makes codes and tokens the same in every run. */
    seed: { type: 'string' },
  },
})
if (!values.data) throw new Error('Say where the data goes: --data <folder>')

const { data, port, seed } = values
const { url } = await createService({
  dataDir: data,
  port: Number(port),
  ...(seed && { seed }),
  print: (line) => console.log(line),
})
// Whoever started the service reads its address here.
console.log(JSON.stringify({ url }))
