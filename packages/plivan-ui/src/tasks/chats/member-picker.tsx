import { useQuery } from '@tanstack/react-query'
import { useEffect } from 'react'
import { currentPath } from '../../core/analytics/track.ts'
import { queryClient, refetchQuery } from '../../core/reads/query-client.ts'
import { team } from '../../core/reads/team.ts'
import { ROUTES } from '../../core/routes.ts'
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
import { showOwnChats } from '../entry/own-chats.ts'
import { taskPageOf } from '../generating/task-page.ts'
import { CHAT_COPY } from './chats-copy.ts'
import { pickableMembers } from './pickable-members.ts'

const COPY = CHAT_COPY.side.member
const MINE = '__mine__'

interface MemberPickerProps {
  /** Receives the name of the colleague shown, or null for the operator's own chats. */
  onMemberName: (name: string | null) => void
  onPick: (() => void) | undefined
}

/** Shows the chats of another member in place of the operator's own. */
export function MemberPicker({ onMemberName, onPick }: MemberPickerProps) {
  const { data, isError: failed } = useQuery(team, queryClient)
  const ownId = usePlivan(({ session }) => session?.user.id)
  const member = usePlivan(({ boardFilter }) => boardFilter.member)
  const colleagues = pickableMembers(data?.members ?? [], ownId)
  const known = colleagues.find(({ id }) => id === member)
  const memberName = member ? (known?.name ?? COPY.other) : null
  useEffect(() => onMemberName(memberName), [onMemberName, memberName])
  useEffect(() => leaveChats, [])
  const isEmpty = usePlivan(({ tickets }) => Object.keys(tickets).length === 0)
  useEffect(() => {
    if (isEmpty) void leaveRemovedMember()
  }, [isEmpty])

  return (
    <div className="px-2.5">
      <Select
        value={member ?? MINE}
        disabled={!data}
        onValueChange={(id) => {
          onPick?.()
          void showChatsOf(id === MINE ? undefined : id)
        }}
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
          {/* For a big team, the server does not list every member. */}
          {member && !known && <SelectItem value={member}>{COPY.other}</SelectItem>}
        </SelectContent>
      </Select>
      {failed && !data && (
        <p role="status" className="px-3 text-12 text-ink-3">
          {COPY.loadFailed}
        </p>
      )}
    </div>
  )
}

/**
 * Shows the operator's own chats again once the chats pages are left, because other pages count
 * what waits for the operator. The review window still needs the chats, and does this when it
 * closes.
 */
function leaveChats() {
  const path = currentPath()
  if (taskPageOf(path) === null && !path.startsWith(ROUTES.libraryReview)) showOwnChats()
}

/**
 * Returns to the operator's own chats if the member shown was removed from the team. Their chats
 * now belong to another member, so the list would be empty.
 */
async function leaveRemovedMember() {
  const { member } = usePlivan.getState().boardFilter
  if (!member) return
  await refetchQuery(team)
  const members = queryClient.getQueryData(team.queryKey)?.members
  const isSame = usePlivan.getState().boardFilter.member === member
  if (isSame && members?.every(({ id }) => id !== member)) showOwnChats()
}

async function showChatsOf(id: string | undefined) {
  const { boardFilter, loadBoard } = usePlivan.getState()
  await loadBoard({ ...boardFilter, member: id })
  const { boardFilter: asked, boardError } = usePlivan.getState()
  if (boardError === null || asked.member !== id) return
  // The list still shows the previous chats, so the filter returns to them.
  showFailure(COPY.chatsFailed(boardError), 'chat_list_member')
  void loadBoard(boardFilter)
}
