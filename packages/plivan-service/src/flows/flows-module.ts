import {
  CreateFlowSchema,
  FLOW_STEP_BODY_MAX,
  FLOW_STEP_CTA_MAX,
  FLOW_STEP_PARAGRAPH_MAX,
  FLOW_STEP_TITLE_MAX,
  type FlowStep,
  flowStepOf,
  type FlowTestAnswer,
  FlowTestSchema,
  type StoredFlow,
  UpdateFlowSchema,
} from '@plivan/contract/records/flow.ts'
import { META_RANGES } from '@plivan/contract/records/insights.ts'
import { z } from 'zod'
import { demoId } from '../accounts/demo-accounts.ts'
import { refuse } from '../http/refuse.ts'
import { createApprovals } from '../meta/approvals/approvals.ts'
import type { Call, Service, ServiceModule } from '../module.ts'
import { isRecording, senderOf } from '../session/sender.ts'
import type { Change } from '../store/store.ts'
import { FIRST_FLOWS } from './first-flows.ts'
import { openFlowBooks } from './flow-books.ts'
import { readUnsubscribes } from './flow-people.ts'
import { isMessage } from './journey.ts'
import { letterOf } from './letters.ts'
import { panelRoutes } from './panel-routes.ts'
import { createRewriter } from './rewrite.ts'
import { createFlowRuns } from './run-flow-ads.ts'
import { shopPage } from './shop-page.ts'
import { deliverLetter, LETTER_STEP } from './sign-up.ts'
import { answerOf, changed, type FlowRecord, withCreativeInUse } from './stored-flow.ts'
import { unsubscribePage } from './unsubscribe-page.ts'

const SHOPS = ['company@fernandember.example', 'paying@mail.example']
const DAY_MS = 24 * 60 * 60_000

