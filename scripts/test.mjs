import { existsSync, readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { buildWhenOld } from './build.mjs'
import { projectFolder, run } from './project.mjs'
import { setUpTests } from './setup.mjs'

/** Where a test run leaves its counts. */
const RESULTS = join(projectFolder, 'node_modules/.cache/test-results.json')

const readUnit = ({ numPassedTests, numFailedTests }) => [numPassedTests, numFailedTests]
const readWalks = ({ stats }) => [stats.expected + stats.flaky, stats.unexpected]

const CHECKS = [
  { name: 'Types', command: ['tsc', '-b'] },
  { name: 'Lint', command: ['oxlint', '--type-aware', '--deny-warnings'] },
  { name: 'Format', command: ['oxfmt', '--check'] },
  { name: 'Dead code', command: ['knip'] },
  {
    name: 'Unit and page tests',
    command: ['vitest', 'run', '--reporter=default', '--reporter=json', `--outputFile=${RESULTS}`],
    read: readUnit,
  },
  { name: 'Build', command: null },
  { name: 'Walks', command: ['playwright', 'test', '--reporter=list,json'], read: readWalks },
]

setUpTests()
let [passed, failed] = [0, 0]
for (const { name, command, read } of CHECKS) {
  console.log(`\n=== ${name} ===`)
  rmSync(RESULTS, { force: true })
  const well = command
    ? run('npx', command, { PLAYWRIGHT_JSON_OUTPUT_FILE: RESULTS })
    : buildWhenOld()
  const [good, bad] = countTests(well, read)
  passed += good
  failed += bad
  if (!well) break
}
console.log(`\n${passed} passed, ${failed} failed`)
process.exit(failed > 0 ? 1 : 0)

function countTests(well, read) {
  // A check without tests of its own counts as one.
  if (!read || !existsSync(RESULTS)) return well ? [1, 0] : [0, 1]
  const [good, bad] = read(JSON.parse(readFileSync(RESULTS, 'utf8')))
  // A run may also fail outside its tests.
  return [good, well ? 0 : Math.max(bad, 1)]
}
