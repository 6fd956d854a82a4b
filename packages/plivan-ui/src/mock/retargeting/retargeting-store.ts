import { create } from 'zustand'
import { emptyRetargetingData, type RetargetingSnapshot } from '../../flows/entry/snapshot.ts'
import { mockFlowFigures, mockFlows, mockSignupForm } from './mock-flows.ts'
import { MOCK_PANEL } from './mock-panel.ts'

type MockFlows = RetargetingSnapshot & Required<Pick<RetargetingSnapshot, 'panel' | 'sample'>>

const seed = (): MockFlows => ({
  ...emptyRetargetingData,
  flows: mockFlows(),
  signupOn: true,
  signupForm: mockSignupForm,
  panel: MOCK_PANEL,
  sample: mockFlowFigures,
})

/** The sample shop's follow-ups. They are available immediately, since nothing has to be loaded. */
export const useRetargetingStore = Object.assign(create<MockFlows>(seed), {
  reset: () => useRetargetingStore.setState(seed(), true),
})
