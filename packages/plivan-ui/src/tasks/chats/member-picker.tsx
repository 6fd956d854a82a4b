import type { TeamMember } from '@plivan/contract/records/account.ts'
import { useEffect, useState } from 'react'
import { api } from '../../core/api/api.ts'
import { isAbortError } from '../../core/errors/abort.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from '../../kit/fields/select.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { CHAT_COPY } from './chats-copy.ts'
import { pickableMembers } from './pickable-members.ts'

const COPY = CHAT_COPY.side.member
const MINE = '__mine__'

interface MemberPickerProps {
  /** Is given the name of the shown colleague, or null for the operator's own chats. */
  onMemberName: (name: string | null) => void
}

/** Shows the chats of another member in place of the operator's own. */
export function MemberPicker({ onMemberName }: MemberPickerProps) {
  const { members, failed } = useTeam()
  const ownId = usePlivan(({ session }) => session?.user.id)
  const member = usePlivan(({ boardFilter }) => boardFilter.member)
  const colleagues = pickableMembers(members ?? [], ownId)
  const memberName = colleagues.find(({ id }) => id === member)?.name ?? null
  useEffect(() => onMemberName(memberName), [onMemberName, memberName])
  useEffect(() => showOwnChats, [])

  return (
    <div className="px-2.5">
      <Select
        value={member ?? MINE}
        disabled={members === null}
        onValueChange={(id) => void showChatsOf(id === MINE ? undefined : id)}
      >
        <SelectTrigger variant="ghost" aria-label={COPY.label} className="px-2.5 text-13">
          <span className="flex min-w-0 items-center gap-2.5">
            <Icon name="user" size={16} className="text-ink-3" />
            <span className="truncate">
              <SelectValue />
            </span>
          </span>
        </SelectTrigger>
        <SelectContent>
          <SelectItem value={MINE}>{COPY.mine}</SelectItem>
          {colleagues.map(({ id, name }) => (
            <SelectItem key={id} value={id}>
              {name}
            </SelectItem>
          ))}
        </SelectContent>
      </Select>
      {failed && (
        <p role="status" className="px-3 text-12 text-ink-3">
          {COPY.loadFailed}
        </p>
      )}
    </div>
  )
}

async function showChatsOf(id: string | undefined) {
  const { boardFilter, loadBoard } = usePlivan.getState()
  await loadBoard({ ...boardFilter, member: id })
  const { boardFilter: asked, boardError } = usePlivan.getState()
  if (boardError === null || asked.member !== id) return
  // The list still holds the chats that it held before.
  showFailure(COPY.chatsFailed(boardError), 'chat_list_member')
  void loadBoard(boardFilter)
}

/** Other pages count what waits for the operator, not for the member whose chats were looked at. */
function showOwnChats() {
  const { sessionStatus, boardFilter, loadBoard } = usePlivan.getState()
  if (boardFilter.member && sessionStatus === 'signed-in') {
    void loadBoard({ ...boardFilter, member: undefined })
  }
}

function useTeam() {
  const [members, setMembers] = useState<readonly TeamMember[] | null>(null)
  const [failed, setFailed] = useState(false)
  useEffect(() => {
    const reading = new AbortController()
    api.team(reading.signal).then(
      (team) => setMembers(team.members),
      (error: unknown) => !isAbortError(error) && setFailed(true),
    )
    return () => reading.abort()
  }, [])
  return { members, failed }
}
