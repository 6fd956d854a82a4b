import { PLATFORMS, SEND_MODES, SessionSchema } from '@plivan/contract/records/session.ts'
import { z } from 'zod'
import { findAccount } from '../accounts/account.ts'
import { DEMO_ACCOUNTS } from '../accounts/demo-accounts.ts'
import { FaultSchema } from '../http/faults.ts'
import { refuse } from '../http/refuse.ts'
import type { Control, Service, ServiceModule } from '../module.ts'

const MINUTE_MS = 60_000

const TimeSchema = z.object({
  minutes: z.number().default(0),
  hours: z.number().default(0),
  days: z.number().default(0),
})

const WhoSchema = z.object({ email: z.string().default(DEMO_ACCOUNTS[0]?.email ?? '') })

const StandingSchema = WhoSchema.extend({
  platform: z.enum(PLATFORMS).nullable().optional(),
  plan: z.string().nullable().optional(),
  subscription: z
    .object({ status: z.string(), graceUntil: z.string().nullable().default(null) })
    .nullable()
    .optional(),
  productAds: z.boolean().optional(),
  metaDryRun: z.boolean().optional(),
  sendMode: z.enum(SEND_MODES).optional(),
  sendReadiness: SessionSchema.shape.sendReadiness.optional(),
  senderUrl: z.string().nullable().optional(),
})

/**
 * Control calls for tests and demonstrations. Each is a POST to "/control/…" with a JSON body. The
 * page "/control" lists them, together with those of the other modules.
 */
export function createControlModule(service: Service): ServiceModule {
  const { store, faults, now } = service

  const sessionsOf = (email: string) => {
    const account = findAccount(store, email) ?? refuse('NOT_FOUND', `Nobody has ${email}.`)
    return store.all('sessions').filter((session) => session.accountId === account.id)
  }

  const controls: Record<string, Control> = {
    time: {
      about: 'Lets time pass: {"minutes": 5}, also "hours" and "days"',
      run(body) {
        const { minutes, hours, days } = body(TimeSchema)
        store.age((minutes + 60 * (hours + 24 * days)) * MINUTE_MS)
      },
    },
    'session/end': {
      about: 'Ends the sessions of {"email": …}, as if somebody had signed them out elsewhere',
      run(body) {
        const sessions = sessionsOf(body(WhoSchema).email)
        store.commit((change) => {
          for (const session of sessions) change.put('sessions', { ...session, ended: true })
        })
      },
    },
    'session/renew': {
      about: 'The next answer to {"email": …} brings a new session token',
      run(body) {
        const sessions = sessionsOf(body(WhoSchema).email)
        const renewAt = new Date(now()).toISOString()
        store.commit((change) => {
          for (const session of sessions) change.put('sessions', { ...session, renewAt })
        })
      },
    },
    standing: {
      about:
        'Changes what {"email": …} may do: "platform", "plan", "productAds", "metaDryRun", "subscription": {"status", "graceUntil"}; and its sender: "sendMode", "sendReadiness": {"email", "sms", "missing"}, "senderUrl"',
      run(body) {
        const { email, sendMode, sendReadiness, senderUrl, ...standing } = body(StandingSchema)
        const account = findAccount(store, email) ?? refuse('NOT_FOUND', `Nobody has ${email}.`)
        const organization = store.get('organizations', account.organizationId)
        if (!organization) return
        const sender = {
          ...organization.sender,
          ...(sendMode && { sendMode }),
          ...(sendReadiness !== undefined && { sendReadiness }),
          ...(senderUrl !== undefined && { senderUrl }),
        }
        const changed = { ...organization, ...standing, sender }
        store.commit((change) => change.put('organizations', changed))
      },
    },
    fault: {
      about:
        'Makes the answers of {"route": "GET /api/session"} fail, always or as many "times": {"kind": "refuse", "code", "message"}, "slow" with "ms", "page", or "hang" and "cut" with "afterBytes"',
      run: (body) => void faults.add(body(FaultSchema)),
    },
    'fault/clear': { about: 'Removes all faults', run: () => void faults.clear() },
    drop: {
      about: 'Drops the open connections of {"route": "/api/events/stream"}',
      run: (body) => faults.drop(body(z.object({ route: z.string() })).route),
    },
    'start-again': {
      about: 'Removes everything and makes the first records again',
      run: () => service.startAgain(),
    },
  }
  return { name: 'control', controls }
}
