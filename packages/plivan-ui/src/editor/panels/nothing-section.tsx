import { clipsDuration } from '../../kit/player/clips.ts'
import { cn } from '../../lib/cn.ts'
import { layerName } from '../../overlays/entry/layer-name.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { type BarKind, barKindOf } from '../layers/bar-kind.ts'
import { partUnder } from '../state/part-under.ts'
import type { Selection } from '../state/selection.ts'
import { PanelHead, Section } from './section.tsx'

const COPY = TEXT_EDITOR_COPY.selection

/** The colours of the bars. */
const DOTS: Record<BarKind | 'cut', string> = {
  cut: 'bg-neutral',
  captions: 'bg-cyan',
  text: 'bg-violet',
  sticker: 'bg-pink',
  moving: 'bg-coral',
}

interface NothingSectionProps {
  doc: EditorDocument
  /** The position of the playhead, in seconds. */
  time: () => number
  onSelect: (selection: Selection | null) => void
}

/** Explains how to select something and lists what can be selected. */
export const NothingSection = ({ doc, time, onSelect }: NothingSectionProps) => (
  <>
    <PanelHead title={COPY.none} />
    <ul className="flex flex-col gap-2 text-13 text-ink-3">
      {COPY.hints.map((hint) => (
        <li key={hint}>{hint}</li>
      ))}
    </ul>
    <Section title={COPY.facts}>
      <div className="-mx-2 flex flex-col">
        <Fact
          kind="cut"
          figures={TEXT_EDITOR_COPY.head.length(clipsDuration(doc.clips), 0)}
          onClick={() => onSelect(partUnder(doc, time()))}
        >
          {COPY.cut(doc.clips.length)}
        </Fact>
        {doc.caps && doc.caps.lines.length > 0 && (
          <Fact
            kind="captions"
            figures={TEXT_EDITOR_COPY.captions.styles[doc.caps.style]}
            onClick={() => onSelect({ kind: 'caps' })}
          >
            {TEXT_EDITOR_COPY.timeline.captions}
          </Fact>
        )}
        {doc.layers.map((layer) => (
          <Fact
            key={layer.id}
            kind={barKindOf(layer)}
            figures={COPY.span(layer.start, layer.end)}
            onClick={() => onSelect({ kind: 'layer', id: layer.id })}
          >
            {layerName(layer)}
          </Fact>
        ))}
      </div>
    </Section>
  </>
)

interface FactProps {
  kind: keyof typeof DOTS
  figures: string
  onClick: () => void
  children: string
}

const Fact = ({ kind, figures, onClick, children }: FactProps) => (
  <button
    type="button"
    onClick={onClick}
    className="flex h-9 items-center gap-2.5 rounded-sm px-2 text-left text-13 -outline-offset-2 transition-colors duration-micro hover:bg-glass-1"
  >
    <span className={cn('size-2 shrink-0 rounded-pill', DOTS[kind])} />
    <span className="min-w-0 flex-1 truncate text-ink-1">{children}</span>
    <span className="shrink-0 text-12 text-ink-3 tabular-nums">{figures}</span>
  </button>
)
