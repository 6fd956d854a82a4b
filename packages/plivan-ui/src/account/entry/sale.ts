import type { PlanOffer } from '@plivan/contract/records/billing.ts'
import type { PlanSale } from '@plivan/contract/records/content.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { isPaidPlivanPlan } from '../plans/plan-rules.ts'
import { planAbove } from './plan-catalogue.ts'

interface SaleState extends ReadState {
  /** The last sale that was read; null once it has ended. */
  sale: PlanSale | null
}

const useSaleStore = create<SaleState>(() => ({ ...UNREAD, sale: null }))

const SALE_READ_TIMEOUT_MS = 10_000
const SALE_EVENT_WAIT_MS = 2000
/** The longest delay that `setTimeout` accepts. */
const MAX_TIMER_MS = 2 ** 31 - 1

/** True once the first read has succeeded or failed. */
const isSettled = ({ status, error }: SaleState) => status === 'ready' || error !== null

// Plan prices depend on the sale, so a change makes the pages reload them.
useSaleStore.subscribe((state, before) => {
  if (isSettled(state) && isSettled(before) && state.sale?.id !== before.sale?.id) {
    useUiStore.getState().markBillingChanged()
  }
})
useSaleStore.subscribe(({ sale }, before) => {
  if (sale !== before.sale) endInTime()
})

/** One read at a time. A failed read keeps the last known sale. */
export const { load, refresh: rereadSale } = createStoreRead(useSaleStore, (signal) => {
  const late = new AbortController()
  const timer = setTimeout(() => late.abort(), SALE_READ_TIMEOUT_MS)
  return api.content.sale(AbortSignal.any([signal, late.signal])).finally(() => clearTimeout(timer))
})

let endTimer: ReturnType<typeof setTimeout> | undefined

/** Removes the sale when it ends, without asking the server. */
function endInTime() {
  clearTimeout(endTimer)
  const end = Date.parse(useSaleStore.getState().sale?.endsAt ?? '')
  if (Number.isNaN(end)) return
  const left = end - Date.now()
  if (left <= 0) useSaleStore.setState({ sale: null })
  else endTimer = setTimeout(endInTime, Math.min(left, MAX_TIMER_MS))
}

const readAgain = () => void rereadSale()
useUiStore.subscribe((ui, before) => {
  if (ui.plansOpen && !before.plansOpen) readAgain()
})

/** The current sale, or null. */
export function useSale() {
  useEffect(() => void load(), [])
  useReadOnReturn(readAgain)
  return useSaleStore((state) => state.sale)
}

export const saleOnNow = () => useSaleStore.getState().sale

/** The running sale as a property for analytics events about plans. */
export const saleProperty = (sale = saleOnNow()) => (sale ? { sale: sale.id } : {})

/** Sends an event once the sale is known, or after a short wait at the latest. */
export function whenSaleSettled(send: () => void, waitMs = SALE_EVENT_WAIT_MS) {
  if (isSettled(useSaleStore.getState())) return send()
  const stop = useSaleStore.subscribe((state) => isSettled(state) && finish())
  const timer = setTimeout(finish, waitMs)
  function finish() {
    stop()
    clearTimeout(timer)
    send()
  }
}

/** A plan's monthly price before the sale, in whole dollars; null if it was not higher. */
export function beforeDollars(sale: PlanSale | null, planId: string, shownCents: number) {
  const cents = isPaidPlivanPlan(planId) ? sale?.before?.[planId] : undefined
  if (cents === undefined || cents <= shownCents) return null
  const dollars = Math.round(cents / 100)
  return dollars > Math.round(shownCents / 100) ? dollars : null
}

/** The sale's tag for a button that leads to the plans; null without a larger plan to offer. */
export const saleDoorTag = (
  sale: PlanSale | null,
  plan: string | null | undefined,
  plans: readonly PlanOffer[],
) => (sale && planAbove(plan, plans) ? sale.tag : null)
