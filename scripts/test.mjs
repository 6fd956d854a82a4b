import { existsSync, readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { buildWhenOld } from './build.mjs'
import { projectFolder, run } from './project.mjs'
import { setUpTests } from './setup.mjs'
import { readTestReport, readWalkReport } from './test-reports.mjs'

/** The file in which a test run saves its counts. */
const RESULTS = join(projectFolder, 'node_modules/.cache/test-results.json')

const CHECKS = [
  { name: 'Types', command: ['tsc', '-b'] },
  { name: 'Lint', command: ['oxlint', '--type-aware', '--deny-warnings'] },
  { name: 'Format', command: ['oxfmt', '--check'] },
  { name: 'Dead code', command: ['knip'] },
  {
    name: 'Unit and page tests',
    command: ['vitest', 'run', '--reporter=default', '--reporter=json', `--outputFile=${RESULTS}`],
    read: readTestReport,
  },
  { name: 'Build', command: null },
  { name: 'Walks', command: ['playwright', 'test', '--reporter=list,json'], read: readWalkReport },
]

/**
 * Dates follow the language of the computer, and the tests expect English ones. Node.js reads the
 * first variable, the browser the second.
 */
const IN_ENGLISH = { LC_ALL: 'C.UTF-8', LANGUAGE: 'en' }

setUpTests()
let passed = 0
const failed = []
const unsteady = []
for (const { name, command, read } of CHECKS) {
  console.log(`\n=== ${name} ===`)
  rmSync(RESULTS, { force: true })
  const well = command
    ? run('npx', command, { PLAYWRIGHT_JSON_OUTPUT_FILE: RESULTS, ...IN_ENGLISH })
    : buildWhenOld()
  const tests = readTests(read)
  // A check without tests counts as one test. A run can also fail outside its tests.
  passed += tests?.passed ?? (well ? 1 : 0)
  failed.push(...(tests?.failed.length || well ? (tests?.failed ?? []) : [name]))
  unsteady.push(...(tests?.unsteady ?? []))
  if (!well) break
}
list('Passed only on the second try', unsteady)
list('Failed', failed)
if (failed.length) {
  console.log('The traces of failed walks are in node_modules/.cache/walks.')
}
console.log(`\n${passed} passed, ${failed.length} failed`)
process.exit(failed.length > 0 ? 1 : 0)

function readTests(read) {
  return read && existsSync(RESULTS) ? read(JSON.parse(readFileSync(RESULTS, 'utf8'))) : null
}

function list(title, names) {
  if (names.length) console.log(`\n${title}:\n${names.map((name) => `  ${name}`).join('\n')}`)
}
