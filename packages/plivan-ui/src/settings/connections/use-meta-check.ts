import { useEffect, useState } from 'react'
import { errorMessage } from '../../core/errors/api-error.ts'
import { prefersReducedMotion } from '../../lib/reduced-motion.ts'
import { META_COPY } from './meta-copy.ts'
import { checkMeta } from './meta-link-store.ts'

/** Slow enough to follow the rows, even if the response was immediate. */
const ROW_CADENCE_MS = 320

/** Runs the check, then reveals its results row by row. */
export function useMetaCheck() {
  const [running, setRunning] = useState(false)
  const [error, setError] = useState<string>()
  const [{ shown, found }, setRows] = useState({ shown: 0, found: 0 })

  useEffect(() => {
    if (shown >= found) return
    const timer = setTimeout(() => setRows({ shown: shown + 1, found }), ROW_CADENCE_MS)
    return () => clearTimeout(timer)
  }, [shown, found])

  async function run() {
    setRunning(true)
    setError(undefined)
    setRows({ shown: 0, found: 0 })
    try {
      const { rows } = await checkMeta()
      setRows({ shown: prefersReducedMotion() ? rows.length : 0, found: rows.length })
    } catch (failure) {
      setError(errorMessage(failure, META_COPY.manage.checkFailed))
    }
    setRunning(false)
  }

  /** While `checking` is true, only the first `shown` rows have their results. */
  return { checking: running || shown < found, shown, error, run }
}
