import type { Team } from '@plivan/contract/records/account.ts'
import { z } from 'zod'
import { type Account, blankMember, findAccount, membersOf } from '../accounts/account.ts'
import { refuse } from '../http/refuse.ts'
import type { Call, Service, ServiceModule } from '../module.ts'
import { teamPages, teamUrl } from './team-pages.ts'

/** An organisation may have more members than the answer lists. */
const LISTED_MAX = 25

const GrowSchema = z.object({
  email: z.string().default('company@fernandember.example'),
  people: z.int().min(1).max(500).default(40),
})

/** Serves the list of an organisation's members, and the web page that changes it. */
export function createTeamModule(service: Service): ServiceModule {
  const { store } = service

  function teamOf({ account, organization }: Call): Team {
    // The owner comes first, then the member who sent the request, so that both are always listed.
    const rank = ({ id, ownsOrganization }: Account) =>
      ownsOrganization ? 0 : id === account.id ? 1 : 2
    const members = membersOf(store, organization.id).toSorted((a, b) => rank(a) - rank(b))
    return {
      members: members.slice(0, LISTED_MAX).map(memberOf),
      total: members.length,
      manageUrl: teamUrl(service, account.id),
    }
  }

  return {
    name: 'team',
    routes: { 'GET /api/team': teamOf },
    controls: {
      'team/grow': {
        about: 'Gives the organisation of {"email": …} as many members as "people" says',
        run(body) {
          const { email, people } = body(GrowSchema)
          const account = findAccount(store, email) ?? refuse('NOT_FOUND', `Nobody has ${email}.`)
          const organization = store.get('organizations', account.organizationId)
          const { length } = membersOf(store, account.organizationId)
          store.commit((change) => {
            if (organization && organization.seats !== null && organization.seats < people) {
              change.put('organizations', { ...organization, seats: people })
            }
            for (let number = length + 1; number <= people; number += 1) {
              const id = change.newId('account')
              const who = { id, email: `${id}@fernandember.example`, name: `Member ${number}` }
              change.put(
                'accounts',
                blankMember({ ...who, organizationId: account.organizationId }),
              )
            }
          })
        },
      },
    },
    pages: (app) => teamPages(app, service),
  }
}

const memberOf = (account: Account): Team['members'][number] => ({
  id: account.id,
  name: account.name,
  email: account.email,
  role: account.ownsOrganization ? 'owner' : (account.role ?? 'member'),
  title: account.title ?? null,
  status: account.suspended ? 'suspended' : 'active',
  isOwner: account.ownsOrganization,
  avatarUrl: account.avatar,
})
