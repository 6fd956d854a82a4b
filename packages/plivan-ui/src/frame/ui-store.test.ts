import { expect, test } from 'vitest'
import { resetLocalState } from '../core/sign-out.ts'
import { useUiStore } from './ui-store.ts'

const ui = useUiStore.getState

test('of the dialogs about credits and plans at most one is open', () => {
  const open = () => {
    const { creditsOpen, creditsHistoryOpen, creditsBuyOpen, plansOpen } = ui()
    return { creditsOpen, creditsHistoryOpen, creditsBuyOpen, plansOpen }
  }
  const none = open()
  ui().openCredits()
  ui().openCreditHistory()
  expect(open()).toEqual({ ...none, creditsHistoryOpen: true })
  ui().openBuyCredits('plivan_summary', 50)
  expect(open()).toEqual({ ...none, creditsBuyOpen: true })
  ui().openPlans('lock', { why: 'Pick a plan.', lockReason: 'ad' })
  expect(open()).toEqual({ ...none, plansOpen: true })
  expect(ui().creditsBuyNeed).toBeNull()

  ui().openPlansDone({ plan: 'Creator', credits: 1200 })
  expect(ui()).toMatchObject({ plansOpen: true, plansWhy: null, plansLockReason: null })
  ui().closePlans()
  expect(ui().plansDone).toBeNull()
})

test('only a positive need counts as a shortfall of credits', () => {
  for (const need of [0, -5, null]) {
    ui().openBuyCredits('assistant', need)
    expect(ui().creditsBuyNeed).toBeNull()
  }
})

test('a button closes only the support view that it opened', () => {
  ui().openSupport('bell', 'thread', 'c1')
  ui().closeSupport('topbar')
  expect(ui().support).toEqual({ door: 'bell', view: 'thread', conversationId: 'c1' })
  ui().closeSupport()
  expect(ui().support).toBeNull()
  ui().openSupport('topbar', 'thread')
  expect(ui().support).toEqual({ door: 'topbar', view: 'home' })
})

test('releasing a credits strip twice counts once', () => {
  const [first, second] = [ui().holdCreditsStrip(), ui().holdCreditsStrip()]
  first()
  first()
  expect(ui().creditsStrips).toBe(1)
  second()
  expect(ui().creditsStrips).toBe(0)
})

test('the last chat keeps its scroll position until another chat is remembered', () => {
  ui().rememberChat('a')
  ui().keepChatScroll('a', 120)
  ui().keepChatScroll('b', 999)
  ui().rememberChat('a')
  expect(ui().lastChatScroll).toBe(120)
  ui().rememberChat('b')
  expect(ui().lastChatScroll).toBe(0)
})

test('the whole list of work in progress stays open when news of one part arrives', () => {
  ui().openGenerating('a')
  ui().openGenerating('b')
  expect(ui()).toMatchObject({ generatingOpen: true, generatingPart: 'b' })
  ui().openGenerating()
  ui().openGenerating('c')
  expect(ui().generatingPart).toBeNull()
  ui().toggleGenerating()
  ui().openGenerating('c')
  expect(ui()).toMatchObject({ generatingOpen: true, generatingPart: 'c' })
})

test('a sign-out closes everything that an account had open', () => {
  ui().openPlans('lock')
  ui().setAwaitingPurchase(30)
  ui().rememberChat('a')
  ui().markGeneratingFresh(['j1', 'j1'])
  expect(ui().generatingFresh).toEqual(['j1'])
  resetLocalState()
  expect(ui()).toEqual(useUiStore.getInitialState())
})
