import { type ReactNode, type Ref, type RefObject, useImperativeHandle, useState } from 'react'
import { track } from '../../core/analytics/track.ts'
import { TOUR_ANCHORS } from '../../frame/tour-anchors.ts'
import { useComposeStore } from '../../tasks/entry/compose-store.ts'
import { PromptBox } from '../../tasks/entry/prompt-box.tsx'
import { recreateTemplate, takeRequest } from '../../tasks/entry/recreate-template.ts'
import type { WallAd } from './wall/wall-ads.ts'

/** What a page does with the field from outside. */
export interface HomeFieldHandle {
  focus: () => void
  /** Puts words into it, for the operator to change and send. */
  fill: (words: string) => void
  /** Starts from an example ad. */
  recreate: (ad: WallAd) => void
}

interface HomeFieldProps {
  ref: Ref<HomeFieldHandle>
  /** The page, as product events name it. */
  surface: string
  /** Files may be dropped anywhere on it. */
  dropArea: RefObject<HTMLElement | null>
  /** Stands in place of the field's own box, for a page that has one. */
  box?: ReactNode
  /** Offers words to begin with. */
  ideas?: boolean
}

/** Where a chat is begun, and where examples and slides put their words. */
export function HomeField({ ref, surface, dropArea, box, ideas = false }: HomeFieldProps) {
  /** Each flashes the field once. */
  const [fills, setFills] = useState(0)
  useImperativeHandle(ref, () => {
    const { requestFocus } = useComposeStore.getState()
    return {
      focus: requestFocus,
      fill(words) {
        takeRequest(words)
        requestFocus()
        setFills((count) => count + 1)
      },
      recreate({ templateId, title, prompt, poster, kindId }) {
        void recreateTemplate({ id: templateId, name: title, prompt, poster, example: true })
        track('recreate_started', {
          template_id: templateId,
          source: 'discover_wall',
          video_type: kindId || undefined,
          example: true,
        })
        setFills((count) => count + 1)
      },
    }
  }, [])

  return (
    <div data-tour-anchor={TOUR_ANCHORS.homeField} className="relative">
      {box ?? <PromptBox surface={surface} source="home" dropArea={dropArea} ideas={ideas} />}
      {fills > 0 && (
        <span
          key={fills}
          aria-hidden
          className="pointer-events-none absolute inset-0 animate-[field-flash_900ms_ease-out_both] rounded-xl"
        />
      )}
    </div>
  )
}
