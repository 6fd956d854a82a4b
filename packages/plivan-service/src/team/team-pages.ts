import { html } from 'hono/html'
import { z } from 'zod'
import {
  type Account,
  addressesOf,
  approvesAs,
  blankMember,
  blankOrganization,
  findAccount,
  membersOf,
} from '../accounts/account.ts'
import { addressKey, isAddress } from '../accounts/address.ts'
import { pageVisitor, pageToken } from '../accounts/page-visitor.ts'
import { passOnWork } from '../accounts/pass-on-work.ts'
import { ownerOf } from '../billing/billing-account.ts'
import type { App, Service } from '../module.ts'
import { errorLine, type Html, mark, notePage, page } from '../pages/page.ts'
import { START_ANSWERS } from '../sign-up/start-answers.ts'
import { slotId } from '../state/state-slots.ts'
import type { Change, Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'

const FormSchema = z.object({
  act: z.enum(['add', 'role', 'suspend', 'welcome', 'remove']),
  member: z.string().default(''),
  role: z.enum(['admin', 'manager', 'member']).default('member'),
  name: z.string().default(''),
  email: z.string().default(''),
})
type Form = z.output<typeof FormSchema>

export const teamUrl = (service: Service, accountId: string) =>
  `${service.url()}/team/${pageToken(service, 'team', accountId)}`

/** The web page on which people are added to an organisation, removed, and given their roles. */
export function teamPages(app: App, service: Service) {
  const { store } = service
  app.on(['GET', 'POST'], '/team/:token', async ({ req, html: answer }) => {
    const form = req.method === 'POST' ? FormSchema.parse(await req.parseBody()) : undefined
    const reader = pageVisitor(service, 'team', req.param('token'))
    const organization = reader && store.get('organizations', reader.organizationId)
    // A reader who was removed while the page was open has no team any more.
    if (!reader || !organization?.platform) {
      return answer(notePage('This page is gone', 'Open it again.'), 404)
    }
    const mayChange = approvesAs(reader) !== 'member'
    const problem = form && mayChange ? changeTeam(service, organization, form) : undefined
    const members = membersOf(store, organization.id)
    return answer(teamPage({ name: organization.name, members, mayChange, problem }))
  })
}

/** Returns a sentence for the reader if the change was refused. */
function changeTeam({ store }: Service, organization: Stored<'organizations'>, form: Form) {
  if (form.act === 'add') return addMember(store, organization, form)
  const member = store.get('accounts', form.member)
  const isHere = member?.organizationId === organization.id
  // The button was pressed twice, or in another window too.
  if (form.act === 'remove' && !isHere) return undefined
  if (!isHere || member.ownsOrganization) {
    return 'This person cannot be changed here.'
  }
  store.commit((change) => {
    if (form.act === 'role') {
      const { role: _, ...plain } = member
      change.put('accounts', form.role === 'member' ? plain : { ...plain, role: form.role })
      return
    }
    if (form.act === 'welcome') {
      change.put('accounts', { ...member, suspended: false })
      return
    }
    if (form.act === 'suspend') change.put('accounts', { ...member, suspended: true })
    else leave(store, change, member)
    for (const session of store.all('sessions')) {
      if (session.accountId === member.id) change.put('sessions', { ...session, ended: true })
    }
  })
  return undefined
}

/**
 * Removes a member, who keeps the account and gets a new organisation. The owner of the old one
 * takes over their work.
 */
function leave(store: Store, change: Change, leaving: Account) {
  const left = store.get('organizations', leaving.organizationId)
  if (left) {
    const removed = [...(left.removed ?? []), ...addressesOf(leaving)]
    change.put('organizations', { ...left, removed })
  }
  const owner = ownerOf(store, leaving.organizationId)
  if (owner) passOnWork(store, change, leaving, owner.id)
  const { role: _role, title: _title, ...member } = leaving
  const { id } = change.put('organizations', blankOrganization(change.newId('organization')))
  const free = { organizationId: id, ownsOrganization: true, suspended: false }
  change.put('accounts', { ...member, ...free })
}

function addMember(store: Store, organization: Stored<'organizations'>, { name, email }: Form) {
  const { id: organizationId, seats, removed = [] } = organization
  const address = addressKey(email)
  if (!name.trim() || !isAddress(address)) return 'A new person needs a name and an email address.'
  const known = findAccount(store, address)
  if (known?.organizationId === organizationId) return undefined
  const theirs = new Set(known ? addressesOf(known) : [address])
  const wasHere = removed.some((out) => theirs.has(out))
  if (known && !(wasHere && isIdle(store, known))) return 'Somebody has this address already.'
  if (seats !== null && membersOf(store, organizationId).length >= seats) {
    return 'All seats are taken.'
  }
  store.commit((change) => {
    const id = known?.id ?? change.newId('account')
    const person = known ?? blankMember({ id, email: address, name: name.trim(), organizationId })
    change.put('accounts', { ...person, organizationId, ownsOrganization: false })
    if (!wasHere) return
    // Removes start steps that they left half-finished in their own shop, and would see here again.
    change.remove('stateSlots', slotId(id, START_ANSWERS))
    const stillOut = removed.filter((out) => !theirs.has(out))
    change.put('organizations', { ...organization, removed: stillOut })
  })
  return undefined
}

/** The tables in which a person's own shop can have records. Bought credits outlast its plan. */
const OWNED = [
  'tickets',
  'products',
  'libraryItems',
  'stickers',
  'projects',
  'flows',
  'creditEntries',
] as const

/** Whether a former member would lose nothing by coming back. */
function isIdle(store: Store, { organizationId }: Account) {
  const owned = OWNED.flatMap((table): { organizationId: string }[] => store.all(table))
  const isEmpty = owned.every((record) => record.organizationId !== organizationId)
  return store.get('organizations', organizationId)?.plan === 'free' && isEmpty
}

interface TeamPage {
  name: string
  members: Account[]
  /** True for admins and the owner. */
  mayChange: boolean
  problem: string | undefined
}

const teamPage = ({ name, members, mayChange, problem }: TeamPage) =>
  page(
    'Team',
    html`<main class="letters">
      <header>
        ${mark}
        <div>
          <h1>Team</h1>
          <p class="quiet">${name}</p>
        </div>
      </header>
      ${
        mayChange
          ? addLetter(problem)
          : html`<p class="quiet" style="margin-bottom: 16px">
              To add or remove somebody, ask the owner or an admin.
            </p>`
      }
      ${members.map((member) => memberLetter(member, mayChange && !member.ownsOrganization))}
    </main>`,
  )

const addLetter = (problem?: string) =>
  html`<form class="letter" method="post">
    <h2 style="margin-top: 0">Add somebody</h2>
    <p>Ask them to log in with this email. No invitation is sent.</p>
    <div class="row" style="margin-top: 16px">
      <input name="name" placeholder="Name" aria-label="Name" required />
      <input name="email" type="email" placeholder="Email" aria-label="Email" required />
      <button name="act" value="add">Add</button>
    </div>
    ${errorLine(problem)}
  </form>`

const memberLetter = (member: Account, mayChange: boolean): Html =>
  html`<form class="letter" method="post" aria-label="${member.name}">
    <header>
      <b>${member.name}</b>
      <span class="quiet">${standingOf(member)}</span>
    </header>
    <p>${[member.email, member.title].filter(Boolean).join(' · ')}</p>
    ${mayChange ? controls(member) : ''}
  </form>`

const standingOf = ({ ownsOrganization, role, suspended }: Account) =>
  [ownsOrganization ? 'owner' : (role ?? 'member'), ...(suspended ? ['suspended'] : [])].join(', ')

const controls = ({ id, role, suspended }: Account) =>
  html`<input type="hidden" name="member" value="${id}" />
    <div class="row" style="margin-top: 16px">
      <select name="role" aria-label="Role">
        ${['admin', 'manager', 'member'].map(
          (name) => html`<option ${name === (role ?? 'member') ? 'selected' : ''}>${name}</option>`,
        )}
      </select>
      <button name="act" value="role">Save</button>
      <button name="act" value="${suspended ? 'welcome' : 'suspend'}">
        ${suspended ? 'Let in again' : 'Suspend'}
      </button>
      <button name="act" value="remove">Remove</button>
    </div>`
