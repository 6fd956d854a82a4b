import type { CreateFlow, FlowTest, UpdateFlow } from '@plivan/contract/records/flow.ts'
import { holds } from './holds.ts'
import { ask, recoverCreated, recoverAnswer } from './request.ts'

// Most pages never make these calls, so their schemas are loaded with the first call.
const flows = () => import('@plivan/contract/records/flow.ts')
const panel = () => import('@plivan/contract/records/panel.ts')

const list = async () => ask((await flows()).FlowsSchema, 'GET /api/flows')

export const flowCalls = {
  flows: {
    list,
    /** `known` contains the ids of the earlier flows, to find the new one if its answer is lost. */
    create: async (body: CreateFlow, known: ReadonlySet<string>) =>
      recoverCreated(ask((await flows()).StoredFlowSchema, 'POST /api/flows', { body }), async () =>
        (await list()).flows.find(
          ({ id, template }) => !known.has(id) && template === body.template,
        ),
      ),
    update: async (id: string, body: UpdateFlow) =>
      recoverAnswer(
        ask((await flows()).StoredFlowSchema, 'PATCH /api/flows/:id', { params: { id }, body }),
        async () => (await list()).flows.find((flow) => flow.id === id),
        (flow) => holds(flow, body),
      ),
    runAds: async (id: string, body: { dryRun: boolean }) =>
      ask((await flows()).FlowAdRunSchema, 'POST /api/flows/:id/ads/run', { params: { id }, body }),
    /** Null if the server does not count results. */
    results: async (range: string) =>
      (await ask((await flows()).FlowResultsSchema.nullish(), 'GET /api/flows/results', {
        query: { range },
      })) ?? null,
    recentSends: async (hours: number) =>
      ask((await flows()).RecentSendsSchema, 'GET /api/flows/sends', { query: { hours } }),
    sends: async (id: string) =>
      ask((await flows()).FlowSendsSchema, 'GET /api/flows/:id/sends', { params: { id } }),
    testSend: async (id: string, index: number, body: FlowTest) =>
      ask((await flows()).FlowTestAnswerSchema, 'POST /api/flows/:id/steps/:index/test', {
        params: { id, index },
        body,
      }),
  },
  /** The shop's own analytics, whose events start the flows. */
  panel: {
    projects: async () => ask((await panel()).PanelProjectsSchema, 'GET /api/panel/projects'),
    events: async (query: { projectId: string; search?: string; limit: number; offset?: number }) =>
      ask((await panel()).PanelEventsSchema, 'GET /api/panel/events', { query }),
    peopleCount: async (query: { projectId: string; event: string; days: number }) =>
      ask((await panel()).PanelPeopleCountSchema, 'GET /api/panel/people-count', { query }),
  },
}
