import { useCallback, useEffect, useRef, useState } from 'react'
import { useNavigate } from 'react-router'
import { isOutdated } from '../../../campaigns/entry/change-account.ts'
import type { ActionResult } from '../../../core/actions/action-result.ts'
import { useReadOnReturn } from '../../../core/reads/use-read-on-return.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { isoDate } from '../../../lib/dates.ts'
import type { Autonomy } from '../../../suggestions/entry/autonomy.ts'
import { useMissions } from '../../../wizard/entry/missions.ts'
import { APPROVALS_COPY } from '../../../work/answers/approvals-copy.ts'
import { showResult } from '../../../work/answers/show-result.ts'
import { openGenerateWith } from '../../../work/start/chat-arrival.ts'
import { COMPANY_COPY } from '../company-copy.ts'

/** How long a card fades before the remaining cards move up. */
const HOME_LEAVE_MS = 220

export type DailyPick = Autonomy['daily'][number]
type Held = Extract<ActionResult, { why: 'held' }>

export type PickDialog =
  /** Shows the pick as it was when the dialog opened. */
  | { type: 'approve'; pick: DailyPick; held?: Held }
  | { type: 'receipt'; entry: Autonomy['log'][number] }
  | { type: 'why' | 'autonomy' | 'add' }

/** A set of ids whose changes can be read immediately, before the next render. */
function useIds() {
  const [ids, setIds] = useState<ReadonlySet<string>>(new Set())
  const now = useRef(ids)
  function change(next: ReadonlySet<string>) {
    now.current = next
    setIds(next)
  }
  return {
    ids,
    has: (id: string) => now.current.has(id),
    add: (id: string) => change(new Set([...now.current, id])),
    remove: (id: string) => change(new Set([...now.current].filter((other) => other !== id))),
  }
}

const today = () => isoDate(new Date())

/** The operator's actions on the cards of the day. */
export function useDailyPicks({ adapter }: Pick<Autonomy, 'adapter'>) {
  const navigate = useNavigate()
  const [boardOpen, setBoardOpen] = useState(true)
  const [dialog, setDialog] = useState<PickDialog | null>(null)
  /** The dialog that is open now. A response may arrive after another dialog was opened. */
  const openDialog = useRef(dialog)
  const opened = useIds()
  const busy = useIds()
  const leaving = useIds()
  /** The cards that are fading out, each with the function that then puts it off. */
  const leaves = useRef(new Map<string, () => void>())

  // Puts off the picks whose cards are still fading when the page closes.
  useEffect(() => {
    const pending = leaves.current
    return () => {
      for (const leave of pending.values()) leave()
    }
  }, [])

  // Automatic changes are made only while the operator is here and can undo them.
  const [day, setDay] = useState(today)
  useReadOnReturn(useCallback(() => setDay(today()), []))
  useEffect(() => void adapter.autoRun().catch(() => {}), [adapter, day])

  function open(next: PickDialog | null) {
    openDialog.current = next
    setDialog(next)
  }
  const isStillOpen = () => openDialog.current === dialog
  const close = () => {
    if (isStillOpen()) open(null)
  }

  async function once(id: string, act: () => Promise<void>) {
    if (busy.has(id)) return
    busy.add(id)
    try {
      await act()
    } finally {
      busy.remove(id)
    }
  }

  /** If a change needs an approval, opens the dialog in which it can be given. */
  function tell(result: ActionResult, source: string, pick: DailyPick) {
    if (result.ok || result.why !== 'held' || !isStillOpen()) showResult(result, source)
    else open({ type: 'approve', pick, held: result })
  }

  async function putOff(id: string) {
    const result = await adapter.putOff(id)
    leaving.remove(id)
    showResult(result, 'home_pick_later')
    // After a refusal, the automatic run could make the very change that was to be put off.
    if (result.ok) await adapter.autoRun()
  }

  return {
    boardOpen,
    setBoardOpen,
    dialog,
    open,
    close,
    openCards: opened.ids,
    toggle: ({ id }: DailyPick) => (opened.has(id) ? opened.remove(id) : opened.add(id)),
    busy: busy.ids,
    leaving: leaving.ids,

    start: (pick: DailyPick) =>
      once(pick.id, async () => {
        setBoardOpen(true)
        const outcome = await adapter.start(pick.id)
        if (outcome.kind === 'generate') void openGenerateWith(navigate, outcome.words)
        if (outcome.kind === 'mission') {
          useMissions.getState().open(outcome.mission, {
            ...outcome.context,
            from: 'home',
            onDone: () => void adapter.markDone(pick.id),
          })
        }
        if (outcome.kind === 'review') open({ type: 'approve', pick })
        if (outcome.kind === 'done') tell(outcome.result, 'home_pick', pick)
      }),
    approve: (pick: DailyPick) =>
      once(pick.id, async () => {
        const result = await adapter.approve(pick.id, pick.receipt)
        const isGone = !result.ok && result.why === 'nothing'
        if (isGone) toast.info(COMPANY_COPY.board.gone)
        const shown = openDialog.current
        const isShown = shown?.type === 'approve' && shown.pick.id === pick.id
        // The dialog is outdated now, even if it was closed and reopened in the meantime.
        if (isShown && (result.ok || isGone || isOutdated(result))) open(null)
        tell(result, 'home_pick_approve', pick)
      }),
    undo: (id: string) =>
      once(id, async () => {
        const entry = adapter.getSnapshot().log.find((one) => one.id === id)
        const again = () => adapter.undo(id)
        const result = await again()
        if (result.ok) close()
        const held = entry && { what: APPROVALS_COPY.undoOf(entry.text), again }
        showResult(result, 'home_pick_undo', held)
      }),
    later({ id }: DailyPick) {
      if (leaves.current.has(id)) return
      const leave = () => {
        clearTimeout(timer)
        leaves.current.delete(id)
        void putOff(id)
      }
      const timer = setTimeout(leave, HOME_LEAVE_MS)
      leaves.current.set(id, leave)
      leaving.add(id)
    },
  }
}
