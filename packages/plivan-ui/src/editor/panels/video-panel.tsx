import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import type { FilmstripSprite } from '../../kit/media/filmstrip.ts'
import { locate } from '../../kit/player/clips.ts'
import type { LivePlayer } from '../../kit/player/live-player.ts'
import { usePointerDrag } from '../../kit/watch/pointer-drag.ts'
import { cn } from '../../lib/cn.ts'
import { trimmedClip } from '../document/clip-edits.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import type { Selection } from '../state/selection.ts'
import { PanelHead, PanelNote, Section } from './section.tsx'
import { showAt } from './show-at.ts'

const COPY = TEXT_EDITOR_COPY.video

interface VideoPanelProps {
  doc: EditorDocument
  selected: Selection | null
  player: LivePlayer | null
  sourceDuration: number
  strip: FilmstripSprite | null
  onSelect: (selection: Selection) => void
  onClip: (doc: EditorDocument) => void
  onDelete: (selection: Selection) => void
}

/** The parts of the video, with the selected one on a strip of the whole source. */
export function VideoPanel({
  doc,
  selected,
  player,
  sourceDuration,
  strip,
  onSelect,
  onClip,
  onDelete,
}: VideoPanelProps) {
  const [isElsewhere, setElsewhere] = useState(false)
  const { clips } = doc
  const chosen = selected?.kind === 'clip' ? clips.find(({ id }) => id === selected.id) : undefined
  // A single part needs no selection.
  const clip = chosen ?? (clips.length === 1 ? clips[0] : undefined)
  const isReady = player !== null && sourceDuration > 0

  function setEdge(edge: 'in' | 'out') {
    if (!player || !clip) return
    const under = locate(clips, player.time)
    setElsewhere(under.clip.id !== clip.id)
    if (under.clip.id !== clip.id) return
    const next = trimmedClip(doc, clip.id, edge, under.source, sourceDuration)
    if (next !== doc) onClip(next)
  }

  return (
    <div className="flex flex-col gap-4 pb-10">
      <PanelHead title={COPY.title}>{clip ? COPY.lead : COPY.choose}</PanelHead>
      {clip && isReady && (
        <>
          <SourceStrip
            doc={doc}
            clip={clip}
            strip={strip}
            sourceDuration={sourceDuration}
            onShow={player.seek}
            onClip={onClip}
          />
          <div className="grid grid-cols-2 gap-2">
            <Button size="sm" className="px-2" onClick={() => setEdge('in')}>
              {COPY.startHere}
            </Button>
            <Button size="sm" className="px-2" onClick={() => setEdge('out')}>
              {COPY.endHere}
            </Button>
          </div>
          <PanelNote>{isElsewhere && COPY.elsewhere}</PanelNote>
        </>
      )}
      <Section title={COPY.parts}>
        <ul className="-mx-2 flex flex-col">
          {clips.map((part, at) => {
            const name = TEXT_EDITOR_COPY.timeline.partName(at + 1)
            const isOnly = clips.length === 1
            return (
              <li key={part.id} className="flex items-center">
                <button
                  type="button"
                  aria-pressed={part.id === clip?.id}
                  onClick={() => onSelect({ kind: 'clip', id: part.id })}
                  className="flex h-9 min-w-0 flex-1 items-center gap-2 rounded-sm px-2 text-13 text-ink-1 -outline-offset-2 hover:bg-glass-1 aria-pressed:bg-glass-2"
                >
                  <span className="flex-1 truncate text-left">{name}</span>
                  <span className="text-12 text-ink-3 tabular-nums">
                    {COPY.length(part.out - part.in)}
                  </span>
                </button>
                <Button
                  variant="ghost"
                  size="icon-sm"
                  aria-label={COPY.delete(name)}
                  title={isOnly ? COPY.onlyPart : COPY.delete(name)}
                  aria-disabled={isOnly}
                  onClick={() => onDelete({ kind: 'clip', id: part.id })}
                  className="aria-disabled:pointer-events-auto"
                >
                  <Icon name="trash" size={14} />
                </Button>
              </li>
            )
          })}
        </ul>
      </Section>
    </div>
  )
}

interface SourceStripProps {
  doc: EditorDocument
  clip: LibraryTextClip
  strip: FilmstripSprite | null
  sourceDuration: number
  onShow: (seconds: number) => void
  onClip: (doc: EditorDocument) => void
}

/** The whole source with a window over the part. Dragging the window's edges trims the part. */
function SourceStrip({ doc, clip, strip, sourceDuration, onShow, onClip }: SourceStripProps) {
  const { draft, onPointerDown } = usePointerDrag<
    { edge: 'in' | 'out'; width: number },
    EditorDocument
  >({
    grab({ target, currentTarget }) {
      const grip = target instanceof HTMLElement && target.dataset.grip
      if (grip !== 'in' && grip !== 'out') return
      return { edge: grip, width: currentTarget.clientWidth }
    },
    drag({ edge, width }, dx) {
      const seconds = clip[edge] + (dx / width) * sourceDuration
      onShow(showAt(doc, clip.id, edge, seconds))
      return trimmedClip(doc, clip.id, edge, seconds, sourceDuration)
    },
    commit: (next) => next !== doc && onClip(next),
  })
  const shown = draft?.clips.find(({ id }) => id === clip.id) ?? clip
  const share = (seconds: number) => `${(100 * seconds) / sourceDuration}%`
  return (
    <div
      onPointerDown={onPointerDown}
      className="relative h-12 touch-none overflow-hidden rounded-sm bg-glass-2 bg-size-[100%_100%] select-none"
      style={strip ? { backgroundImage: `url(${strip.url})` } : {}}
    >
      <span className="absolute inset-y-0 left-0 bg-black/65" style={{ width: share(shown.in) }} />
      <span className="absolute inset-y-0 right-0 bg-black/65" style={{ left: share(shown.out) }} />
      <span
        className="absolute inset-y-0 rounded-sm border-2 border-blue"
        style={{ left: share(shown.in), right: `calc(100% - ${share(shown.out)})` }}
      >
        {(['in', 'out'] as const).map((edge) => (
          <span
            key={edge}
            data-grip={edge}
            className={cn(
              'absolute inset-y-0 w-3 cursor-ew-resize bg-blue',
              edge === 'in' ? 'left-0' : 'right-0',
            )}
          />
        ))}
      </span>
    </div>
  )
}
