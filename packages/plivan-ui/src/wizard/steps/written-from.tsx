import { ProductPicture } from '../../brands/entry/product-picture.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { creativeCopy } from '../creative-copy.ts'
import type { CreativeDraft } from '../plan/draft.ts'
import type { DraftScriptRow } from '../scripts/script-state.ts'
import { writtenFromRows } from '../scripts/written-from.ts'

const ICONS = {
  photo: 'image',
  item: 'package',
  type: 'video',
  lookSound: 'volume',
  theme: 'calendar',
  length: 'clock',
} as const

interface WrittenFromProps {
  draft: CreativeDraft
  rows: readonly DraftScriptRow[]
  hasPhoto: boolean
  previewUrl: string | undefined
}

/** Shows what the service writes the scripts from. */
export const WrittenFrom = ({ draft, rows, hasPhoto, previewUrl }: WrittenFromProps) => (
  <div className="flex min-w-0 flex-1 items-start gap-5">
    <div className="size-[74px] shrink-0 overflow-hidden rounded-10">
      <ProductPicture product={draft.product} previewUrl={previewUrl} />
    </div>
    <div className="min-w-0 flex-1">
      <div className="mb-1.5 text-13 font-medium text-ink-1">
        {creativeCopy.scripts.written.from}
      </div>
      <dl className="grid grid-cols-2 gap-x-8 gap-y-0.5 text-12 @max-[940px]/page:grid-cols-1">
        {writtenFromRows(draft, rows, hasPhoto).map(({ id, label, value }) => (
          <div key={id} className="flex min-w-0 items-center gap-2">
            <Icon name={ICONS[id]} size={14} className="text-ink-3" />
            <dt className="w-13 shrink-0 text-ink-3">{label}</dt>
            <dd className="min-w-0 truncate text-ink-1" title={value}>
              {value}
            </dd>
          </div>
        ))}
      </dl>
    </div>
  </div>
)
