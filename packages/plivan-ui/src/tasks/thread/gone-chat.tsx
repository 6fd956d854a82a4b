import { useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useChatPageName } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { NO_WALK, wordsOf } from '../../work/questions/question-walk.ts'
import { useFollowupWords, writeFollowup } from '../compose/followup/followup-words.ts'
import { useComposeStore } from '../entry/compose-store.ts'
import { SHEET_COPY as COPY } from './sheet-copy.ts'

interface GoneChatProps {
  id: string
  onClose: () => void
}

/** Replaces a deleted chat, and offers to use its unsent text in a new one. */
export function GoneChat({ id, onClose }: GoneChatProps) {
  const page = useChatPageName()
  const navigate = useNavigate()
  const words = useUnsentWords(id)

  function takeAlong() {
    useComposeStore.getState().addWords(words)
    writeFollowup(id, '')
    usePlivan.getState().setWalk(id, NO_WALK)
    onClose()
    void navigate(ROUTES.tasks)
  }

  return (
    <EmptyState
      title={COPY.notFound}
      description={
        words && (
          <>
            {COPY.unsentKept}
            <q className="mt-2 line-clamp-4 whitespace-pre-line text-ink-1">{words}</q>
          </>
        )
      }
      action={
        <>
          {words && (
            <Button size="sm" variant="primary" onClick={takeAlong}>
              {COPY.useInNewChat}
            </Button>
          )}
          <Button size="sm" onClick={onClose}>
            {COPY.backTo(page)}
          </Button>
        </>
      }
    />
  )
}

/** The unsent text of the message box, and of the answers to a question. */
function useUnsentWords(id: string) {
  const written = useFollowupWords(id)
  const walk = usePlivan(({ walks }) => walks[id])
  return [...wordsOf(walk ?? NO_WALK), written.trim()].filter(Boolean).join('\n')
}
