import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { RECREATE_COUNT_MAX } from '@plivan/contract/records/ticket-create.ts'
import { useId, useState } from 'react'
import { z } from 'zod'
import { useCredits } from '../../account/entry/credits.ts'
import { useFreshProducts, useProducts } from '../../brands/entry/use-products.ts'
import { createUnsent } from '../../core/storage/unsent.ts'
import { Field } from '../../kit/fields/field.tsx'
import { Stepper } from '../../kit/fields/stepper.tsx'
import { Textarea } from '../../kit/fields/textarea.tsx'
import { RecreateProducts } from './recreate-products.tsx'
import { REUSE_COPY } from './reuse-copy.ts'
import { ReuseFoot } from './reuse-foot.tsx'
import { recreateTicketBody, videoPrice } from './reuse-tickets.ts'
import { useStartFromItem } from './start-from-item.ts'

const COPY = REUSE_COPY.recreate
const NOTE_MAX = 2000

/** The unsent notes, by the id of the video to recreate. */
const useNote = createUnsent('', { name: 'library-recreate', schema: z.string() })

interface RecreateFormProps {
  item: LibraryItem
  onStarted: () => void
}

export function RecreateForm({ item, onStarted }: RecreateFormProps) {
  const noteId = useId()
  const [pickedSlug, setPickedSlug] = useState('')
  const [count, setCount] = useState(1)
  const [note, changeNote] = useNote(item.id)
  const [busy, setBusy] = useState(false)
  const [failure, setFailure] = useState<string | null>(null)
  const { priceList } = useCredits()
  useFreshProducts()
  const product = useProducts().find(pickedSlug)
  const start = useStartFromItem(onStarted)
  const cost = count * videoPrice(priceList, item.durationMs ? item.durationMs / 1000 : null)

  async function submit() {
    if (!product || busy) return
    setBusy(true)
    setFailure(null)
    const reason = await start({
      body: recreateTicketBody(item, product, count, note),
      facts: { kind: 'video', count, cost_credits: cost },
      failed: COPY.failed,
    })
    // The operator may have typed another note since, for the next order.
    if (reason === null) changeNote((now) => (now === note ? '' : now))
    setFailure(reason)
    setBusy(false)
  }

  return (
    <>
      <RecreateProducts item={item} picked={pickedSlug} disabled={busy} onPick={setPickedSlug} />
      <div className="flex gap-6">
        <Field label={COPY.count}>
          <Stepper
            label={COPY.count}
            value={count}
            min={1}
            max={RECREATE_COUNT_MAX}
            disabled={busy}
            onValueChange={setCount}
            className="h-9"
          />
        </Field>
        <Field label={REUSE_COPY.note} htmlFor={noteId} className="flex-1">
          <Textarea
            id={noteId}
            rows={1}
            value={note}
            maxLength={NOTE_MAX}
            placeholder={COPY.notePlaceholder}
            disabled={busy}
            onChange={(event) => {
              const { value } = event.currentTarget
              changeNote(() => value)
            }}
          />
        </Field>
      </div>
      {product && !product.imageUrl && <p className="text-13 text-ink-3">{COPY.noPhoto}</p>}
      <ReuseFoot
        cost={cost}
        label={COPY.submit(count)}
        ready={product !== undefined}
        busy={busy}
        failure={failure}
        onStart={() => void submit()}
      />
    </>
  )
}
