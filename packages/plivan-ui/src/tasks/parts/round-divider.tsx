import { THREAD_COPY } from './thread-copy.ts'

/** Marks the start of a new round. */
export const RoundDivider = ({ revision }: { revision: number }) => (
  <div data-slot="round-divider" className="flex items-center gap-3 py-2 text-12 text-ink-4">
    <span className="h-px flex-1 bg-line-1" />
    {THREAD_COPY.round(revision)}
    <span className="h-px flex-1 bg-line-1" />
  </div>
)
