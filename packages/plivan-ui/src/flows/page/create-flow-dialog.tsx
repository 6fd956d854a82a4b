import { useNavigate } from 'react-router'
import { useShownPath } from '../../frame/shown-path.ts'
import { focusDialog } from '../../kit/layers/dialog.tsx'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { ChannelIcons } from '../canvas/parts.tsx'
import { retargeting } from '../entry/retargeting.ts'
import { notifyResult } from '../notify.tsx'
import type { FlowRow } from '../records/flow-rows.ts'
import { TEMPLATE_GROUPS, templateOf } from '../records/templates.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useRetargeting } from '../use-retargeting.ts'

const COPY = RETARGETING_COPY.create

interface CreateFlowDialogProps {
  open: boolean
  onClose: () => void
}

/** Creates a flow from a template, or an empty one. */
export function CreateFlowDialog({ open, onClose }: CreateFlowDialogProps) {
  const { rows } = useRetargeting()
  const navigate = useNavigate()
  const shown = useShownPath()

  async function create(templateId: string | null) {
    const from = shown.current
    const result = await retargeting().createFlow(templateId)
    // If the operator has closed the dialog in the meantime, the new flow does not open.
    if (result.ok && result.route && from === shown.current) {
      onClose()
      void navigate(result.route)
    }
    notifyResult(result, 'flow_create')
  }

  return (
    <TitledDialog
      open={open}
      onClose={onClose}
      size="lg"
      title={COPY.title}
      sub={COPY.sub}
      onOpenAutoFocus={focusDialog}
    >
      <div className="flex flex-col gap-5">
        {TEMPLATE_GROUPS.map(([name, ...ids]) => (
          <section key={name}>
            <h3 className="mb-2 text-12 font-medium text-ink-3">{name}</h3>
            <div className="grid grid-cols-2 gap-2 max-[960px]:grid-cols-1">
              {ids.map((id) => {
                const row = rows.find(({ flow }) => templateOf(flow) === id)
                return row && <TemplateTile key={id} row={row} onPick={() => void create(id)} />
              })}
            </div>
          </section>
        ))}
        <button type="button" onClick={() => void create(null)} className={TILE}>
          <TileIcon>
            <Icon name="plus" />
          </TileIcon>
          <span className="min-w-0 flex-1">
            <span className="block text-14 font-medium">{COPY.own}</span>
            <span className="block text-13 text-ink-3">{COPY.ownSub}</span>
          </span>
        </button>
      </div>
    </TitledDialog>
  )
}

const TILE =
  'flex min-h-16 w-full items-center gap-3 rounded-md bg-glass-1 px-3.5 py-2.5 text-left transition-colors duration-micro hover:bg-glass-2'

const TemplateTile = ({ row, onPick }: { row: FlowRow; onPick: () => void }) => (
  <button type="button" onClick={onPick} className={TILE}>
    <span className="min-w-0 flex-1">
      <span className="block truncate text-14 font-medium">{row.flow.name}</span>
      <span className="block truncate text-13 text-ink-3">
        {row.flow.trigger}
        {row.live && COPY.live}
      </span>
    </span>
    <span className="text-ink-3">
      <ChannelIcons channels={row.channels} />
    </span>
  </button>
)
