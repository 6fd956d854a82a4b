/*
 * Shows how the planner reads sentences, for developers who teach it new ones. With --note, the
 * sentences change a finished video.
 *
 * `node scripts/read-sentence.mjs "Two square videos of the mug" "20% off the lamp, a picture"`
 */
import { parseArgs } from 'node:util'
import { runnerImport } from 'vite'

const source = 'packages/plivan-service/src'
const load = async (file) => (await runnerImport(`${source}/${file}`, { logLevel: 'error' })).module
const { aboutOf } = await load('words/about.ts')
const { piecesOf } = await load('words/read-pieces.ts')
const { readWords } = await load('words/read-words.ts')
const { AFTER_ANY_ROUND } = await load('orders/job.ts')

const PRODUCTS = ['Speckle mug', 'Dusk lamp', 'Fluted vase'].map((name) => ({ slug: name, name }))
const { values, positionals } = parseArgs({
  options: { note: { type: 'boolean' } },
  allowPositionals: true,
})
const shown = (value) => JSON.stringify(value)
for (const text of positionals) {
  const asking = { products: PRODUCTS, ...(values.note && { earlier: AFTER_ANY_ROUND }) }
  const about = aboutOf(text, asking)
  console.log(`\n${text}`)
  for (const { from, to, is, ...said } of piecesOf(about)) {
    const words = text.slice(about.senses[from].from, about.senses[to - 1].to)
    console.log(`  ${words.padEnd(28)} ${is.padEnd(8)} ${Object.values(said).map(shown).join(' ')}`)
  }
  console.log(readWords(text, asking))
}
