import { useEffect, useState } from 'react'
import type { Job } from '../../work/jobs/job.ts'

/** The duration of a row's closing animation. */
const LEAVE_MS = 150

interface ShownRow {
  job: Job
  isLeaving: boolean
}

/** Returns the rows and those just removed, which keep their places while they fade out. */
export function useLeavingRows(rows: readonly Job[]) {
  const [last, setLast] = useState(rows)
  const [shown, setShown] = useState(() => withLeaving(rows, []))
  if (last !== rows) {
    setLast(rows)
    setShown(withLeaving(rows, shown))
  }
  const isFading = shown.length > rows.length

  useEffect(() => {
    if (!isFading) return
    const timer = setTimeout(() => setShown((now) => now.filter((row) => !row.isLeaving)), LEAVE_MS)
    return () => clearTimeout(timer)
  }, [isFading])

  return shown
}

/** Inserts each removed row after the row that it used to follow. */
function withLeaving(rows: readonly Job[], before: readonly ShownRow[]): ShownRow[] {
  const next = rows.map((job): ShownRow => ({ job, isLeaving: false }))
  const staying = new Set(rows.map(({ id }) => id))
  before.forEach(({ job }, at) => {
    if (staying.has(job.id)) return
    const ahead = before[at - 1]?.job.id
    const place = next.findIndex((row) => row.job.id === ahead) + 1
    next.splice(place, 0, { job, isLeaving: true })
  })
  return next
}
