import { KEY_STORE_TOOLS } from './bench/key-store.mjs'
import { hasScreen } from './bench/screen.mjs'
import { buildWhenOld } from './build.mjs'
import { run, stop } from './project.mjs'
import { setUp } from './setup.mjs'

const SCREEN = hasScreen() ? {} : { Xvfb: 'xvfb' }
/** The parts that can be measured. `tools` maps each program that a part needs to its package. */
const PARTS = {
  start: { name: 'Start', tools: SCREEN },
  morning: { name: 'Start with a kept session', tools: { ...SCREEN, ...KEY_STORE_TOOLS } },
  files: { name: 'Files', tools: { ffmpeg: 'ffmpeg' } },
  board: { name: 'Board', tools: {} },
  lists: { name: 'Long lists', tools: {} },
  library: { name: 'Library', tools: {} },
  editor: { name: 'Editor', tools: {} },
  films: { name: 'Films with text', tools: {} },
}

// Arguments select the parts to measure.
const wanted = process.argv.length > 2 ? process.argv.slice(2) : Object.keys(PARTS)
if (!wanted.every((part) => part in PARTS)) {
  stop(`These parts can be measured: ${Object.keys(PARTS).join(', ')}.`)
}

setUp(Object.assign({}, ...wanted.map((part) => PARTS[part].tools)))
if (!buildWhenOld()) stop('The application could not be built.')

const failed = wanted.filter((part) => {
  console.log(`\n=== ${PARTS[part].name} ===`)
  return !run('node', [`scripts/bench/${part}.mjs`])
})
if (failed.length) stop(`\nFailed: ${failed.join(', ')}`)
