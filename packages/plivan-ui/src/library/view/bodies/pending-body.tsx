import { ViewSide } from '../../../kit/layout/view-frame.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { useViewKeys } from '../../../kit/watch/view-keys.ts'
import { LayerList } from '../../editing/layer-list.tsx'
import { LIBRARY_COPY } from '../../library-copy.ts'
import { type OriginalState, useOriginal } from '../original/use-original.ts'
import { FactList } from '../side/fact-list.tsx'
import { itemFacts } from '../side/item-facts.ts'
import { PendingStage } from '../stage/pending-stage.tsx'
import { useMakerOf } from '../use-maker-of.ts'
import { VIEW_COPY as COPY } from '../view-copy.ts'
import type { ViewBodyProps } from '../view-props.ts'

interface PendingBodyProps extends Omit<ViewBodyProps, 'versions'> {
  pending: 'rendering' | 'failed'
}

/** A text version that has no file yet. */
export function PendingBody({
  item,
  inLibrary,
  items,
  walk,
  shortcuts,
  pending,
  onChanged,
}: PendingBodyProps) {
  const original = useOriginal(item.textVersion?.from ?? null, items)
  const versionMakerOf = useMakerOf()
  useViewKeys({ ...(walk && { walk }), ...(shortcuts && { shortcuts }) })
  const madeFrom = originalWords(original)
  return (
    <>
      <PendingStage item={item} status={pending} onChanged={onChanged} />
      <ViewSide>
        <Badge tone={pending === 'failed' ? 'red' : 'blue'} className="self-start">
          {LIBRARY_COPY.tags.text}
        </Badge>
        <LayerList
          media={item.media}
          textVersion={item.textVersion}
          original={original.state === 'ready' ? original.row.media : undefined}
        />
        <FactList
          facts={[
            ...itemFacts(item, { size: null, maker: versionMakerOf(item.createdBy), inLibrary }),
            ...(madeFrom ? [{ label: COPY.facts.from, value: madeFrom, wide: true }] : []),
          ]}
        />
      </ViewSide>
    </>
  )
}

function originalWords(original: OriginalState) {
  if (original.state === 'ready') return original.row.name
  return original.state === 'gone' ? COPY.originalGone : null
}
