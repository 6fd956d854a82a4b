import type { Team } from '@plivan/contract/records/account.ts'
import type { BillingVisible } from '@plivan/contract/records/billing.ts'
import { useQuery } from '@tanstack/react-query'
import { planName } from '../../account/entry/plan-catalogue.ts'
import { useBilling, visibleBilling } from '../../account/entry/use-billing.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { team } from '../../core/reads/team.ts'
import { OutLink } from '../../kit/buttons/out-link.tsx'
import { Card, CardHeader, CardMeta, CardTitle } from '../../kit/layout/card.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { List } from '../../kit/tables/list.tsx'
import { RowsSkeleton } from '../../kit/tables/row.tsx'
import { Note } from '../../kit/text/note.tsx'
import { num } from '../../lib/figures.ts'
import { ReadError } from '../parts/read-error.tsx'
import { SettingsRow } from '../parts/settings-row.tsx'
import { SettingsView, ViewHead } from '../parts/settings-view.tsx'
import { ApprovalPolicyCard } from './approval-policy-card.tsx'
import { MemberRow } from './member-row.tsx'
import { TEAM_COPY as COPY } from './team-copy.ts'

/** The members of the company, and which of their changes need an approval. */
export function SettingsTeam() {
  // Members are added in the browser, so the team is reloaded when the operator returns.
  const read = useQuery({ ...team, staleTime: 0 }, queryClient)
  const billing = visibleBilling(useBilling())
  const included = billing?.seats.included
  const note = [
    billing && typeof included === 'number' && COPY.includes(planName(billing.plan), included),
    COPY.membersCan,
  ]

  return (
    <SettingsView data-testid="settings-team">
      <ViewHead title={COPY.title} />
      <ReadError read={read} title={COPY.loadFailed} />
      <Card data-testid="team-people">
        <CardHeader>
          <CardTitle>{COPY.people}</CardTitle>
          {read.data && (
            <CardMeta className="ml-0" data-testid="team-seats">
              {peopleLine(read.data, billing)}
            </CardMeta>
          )}
        </CardHeader>
        <List className="pb-2">
          {read.isPending && <RowsSkeleton round />}
          {read.data && <People team={read.data} />}
        </List>
      </Card>
      <ApprovalPolicyCard />
      <Note data-testid="team-note">{note.filter(Boolean).join(' ')}</Note>
    </SettingsView>
  )
}

const totalOf = ({ members, total }: Team) => Math.max(total ?? 0, members.length)

function peopleLine(read: Team, billing: BillingVisible | null) {
  const { used = 0, limit = null } = billing?.seats ?? {}
  return limit === null ? COPY.members(num(totalOf(read))) : COPY.seats(num(used), num(limit))
}

function People({ team: read }: { team: Team }) {
  const { members, manageUrl } = read
  const total = totalOf(read)
  return (
    <>
      {members.length === 0 && (
        <EmptyState size="compact" icon={<Icon name="users" />} title={COPY.emptyTitle} />
      )}
      {members.map((member) => (
        <MemberRow key={member.id} member={member} />
      ))}
      {total > members.length && (
        <Note data-testid="team-more" className="px-(--card-pad) py-2.5">
          {COPY.showing(num(members.length), num(total))}
        </Note>
      )}
      {manageUrl && (
        <SettingsRow
          data-testid="team-invite"
          className="min-h-14"
          icon="user"
          title={COPY.invite.title}
          sub={COPY.invite.sub}
        >
          <OutLink href={manageUrl} icon="external" size="sm" data-testid="team-invite-link">
            {COPY.invite.button}
          </OutLink>
        </SettingsRow>
      )}
    </>
  )
}
