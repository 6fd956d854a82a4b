import { useCallback, useRef } from 'react'
import { type EventProperties, track } from '../../core/analytics/track.ts'
import { saleProperty, whenSaleSettled } from '../entry/sale.ts'

export type CountView = (view: EventProperties) => void

/** Reports the first view of the plans, with the sale that is shown there. */
export function usePlansViewed(): CountView {
  const counted = useRef(false)
  return useCallback((view) => {
    if (counted.current) return
    counted.current = true
    whenSaleSettled(() => track('plans_viewed', { ...view, ...saleProperty() }))
  }, [])
}
