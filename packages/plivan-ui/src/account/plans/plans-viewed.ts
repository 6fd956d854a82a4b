import { type EventProperties, track } from '../../core/analytics/track.ts'
import { saleProperty, whenSaleSettled } from '../entry/sale.ts'

/** Counts a look at the plans, with the sale that the operator sees there. */
export const plansViewed = (view: EventProperties) =>
  whenSaleSettled(() => track('plans_viewed', { ...view, ...saleProperty() }))
