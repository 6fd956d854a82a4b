import type { ErrorCode } from '@plivan/contract/error-codes.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { UploadRole } from '@plivan/contract/records/upload.ts'
import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { type CreativeDraft, type CreativeKind, type DraftText, NO_PRODUCT } from '../plan/draft.ts'
import { createDraft } from '../scripts/change-draft.ts'
import { EMPTY_SCRIPT_STATE, type ScriptState } from '../scripts/script-state.ts'

/** A photo that the operator uploaded for a product in this window. */
export interface ProductPhoto {
  uploadId: string
  name: string
  previewUrl: string
  role?: UploadRole
}

export interface WizardState {
  draft: CreativeDraft
  scripts: ScriptState
  /** Whether the fields for a custom type and a custom theme are open. */
  customTypeOpen: boolean
  customThemeOpen: boolean
  /** The operator's own theme, kept while the plan uses another one. */
  customTheme: string
  /** The operator's own text for the pictures, kept while another option is tried. */
  customText: string
  /** The key of the script that is open for editing. */
  openScript: string | null
  scriptsStatus: 'idle' | 'loading' | 'ready' | 'error'
  scriptsError: string | null
  scriptsErrorCode?: ErrorCode | undefined
  /** The key of the plan for which scripts were last requested. */
  scriptsAsked: string | null
  /** The videos whose scripts were last requested, or null for the whole plan. */
  scriptsKeys: readonly string[] | null
  /** Whether the saved plan has been read, or there is none to wait for. */
  hydrated: boolean
  /** By the product's slug. */
  photos: Readonly<Record<string, ProductPhoto>>
  /** The product whose plan is being sent. */
  creating: string | null
  error: string | null
  /** True once the operator has worked on the plan. */
  touched: boolean
}

export interface ScriptsWanted {
  /** Requests only the scripts of these videos. */
  keys?: readonly string[]
  instruction?: string
  keepEdits?: boolean
  /** Why the scripts are requested, for analytics. */
  trigger: string
}

export interface PlanActions {
  chooseProduct: (product: CreativeProduct) => void
  /** Updates the plan after a change to its product. */
  followProduct: (product: CreativeProduct) => void
  /** Removes a deleted product from the plan. */
  dropProduct: (slug: string) => void
  setKind: (kind: CreativeKind) => void
  setIndustry: (industry: string) => void
  setCount: (count: number) => void
  toggleType: (id: string) => void
  oneMore: (id: string) => void
  oneFewer: (id: string) => void
  openCustomType: () => void
  saveCustomType: (label: string) => void
  removeCustomType: () => void
  chooseTheme: (id: string) => void
  chooseCustomTheme: () => void
  openCustomTheme: () => void
  saveCustomTheme: (label: string) => void
  removeCustomTheme: () => void
  setLength: (length: string) => void
  setLayout: (layout: string) => void
  setResolution: (resolution: string) => void
  setText: (text: DraftText) => void
  setNotes: (notes: string) => void
  toggleScript: (key: string) => void
  editLine: (key: string, line: number, value: string) => void
}

export interface WizardActions extends PlanActions {
  /**
   * Starts a new plan for the product, or returns to the one that the operator has already started.
   */
  startWith: (product: CreativeProduct) => void
  setPhoto: (slug: string, photo: ProductPhoto) => void
  forgetPhoto: (slug: string) => void
  draftScripts: (wanted: ScriptsWanted) => Promise<void>
  /** Requests the failed scripts again. */
  retryScripts: () => Promise<void>
  /** Stops waiting for the scripts that are being written. */
  stopScripts: () => void
  /** Returns the new chat, or null if the plan was not sent. */
  generate: () => Promise<TicketSummary | null>
  setHydrated: () => void
  restore: (saved: Pick<WizardState, 'draft' | 'scripts'>) => void
  /** Called when the operator leaves the page. */
  left: () => void
  reset: () => void
}

export type Wizard = WizardState & WizardActions

export const initial = (): WizardState => ({
  draft: createDraft(),
  scripts: EMPTY_SCRIPT_STATE,
  customTypeOpen: false,
  customThemeOpen: false,
  customTheme: '',
  customText: '',
  openScript: null,
  scriptsStatus: 'idle',
  scriptsError: null,
  scriptsAsked: null,
  scriptsKeys: null,
  hydrated: false,
  photos: {},
  creating: null,
  error: null,
  touched: false,
})

/** A new plan. Keeps the photos of this window, and which plan is still being sent. */
export const opening = (
  { photos, creating }: Pick<WizardState, 'photos' | 'creating'>,
  product: CreativeProduct = NO_PRODUCT,
): WizardState => ({ ...initial(), photos, creating, draft: createDraft(product) })

/** What the actions need from the store. */
export interface WizardStore {
  getState: () => WizardState
  setState: (change: Partial<WizardState>) => void
}
