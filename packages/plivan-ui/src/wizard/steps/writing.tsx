import { useEffect, useState } from 'react'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { StepsStrip } from '../../kit/progress/step-strip.tsx'
import type { CreativeDraft } from '../plan/draft.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'

const COPY = PLIVAN_COPY.script.steps
const WRITING_STEP_MS = 1400
const LINES = ['w-3/4', 'w-11/12', 'w-1/2']

interface WritingProps {
  draft: Pick<CreativeDraft, 'product' | 'length'>
  count: number
}

/** Shows that scripts are being written. */
export function Writing({ draft, count }: WritingProps) {
  const steps = [COPY.read(draft.product.name), COPY.write(count), COPY.time(draft.length)]
  const last = steps.length - 1
  const [current, setCurrent] = useState(0)
  useEffect(() => {
    if (current >= last) return undefined
    const timer = setTimeout(() => setCurrent(current + 1), WRITING_STEP_MS)
    return () => clearTimeout(timer)
  }, [current, last])
  return (
    <div aria-live="polite" className="mt-4 flex flex-col gap-4">
      <StepsStrip
        variant="plan"
        steps={steps.map((label) => ({ label }))}
        current={current}
        className="flex-row flex-wrap gap-x-6 text-13"
      />
      <div className="flex flex-col gap-2.5">
        {LINES.map((width) => (
          <Skeleton key={width} className={`h-3 rounded-pill ${width}`} />
        ))}
      </div>
    </div>
  )
}
