import { Icon } from '../../kit/look/icon.tsx'
import type { Tone } from '../../kit/look/tones.ts'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { cn } from '../../lib/cn.ts'
import { META_COPY } from './meta-copy.ts'
import type { ManageRow } from './meta-link.ts'

const TONES: Partial<Record<string, Tone>> = { ok: 'green', warn: 'amber', fail: 'red' }
const RESULT_CLASS: Partial<Record<string, string>> = {
  warn: 'text-amber-text',
  fail: 'text-red-text',
  skipped: 'text-ink-3',
  run: 'text-blue-text',
}

export const CheckRow = ({ line }: { line: ManageRow }) => (
  <li
    data-check={line.id}
    data-state={line.state}
    className="flex min-h-11.5 items-center gap-3 border-t border-line-1 px-5 py-1.5"
  >
    <RowTile row={line} />
    <span className="w-22 shrink-0 truncate text-14 font-medium">{line.title}</span>
    <span title={line.detail} className="line-clamp-2 min-w-0 flex-1 text-13 text-ink-3">
      {line.detail}
    </span>
    <code className="w-38 shrink-0 truncate font-mono text-12 text-ink-3 @max-[1180px]/page:hidden">
      {line.call}
    </code>
    <span
      className={cn(
        'w-55 shrink-0 text-right text-13 tabular-nums @max-[860px]/page:w-auto @max-[860px]/page:max-w-45',
        RESULT_CLASS[line.state],
      )}
    >
      {resultWords(line)}
    </span>
  </li>
)

const RowTile = ({ row }: { row: ManageRow }) => (
  <TileIcon size={28} tone={TONES[row.state]}>
    {row.state === 'run' ? <Spinner size="sm" tone="current" /> : <Icon name={iconOf(row)} />}
  </TileIcon>
)

function iconOf({ state, icon }: ManageRow) {
  if (state === 'ok') return 'check'
  return state === 'fail' || state === 'warn' ? 'alert' : icon
}

function resultWords({ state, result, error }: ManageRow) {
  switch (state) {
    case 'run':
      return META_COPY.manage.checking
    case 'ok':
      return result
    case 'warn':
    case 'fail':
      return error || result
    case 'skipped':
      return error || META_COPY.manage.skipped
    default:
      return null
  }
}
