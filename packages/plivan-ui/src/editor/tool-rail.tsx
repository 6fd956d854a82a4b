import { type KeyboardEvent, useState } from 'react'
import { Icon, type IconName } from '../kit/look/icon.tsx'
import { nextPlace } from '../kit/watch/next-place.ts'
import { cn } from '../lib/cn.ts'
import { TEXT_EDITOR_COPY } from './editor-copy.ts'

const COPY = TEXT_EDITOR_COPY.rail

/** The tools that can open beside the stage. */
export type Tool = keyof typeof COPY.tools

export const VIDEO_TOOLS: readonly Tool[] = ['add', 'captions', 'video', 'crop']
export const PICTURE_TOOLS: readonly Tool[] = ['add', 'picture']

const ICONS: Record<Tool, IconName> = {
  add: 'plus',
  captions: 'message',
  video: 'film',
  crop: 'crop',
  picture: 'image',
}

interface ToolRailProps {
  tool: Tool | null
  onTool: (tool: Tool | null) => void
  /** The id of the element that shows the open tool. */
  panelId: string
  inert: boolean
  tools?: readonly Tool[]
}

/** A toolbar with a single tab stop. The arrow keys move between its buttons. */
export function ToolRail({ tool, onTool, panelId, inert, tools = VIDEO_TOOLS }: ToolRailProps) {
  const [stop, setStop] = useState<Tool | null>(tool)
  const first = tools.find((name) => name === stop) ?? tools[0]

  function onKeyDown(event: KeyboardEvent<HTMLElement>) {
    const buttons = [...event.currentTarget.querySelectorAll('button')]
    const place = buttons.findIndex((button) => button === event.target)
    const next = nextPlace(event.key, place, buttons.length)
    if (next === undefined || event.altKey || event.ctrlKey || event.metaKey) return
    event.preventDefault()
    buttons[next]?.focus()
  }

  return (
    <div
      role="toolbar"
      // Focusable only by script, because the tab stop is one of the buttons.
      tabIndex={-1}
      aria-orientation="vertical"
      aria-label={COPY.label}
      inert={inert}
      onKeyDown={onKeyDown}
      className="flex w-18 flex-col items-center gap-1"
    >
      {tools.map((name) => (
        <button
          key={name}
          id={`text-editor-tool-${name}`}
          type="button"
          aria-expanded={name === tool}
          aria-controls={name === tool ? panelId : undefined}
          tabIndex={name === first ? 0 : -1}
          onFocus={() => setStop(name)}
          onClick={() => onTool(name === tool ? null : name)}
          className={cn(
            'flex h-14 w-16 flex-col items-center justify-center gap-1 rounded-10 text-11 font-medium text-ink-3 transition-colors duration-micro hover:bg-glass-1 hover:text-ink-1',
            name === tool && 'bg-glass-2 text-blue-text hover:bg-glass-2 hover:text-blue-text',
          )}
        >
          <Icon name={ICONS[name]} size={20} />
          {COPY.tools[name]}
        </button>
      ))}
    </div>
  )
}
