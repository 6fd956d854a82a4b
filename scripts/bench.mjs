import { buildWhenOld } from './build.mjs'
import { run, stop } from './project.mjs'
import { setUp } from './setup.mjs'

const PARTS = { start: 'Start', files: 'Files', board: 'Board' }

setUp()
if (!buildWhenOld()) stop('The application could not be built.')

// Parts can be named, to measure only those.
const wanted = process.argv.length > 2 ? process.argv.slice(2) : Object.keys(PARTS)
for (const part of wanted) {
  console.log(`\n=== ${PARTS[part]} ===`)
  if (!run('node', [`scripts/bench/${part}.mjs`])) process.exitCode = 1
}
