import { SCRIPT_FIELD_MAX } from '@plivan/contract/records/creative.ts'
import { Collapsible } from 'radix-ui'
import { useRef } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Textarea } from '../../kit/fields/textarea.tsx'
import '../../kit/layout/disclosure.css'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import { lookSoundLabel } from '../scripts/look-sound.ts'
import { rowLength } from '../scripts/script-rows.ts'
import type { DraftScriptRow } from '../scripts/script-state.ts'

const COPY = PLIVAN_COPY.script
const LINES = ['hook', 'body', 'cta'] as const

const HAIRLINE =
  'not-last:after:absolute not-last:after:inset-x-3 not-last:after:bottom-0 not-last:after:h-px not-last:after:bg-line-1'

interface ScriptRowProps {
  script: DraftScriptRow
  /** The length of the video, such as "0:15". */
  length: string
  open: boolean
  /** True while another script is being written. This one cannot be requested then. */
  busy: boolean
  onToggle: () => void
  onEdit: (line: number, value: string) => void
  onRedraft: () => void
}

/** A script that opens for reading and editing. */
export function ScriptRow(props: ScriptRowProps) {
  const { script, length, open, busy, onToggle, onEdit, onRedraft } = props
  const trigger = useRef<HTMLButtonElement>(null)
  const { videoIndex, label, ai, edited, hook } = script
  return (
    <Collapsible.Root
      asChild
      open={open}
      onOpenChange={onToggle}
      onKeyDown={({ key }) => {
        if (key !== 'Escape' || !open) return
        onToggle()
        trigger.current?.focus()
      }}
    >
      <li
        className={cn(
          'relative -mx-2 rounded-md px-2 transition-colors duration-panel',
          open ? 'bg-glass-1' : HAIRLINE,
        )}
      >
        <Collapsible.Trigger
          ref={trigger}
          className={cn(
            'flex w-full items-center gap-3 rounded-md px-1 text-left -outline-offset-2 transition-[height] duration-panel',
            open ? 'h-11' : 'h-15',
          )}
        >
          <span className="w-4 text-center text-12 font-semibold text-ink-3 tabular-nums">
            {videoIndex}
          </span>
          <span className="min-w-0 flex-1">
            <span className="flex items-center gap-1.5 text-12 text-ink-3">
              {ai && <Icon name="sparkle" size={12} className="text-purple-text" />}
              {label}
              {ai && <span className="text-purple-text">{COPY.aiPick}</span>}
              {edited && <Badge className="ml-1">{COPY.edited}</Badge>}
            </span>
            {!open && (
              <span className={cn('block truncate text-15 font-medium', !hook && 'text-ink-3')}>
                {hook || COPY.noOpening}
              </span>
            )}
          </span>
          <SpokenBar script={script} length={length} />
          <Icon
            name="chevron-down"
            size={16}
            className={cn('text-ink-3 transition-transform duration-panel', open && 'rotate-180')}
          />
        </Collapsible.Trigger>
        <Collapsible.Content className="disclosure-content">
          <div className="flex flex-col gap-2 px-1 pb-2 pl-8">
            {LINES.map((line, at) => (
              <label key={line} className="flex items-start text-12 text-ink-3">
                <span className="w-23 shrink-0 pt-2.5">{COPY.lines[line]}</span>
                <Textarea
                  rows={1}
                  maxLength={SCRIPT_FIELD_MAX}
                  value={script[line]}
                  onChange={({ currentTarget }) => onEdit(at, currentTarget.value)}
                  className="field-sizing-content flex-1 resize-none"
                />
              </label>
            ))}
            <div className="flex items-center gap-2 pl-23 text-12 text-ink-3">
              <Icon name={script.lookSound.sound === 'talk' ? 'volume' : 'volume-off'} size={14} />
              {lookSoundLabel(script.lookSound)}
              <Button
                size="sm"
                variant="ghost"
                disabled={busy}
                onClick={onRedraft}
                className="ml-auto"
              >
                <Icon name="refresh" />
                {COPY.redraft}
              </Button>
            </div>
          </div>
        </Collapsible.Content>
      </li>
    </Collapsible.Root>
  )
}

/** Shows how much of the video's length the spoken script takes up. */
function SpokenBar({ script, length }: Pick<ScriptRowProps, 'script' | 'length'>) {
  const { share, isOver, words } = rowLength(script, length)
  return (
    <span
      className={cn(
        'flex shrink-0 items-center gap-2.5 text-12 tabular-nums',
        isOver ? 'text-amber-text' : 'text-ink-3',
      )}
    >
      <span aria-hidden className="h-1 w-12 overflow-hidden rounded-pill bg-glass-3">
        <span
          style={{ width: `${100 * share}%` }}
          className={cn('block h-full rounded-pill', isOver ? 'bg-amber' : 'bg-ink-4')}
        />
      </span>
      <span className="min-w-15 text-right">{words}</span>
    </span>
  )
}