/** Follows up on people who left the shop, by email, by text and with ads. */
export function createFlowsModule(service: Service): ServiceModule {
  const { store, now } = service
  const approvals = createApprovals(service)
  const runs = createFlowRuns(service, approvals)

  const flowsOf = ({ organization }: Call) =>
    store
      .all('flows')
      .filter(({ organizationId }) => organizationId === organization.id)
      .map((flow) => withCreativeInUse(store, flow))

  function flowOf(call: Call & { param: (name: 'id') => string }) {
    const flow = store.get('flows', call.param('id'))
    return flow?.organizationId === call.organization.id
      ? withCreativeInUse(store, flow)
      : refuse('NOT_FOUND', 'This flow is gone.')
  }

  return {
    name: 'flows',
    records: {
      edition: 1,
      tables: ['flows', 'flowTests', 'leavings', 'signups'],
      madeFrom: ['accounts'],
    },
    seed(change) {
      for (const email of SHOPS) seedFlows(change, demoId('organization', email))
    },
    routes: {
      ...panelRoutes(service),
      'GET /api/flows': (call) => ({ flows: flowsOf(call).map(answerOf) }),
      'POST /api/flows'(call): StoredFlow {
        const { ads: _, triggerDef = null, ...body } = call.body(CreateFlowSchema)
        const held = flowsOf(call).find(({ template }) => template && template === body.template)
        if (held) refuse('DUPLICATE', 'Your shop has this flow already.', { flowId: held.id })
        return store.commit((change) => {
          const blank = { id: change.newId('flow'), organizationId: call.organization.id }
          const flow = { ...blank, ...body, triggerDef, ads: null, chapters: [], madeAudiences: [] }
          return answerOf(change.put('flows', changed(flow, {}, change.at)))
        })
      },
      'PATCH /api/flows/:id'(call): StoredFlow {
        const flow = flowOf(call)
        const body = call.body(UpdateFlowSchema)
        if (body.steps?.some((step) => isTooLong(flowStepOf(step))))
          refuse('VALIDATION', 'This text is too long.')
        const turnsOn = body.status === 'live' && flow.status !== 'live'
        if (turnsOn && flow.channels[0] !== 'ads' && !flow.triggerDef) {
          refuse('VALIDATION', 'Pick the event that starts this flow first.')
        }
        const request = { status: 'live', steps: flow.steps }
        const approval = turnsOn
          ? approvals.expectApproval(call, { rule: 'flow', request, subjectId: flow.id })
          : undefined
        return store.commit((change) => {
          if (approval) change.remove('heldChanges', approval)
          return answerOf(change.put('flows', changed(flow, body, change.at)))
        })
      },
      'POST /api/flows/:id/ads/run': (call) => runs.run(call, flowOf(call)),

      'GET /api/flows/sends'(call) {
        const { hours } = call.query(z.object({ hours: z.coerce.number().positive() }))
        return { items: openFlowBooks(service, call).recent(hours) }
      },
      'GET /api/flows/:id/sends': (call) => openFlowBooks(service, call).sends(flowOf(call)),
      'GET /api/flows/results'(call) {
        const { range } = call.query(z.object({ range: z.enum(META_RANGES) }))
        return openFlowBooks(service, call).results(range)
      },
      'POST /api/flows/:id/steps/:index/test'(call): FlowTestAnswer {
        const flow = flowOf(call)
        const { channel, to: phone } = call.body(FlowTestSchema)
        const stepIndex = Number(call.param('index'))
        const stored = flow.steps[stepIndex]
        const step = stored && flowStepOf(stored)
        if (!step || !isMessage(step) || step.t !== channel) {
          return refuse('CONFLICT', 'This step has changed meanwhile.')
        }
        const { sendMode: mode, sendReadiness } = senderOf(call.organization)
        const to = channel === 'email' ? call.account.email : (phone ?? '')
        if (mode !== 'log' && sendReadiness?.[channel] === false) {
          return { mode, status: 'skipped', reason: 'no_provider', to }
        }
        if (readUnsubscribes(store, flow.organizationId)(to, now())) {
          return { mode, status: 'suppressed', reason: null, to }
        }
        const status = isRecording(call.organization) ? 'logged' : 'delivered'
        store.commit((change) => {
          const { id: flowId, name: flowName, organizationId } = flow
          const send = {
            flowId,
            flowName,
            organizationId,
            stepIndex,
            channel,
            toAddress: to,
            status,
          }
          change.put('flowTests', { id: change.newId('test'), ...send })
          const letter = letterOf(service, step, to, call.organization)
          change.put('mails', { id: change.newId('mail'), ...letter })
        })
        return { mode, status: status === 'logged' ? status : 'sent', reason: null, to }
      },
    },
    answerQuestion: createRewriter(),
    steps: { [LETTER_STEP]: (change, step) => deliverLetter(service, change, step) },
    controls: { 'flows/refuse-run': runs.control },
    pages(app) {
      unsubscribePage(app, service)
      shopPage(app, service)
    },
  }

  function seedFlows(change: Change, organizationId: string) {
    for (const { since, triggerDef, ...first } of FIRST_FLOWS) {
      const flow: FlowRecord = {
        ...first,
        id: change.newId('flow'),
        organizationId,
        triggerDef,
        ads: null,
        status: since ? 'live' : 'draft',
        chapters: [],
        madeAudiences: [],
      }
      const from = new Date(now() - (since ?? 3) * DAY_MS).toISOString()
      change.put('flows', changed(flow, {}, from), from)
    }
  }
}

/** Whether a message exceeds the length limits. The pages enforce the same limits. */
function isTooLong(step: FlowStep) {
  if (!isMessage(step)) return false
  const { title, body = [] } = step
  const cta = step.t === 'email' ? (step.cta ?? '') : ''
  return (
    title.length > FLOW_STEP_TITLE_MAX ||
    cta.length > FLOW_STEP_CTA_MAX ||
    body.join('').length > FLOW_STEP_BODY_MAX ||
    body.some((paragraph) => paragraph.length > FLOW_STEP_PARAGRAPH_MAX)
  )
}
