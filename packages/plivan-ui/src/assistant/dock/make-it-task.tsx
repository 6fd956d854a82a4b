import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { useChatPageName } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { taskSourceState } from '../../work/start/task-source.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import { makeTask } from '../conversation/make-task.ts'
import type { ItemOf } from '../skills/conversation-items.ts'

const COPY = ASSISTANT_COPY.task

/** Turns a message to the assistant into a chat, and then links to it. */
export function MakeItTask({ item }: { item: ItemOf<'user'> }) {
  const page = useChatPageName()
  const { task } = item
  const line = 'flex items-center gap-1.5 text-12 text-ink-3'
  switch (task.status) {
    case 'idle':
      return (
        <button
          type="button"
          title={COPY.title(page)}
          onClick={() => void makeTask(item)}
          className={`${line} rounded-xs px-1 transition-colors duration-micro hover:text-ink-1`}
        >
          <Icon name="tasks" size={13} />
          {COPY.label}
        </button>
      )
    case 'creating':
      return (
        <output className={line}>
          <Spinner size="sm" />
          {COPY.creating}
        </output>
      )
    case 'created':
      return (
        <output className={line}>
          <Icon name="check" size={13} className="text-green-text" />
          {COPY.created(task.number)} ·
          <Link
            to={ROUTES.task(task.id)}
            state={taskSourceState('assistant')}
            className="font-medium text-blue-text hover:underline"
          >
            {COPY.open}
          </Link>
        </output>
      )
    case 'error':
      return (
        <p role="alert" className="text-right text-12 text-red-text">
          {task.message || COPY.failed} ·{' '}
          <Button variant="link" className="text-12" onClick={() => void makeTask(item)}>
            {COPY.retry}
          </Button>
        </p>
      )
  }
}
