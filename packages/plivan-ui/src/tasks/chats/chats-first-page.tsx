import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { ChatVisual } from '../../frame/first-pages/chat-visual.tsx'
import {
  FirstPage,
  FirstPageQuiet,
  trackFirstPageCta,
} from '../../frame/first-pages/first-page.tsx'
import { FIRST_RUN_COPY } from '../../frame/first-pages/first-run-copy.ts'
import { TOUR_ANCHORS } from '../../frame/tour-anchors.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'

const COPY = FIRST_RUN_COPY.chat

/** Greets a company that has no chats yet. */
export const ChatsFirstPage = ({ onExample }: { onExample: () => void }) => (
  <FirstPage
    page="tasks"
    kicker={COPY.kicker}
    title={COPY.title}
    points={COPY.points}
    visual={<ChatVisual />}
    anchors={{ cta: TOUR_ANCHORS.tasksFirstCta, visual: TOUR_ANCHORS.tasksFirstVisual }}
    primary={
      <Button asChild variant="primary" size="lg">
        <Link
          to={ROUTES.tasksNew}
          onClick={() => trackFirstPageCta('tasks', 'primary', 'start_chat')}
        >
          <Icon name="ai-create" />
          {COPY.cta}
        </Link>
      </Button>
    }
    quiet={
      <FirstPageQuiet
        onClick={() => {
          trackFirstPageCta('tasks', 'quiet', 'begin_with_example')
          onExample()
        }}
      >
        {COPY.quiet}
      </FirstPageQuiet>
    }
  />
)
