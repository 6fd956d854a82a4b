/** The names of the failed unit and page tests in a report of Vitest. */
export const failedTests = ({ testResults }) =>
  testResults.flatMap(({ name, status, assertionResults }) => {
    const failed = assertionResults.filter((test) => test.status === 'failed')
    // A file that does not load fails without a test.
    if (!failed.length) return status === 'failed' ? [name] : []
    return failed.map(({ fullName }) => `${name}: ${fullName}`)
  })

/** The names of the failed walks in a report of Playwright. */
export const failedWalks = ({ suites, errors }) => [
  ...errors.map(({ message }) => message),
  ...suites.flatMap(failedIn),
]

const failedIn = ({ file, specs, suites = [] }) => [
  ...specs.filter(({ ok }) => !ok).map(({ title }) => `${file}: ${title}`),
  ...suites.flatMap(failedIn),
]
