import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useId, useState } from 'react'
import { z } from 'zod'
import { useCredits } from '../../account/entry/credits.ts'
import { createUnsent } from '../../core/storage/unsent.ts'
import { Chip, Chips } from '../../kit/fields/chip.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { Textarea } from '../../kit/fields/textarea.tsx'
import { UploadZone } from '../../kit/fields/upload-zone.tsx'
import { FileRow } from '../../kit/layout/file-row.tsx'
import { libraryKindOf } from '../items/item-kind.ts'
import { EditMedia } from './edit-media.tsx'
import { REUSE_COPY } from './reuse-copy.ts'
import { ReuseFoot } from './reuse-foot.tsx'
import { editTicketBody, videoPrice } from './reuse-tickets.ts'
import { useStartFromItem } from './start-from-item.ts'
import { EDIT_PICTURES_MAX, useEditPictures } from './use-edit-pictures.ts'

const COPY = REUSE_COPY.edit
const WORDS_MAX = 2000

const WishSchema = z.object({
  reasons: z.array(z.string()).readonly(),
  words: z.string(),
  note: z.string(),
})
type Wish = z.infer<typeof WishSchema>
const NO_WISH: Wish = { reasons: [], words: '', note: '' }
/** The unsent change requests, by the id of the item to change. */
const useWish = createUnsent(NO_WISH, { name: 'library-changes', schema: WishSchema })

interface EditFormProps {
  item: LibraryItem
  onStarted: () => void
}

export function EditDialog({ item, onStarted }: EditFormProps) {
  const id = useId()
  const { media } = item
  const [wish, changeWish] = useWish(item.id)
  const { reasons, words, note } = wish
  const set = (change: Partial<Wish>) => changeWish((before) => ({ ...before, ...change }))
  const [seconds, setSeconds] = useState(item.durationMs ? item.durationMs / 1000 : null)
  const [busy, setBusy] = useState(false)
  const [failure, setFailure] = useState<string | null>(null)
  const files = useEditPictures(item.id)
  const { priceList } = useCredits()
  const start = useStartFromItem(onStarted)
  // Changing key frames results in a video.
  const isVideo = media === 'video' || libraryKindOf(item) === 'key_frames'
  const cost = isVideo ? videoPrice(priceList, seconds) : priceList.image
  const hasChange = reasons.length > 0 || words.trim() !== '' || files.uploadIds.length > 0

  const toggle = (reason: string, on: boolean) =>
    set({ reasons: on ? [...reasons, reason] : reasons.filter((other) => other !== reason) })

  async function submit() {
    if (busy) return
    setBusy(true)
    setFailure(null)
    const change = { ...wish, seconds, attachmentIds: files.uploadIds }
    const reason = await start({
      body: editTicketBody(item, change),
      facts: { surface: 'library_edit', kind: media, cost_credits: cost },
      failed: COPY.failed,
    })
    if (reason === null) {
      // The operator may have closed and reopened the dialog and typed another request, which must
      // be kept.
      let isSent = false
      changeWish((now) => {
        isSent = now === wish
        return isSent ? NO_WISH : now
      })
      if (isSent) files.clear()
    }
    setFailure(reason)
    setBusy(false)
  }

  return (
    <>
      <div className="flex gap-6 max-sm:flex-col">
        <EditMedia item={item} seconds={seconds} onMeasured={setSeconds} />
        <div className="flex min-w-0 flex-1 flex-col gap-4">
          <Chips role="group" aria-label={COPY.reasonsLabel}>
            {COPY.reasons[media].map((reason) => (
              <Chip
                key={reason}
                selected={reasons.includes(reason)}
                disabled={busy}
                onSelectedChange={(on) => toggle(reason, on)}
              >
                {reason}
              </Chip>
            ))}
          </Chips>
          <Field
            label={COPY.words}
            htmlFor={`${id}-words`}
            help={item.textVersion ? COPY.keepsAllButText : COPY.keeps}
          >
            <Textarea
              id={`${id}-words`}
              value={words}
              maxLength={WORDS_MAX}
              placeholder={COPY.wordsPlaceholder}
              disabled={busy}
              onChange={(event) => set({ words: event.currentTarget.value })}
            />
          </Field>
          <Field label={REUSE_COPY.note} htmlFor={`${id}-note`}>
            <Input
              id={`${id}-note`}
              value={note}
              maxLength={WORDS_MAX}
              placeholder={COPY.notePlaceholder}
              disabled={busy}
              onChange={(event) => set({ note: event.currentTarget.value })}
            />
          </Field>
          <div>
            {files.pictures.length < EDIT_PICTURES_MAX && (
              <UploadZone
                multiple
                accept="image/*"
                title={COPY.pictures}
                hint={COPY.picturesHint}
                disabled={busy}
                onFiles={files.add}
              />
            )}
            <ul className="max-h-42 overflow-y-auto">
              {files.pictures.map(({ key, name, preview, state, reason }) => (
                <FileRow
                  key={key}
                  name={name}
                  media="image"
                  picture={preview}
                  state={state}
                  line={reason}
                  onRemove={() => files.remove(key)}
                />
              ))}
            </ul>
          </div>
        </div>
      </div>
      <ReuseFoot
        cost={cost}
        label={COPY.submit}
        ready={hasChange && files.pictures.every(({ state }) => state.phase === 'done')}
        busy={busy}
        failure={failure}
        onStart={() => void submit()}
      />
    </>
  )
}
