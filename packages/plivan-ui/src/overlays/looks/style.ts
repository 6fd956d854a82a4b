import type { SlotDefinition } from '../engine/plan-record.ts'
import type { DerivedWords } from '../kit-scripts/kit.ts'
import { html, type Part } from './html.ts'
import type { Placement } from './placement.ts'

/** One look: its pieces and how they are drawn. */
export interface Style {
  id: string
  /** The first slot is the main piece. */
  slots: Record<string, SlotDefinition>
  build: (w: DerivedWords, p: Placement) => string
}

export const wrapper = (id: string, content: Part, style = '') =>
  html`<div class="ov ov-${id}" ${style && html` style="${style}"`}>${content}</div>`.text
