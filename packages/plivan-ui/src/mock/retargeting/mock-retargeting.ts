import { derive } from '../../core/adapters/derive.ts'
import type { RetargetingAdapter } from '../../flows/entry/retargeting.ts'
import {
  createFlow,
  saveSignupForm,
  setAds,
  setStepText,
  setTrigger,
  setWait,
  testSend,
  toggleSignup,
  turnOff,
  turnOn,
  undoTurnOn,
} from './flow-changes.ts'
import { loadPanelEvents, loadPanelPeopleCount } from './panel-reads.ts'
import { useRetargetingStore } from './retargeting-store.ts'

const { getState, setState } = useRetargetingStore

/** The sample shop's follow-ups, in the format of a real shop. */
export function createMockRetargetingAdapter(): RetargetingAdapter {
  return {
    ...derive([useRetargetingStore], getState),
    load: async () => getState(),

    turnOn: async (flowId, undoable) => turnOn(flowId, undoable),
    turnOff: async (flowId) => turnOff(flowId),
    undoTurnOn: async (flowId) => undoTurnOn(flowId),
    createFlow: async (templateId) => createFlow(templateId),
    setWait: async (flowId, index, amount, unit) => setWait(flowId, index, amount, unit),
    setStepText: async (flowId, index, patch) => setStepText(flowId, index, patch),
    setTrigger: async (flowId, choice) => setTrigger(flowId, choice),
    testSend: async (_flowId, _index, _channel, to) => testSend(to),

    setAds: async (flowId, input) => setAds(flowId, input),
    // There is no real ad account in which the ads would have to be created first.
    runAds: async (flowId) => turnOn(flowId),
    loadAdsSources: async () => {},

    loadPanelProjects: async () => {},
    loadPanelEvents: async (projectId, search) => loadPanelEvents(projectId, search),
    loadPanelPeopleCount: async (trigger) => loadPanelPeopleCount(trigger),

    toggleSignup: async () => toggleSignup(),
    saveSignupForm: async (form) => saveSignupForm(form),

    selectStep: (flowId, index) =>
      setState(({ selected }) => ({ selected: { ...selected, [flowId]: index } })),
    toggleNumbers: () => setState(({ numbers }) => ({ numbers: !numbers })),
    clearFresh: () => setState({ fresh: null }),
  }
}
