import { AutonomyModal } from '../../../suggestions/entry/autonomy-modal.tsx'
import type { Autonomy } from '../../../suggestions/entry/autonomy.ts'
import { showResult } from '../../../work/answers/show-result.ts'
import { AddTaskDialog } from './add-task-dialog.tsx'
import { ApproveDialog, ReceiptDialog } from './change-dialog.tsx'
import type { useDailyPicks } from './use-daily-picks.ts'
import { WhyModal } from './why-dialog.tsx'

interface PickDialogsProps {
  autonomy: Autonomy
  picks: ReturnType<typeof useDailyPicks>
}

/** The dialog that the board or the log has opened. */
export function PickDialogs({ autonomy, picks }: PickDialogsProps) {
  const { adapter, rules } = autonomy
  const { dialog, close } = picks
  switch (dialog?.type) {
    case 'approve':
      return <ApproveDialog pick={dialog.pick} held={dialog.held} picks={picks} />
    case 'receipt':
      return (
        <ReceiptDialog
          // A colleague may undo the change while the dialog is open.
          entry={autonomy.log.find(({ id }) => id === dialog.entry.id) ?? dialog.entry}
          picks={picks}
        />
      )
    case 'why':
      return <WhyModal rules={rules} onClose={close} />
    case 'add':
      return <AddTaskDialog onAdd={(task) => adapter.addOwn(task)} onClose={close} />
    case 'autonomy':
      return (
        <AutonomyModal
          autonomy={autonomy}
          onClose={close}
          onSave={async (changes) => {
            const saved = await adapter.save(changes)
            showResult(saved, 'home_autonomy')
            if (!saved.ok) return
            close()
            await adapter.autoRun()
          }}
        />
      )
    case undefined:
      return null
  }
}
