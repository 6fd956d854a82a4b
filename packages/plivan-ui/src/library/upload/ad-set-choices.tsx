import { useEffect, useRef } from 'react'
import type { UploadAdSet, UploadCampaign } from '../../campaigns/entry/upload-list.ts'
import { RadioGroup, RadioGroupItem, RadioRing } from '../../kit/fields/radio-group.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { MarkedText } from '../../kit/text/marked-text.tsx'
import { cn } from '../../lib/cn.ts'
import { markMatches, sellsProduct } from './upload-choices.ts'
import { UPLOAD_COPY as COPY } from './upload-copy.ts'

const TONES = { active: 'green', learning: 'blue', paused: 'neutral' } as const

interface AdSetChoicesProps {
  /** Null while they are loading. */
  campaigns: readonly UploadCampaign[] | null
  search: string
  product: Parameters<typeof sellsProduct>[1]
  chosen: UploadAdSet | undefined
  onChoose: (adSetId: string) => void
}

/** A list of campaigns with their ad sets, one of which can be chosen. */
export function AdSetChoices({ campaigns, search, product, chosen, onChoose }: AdSetChoicesProps) {
  const list = useRef<HTMLDivElement>(null)
  const chosenId = chosen?.id
  useEffect(() => {
    list.current?.querySelector('[data-state=checked]')?.scrollIntoView({ block: 'nearest' })
  }, [chosenId])

  if (!campaigns) {
    return (
      <div aria-busy className="flex flex-col gap-2">
        {[0, 1, 2].map((row) => (
          <Skeleton key={row} className="h-13 rounded-10" />
        ))}
      </div>
    )
  }
  if (campaigns.length === 0) {
    return <p className="py-3 text-14 text-ink-3">{COPY.noMatch(search.trim())}</p>
  }
  return (
    <RadioGroup
      ref={list}
      aria-label={COPY.list}
      value={chosenId ?? ''}
      onValueChange={onChoose}
      className="max-h-[min(372px,calc(100dvh-420px))] min-h-36 fade-while-more scroll-py-12 gap-0 overflow-y-auto"
    >
      {campaigns.map(({ id, name, group, status, adSets }) => (
        <div key={id} role="group" aria-label={name} className="not-first:mt-2">
          <div className="flex h-7 items-center gap-2 px-3 text-13">
            <span className="truncate font-medium">
              <MarkedText segments={markMatches(name, search)} />
            </span>
            <span className="truncate text-ink-3">
              <MarkedText segments={markMatches(group, search)} />
            </span>
            <Badge tone={TONES[status]} className="ml-auto">
              {COPY.status[status]}
            </Badge>
          </div>
          {adSets.map((adSet) => (
            <RadioGroupItem
              key={adSet.id}
              value={adSet.id}
              className={cn(
                'flex h-13 w-full items-center gap-3 rounded-10 px-3 hover:bg-glass-1',
                'data-[state=checked]:bg-blue-tint data-[state=checked]:inset-shadow-ring-select',
              )}
            >
              <RadioRing />
              <span className="min-w-0 flex-1">
                <span className="flex items-center gap-2 text-14 font-medium">
                  <span className="truncate">{adSet.name}</span>
                  {sellsProduct(adSet, product) && (
                    <Badge tone="violet">
                      <Icon name="sparkle" />
                      {COPY.sameProduct}
                    </Badge>
                  )}
                </span>
                <span className="block truncate text-12 text-ink-3">
                  {COPY.details(adSet.audience, adSet.ads)}
                </span>
              </span>
              <span className={cn('text-12', adSet.on ? 'text-green-text' : 'text-ink-3')}>
                {adSet.on ? COPY.on : COPY.off}
              </span>
            </RadioGroupItem>
          ))}
        </div>
      ))}
    </RadioGroup>
  )
}
