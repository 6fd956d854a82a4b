import { existsSync, readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { buildWhenOld } from './build.mjs'
import { failedTests, failedWalks } from './failed-tests.mjs'
import { projectFolder, run } from './project.mjs'
import { setUpTests } from './setup.mjs'

/** Where a test run leaves its counts. */
const RESULTS = join(projectFolder, 'node_modules/.cache/test-results.json')

const readUnit = (report) => ({ passed: report.numPassedTests, names: failedTests(report) })
const readWalks = (report) => ({
  passed: report.stats.expected + report.stats.flaky,
  names: failedWalks(report),
})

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
let passed = 0
const failed = []
for (const { name, command, read } of CHECKS) {
  console.log(`\n=== ${name} ===`)
  rmSync(RESULTS, { force: true })
  const well = command
    ? run('npx', command, { PLAYWRIGHT_JSON_OUTPUT_FILE: RESULTS })
    : buildWhenOld()
  const tests = readTests(read)
  // A check without tests of its own counts as one, and a run may also fail outside its tests.
  passed += tests?.passed ?? (well ? 1 : 0)
  failed.push(...(tests?.names.length || well ? (tests?.names ?? []) : [name]))
  if (!well) break
}
if (failed.length) {
  console.log(`\nFailed:\n${failed.map((name) => `  ${name}`).join('\n')}`)
  console.log('node_modules/.cache/walks keeps a trace of each failed walk.')
}
console.log(`\n${passed} passed, ${failed.length} failed`)
process.exit(failed.length > 0 ? 1 : 0)

function readTests(read) {
  return read && existsSync(RESULTS) ? read(JSON.parse(readFileSync(RESULTS, 'utf8'))) : null
}
