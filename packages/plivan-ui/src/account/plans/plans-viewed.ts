import { useCallback, useRef } from 'react'
import { type EventProperties, track } from '../../core/analytics/track.ts'
import { saleProperty, whenSaleSettled } from '../entry/sale.ts'

export type CountView = (view: EventProperties) => void

/** Counts the first look at the plans, with the sale that the operator sees there. */
export function usePlansViewed(): CountView {
  const counted = useRef(false)
  return useCallback((view) => {
    if (counted.current) return
    counted.current = true
    whenSaleSettled(() => track('plans_viewed', { ...view, ...saleProperty() }))
  }, [])
}
