import type { TaskThread as Thread } from './assembly/build-thread.ts'
import { EntryView, type ThreadView } from './entry-views.tsx'

interface TaskThreadProps {
  thread: Thread
  view: ThreadView
}

/** Everything that was said and made in a chat. */
export const TaskThread = ({ thread, view }: TaskThreadProps) =>
  thread.items.map((entry) => (
    <div key={entry.key} data-entry={entry.kind} data-key={entry.key} className="empty:hidden">
      <EntryView entry={entry} view={view} />
    </div>
  ))
