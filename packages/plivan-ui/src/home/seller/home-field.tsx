import { type ReactNode, type Ref, type RefObject, useImperativeHandle, useState } from 'react'
import { track } from '../../core/analytics/track.ts'
import { TOUR_ANCHORS } from '../../frame/tour-anchors.ts'
import { useComposeStore } from '../../tasks/entry/compose-store.ts'
import { PromptBox } from '../../tasks/entry/prompt-box.tsx'
import { recreateTemplate, fillRequest } from '../../tasks/entry/recreate-template.ts'
import type { WallAd } from './wall/wall-ads.ts'

/** The actions that a page can call on the field. */
export interface HomeFieldHandle {
  focus: () => void
  /** Fills in words that the operator can change and send. */
  fill: (words: string) => void
  /** Starts from an example ad. */
  recreate: (ad: WallAd) => void
}

interface HomeFieldProps {
  ref: Ref<HomeFieldHandle>
  /** The page's name in analytics events. */
  surface: string
  /** The element on which files can be dropped. */
  dropArea: RefObject<HTMLElement | null>
  /** Replaces the field's own message box. */
  box?: ReactNode
  /** Whether to suggest first requests. */
  ideas?: boolean
}

/** The field that starts a chat. Examples and slides put their words into it. */
export function HomeField({ ref, surface, dropArea, box, ideas = false }: HomeFieldProps) {
  /** Counts how often words were put into the field. Each time, the field flashes once. */
  const [fills, setFills] = useState(0)
  useImperativeHandle(ref, () => {
    const { requestFocus } = useComposeStore.getState()
    return {
      focus: requestFocus,
      fill(words) {
        fillRequest(words)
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
