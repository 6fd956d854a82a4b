import { useState } from 'react'
import { Button } from '../../kit/button.tsx'
import { copyText } from '../../lib/copy-text.ts'
import { PLANS_COPY } from './plans-copy.ts'

const { refused, copy, copied } = PLANS_COPY.browser

/** A payment page that no browser opened, to be opened by hand. */
export function UnopenedPage({ url }: { url: string }) {
  const [done, setDone] = useState(false)
  return (
    <div
      role="alert"
      className="w-full rounded-md bg-glass-1 px-4 py-3 text-left text-13 text-ink-2"
    >
      {refused}
      <div className="mt-1.5 flex items-center gap-2">
        <code className="min-w-0 grow truncate font-mono text-12 text-ink-1 select-all">{url}</code>
        <Button size="sm" onClick={() => void copyText(url).then(setDone)}>
          {done ? copied : copy}
        </Button>
      </div>
    </div>
  )
}
