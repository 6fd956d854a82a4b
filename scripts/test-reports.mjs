/**
 * Reads a Vitest report: the names of the tests that failed, and of those that passed only on a
 * second try.
 */
export function readTestReport({ numPassedTests, testResults }) {
  const namesOf = (wanted) =>
    testResults.flatMap(({ name, assertionResults }) =>
      assertionResults.filter(wanted).map(({ fullName }) => `${name}: ${fullName}`),
    )
  // A file that fails to load has no failed tests.
  const unread = testResults.filter(
    ({ status, assertionResults }) =>
      status === 'failed' && !assertionResults.some((test) => test.status === 'failed'),
  )
  return {
    passed: numPassedTests,
    failed: [...unread.map(({ name }) => name), ...namesOf(({ status }) => status === 'failed')],
    unsteady: namesOf(
      ({ status, failureMessages }) => status === 'passed' && failureMessages.length > 0,
    ),
  }
}

/** Reads Playwright's report on the walks in the same way. */
export function readWalkReport({ stats, suites, errors }) {
  const walks = suites.flatMap(walksIn)
  const namesOf = (status) => walks.filter((walk) => walk.status === status).map(({ name }) => name)
  return {
    passed: stats.expected + stats.flaky,
    failed: [...errors.map(({ message }) => message), ...namesOf('unexpected')],
    unsteady: namesOf('flaky'),
  }
}

const walksIn = ({ file, specs, suites = [] }) => [
  ...specs.flatMap(({ title, tests }) =>
    tests.map(({ status }) => ({ name: `${file}: ${title}`, status })),
  ),
  ...suites.flatMap(walksIn),
]
