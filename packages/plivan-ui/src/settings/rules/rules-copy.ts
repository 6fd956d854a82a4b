import { TASKS_COPY } from '../../kit/copy/status-copy.ts'
import { num } from '../../lib/figures.ts'

/** The texts of Settings › Rules. */
export const RULES_COPY = {
  title: 'Standing rules',
  subtitle:
    "Written once, obeyed by every ad run. Zorvel OS puts these rules at the top of every run's notes, ahead of the ticket's own request, so what you would otherwise type on each ticket (the presenter must speak on camera, never flip the product, no captions) is said once here.",
  orgHeading: 'Every product',
  orgHint: 'Prepended to every run of the organisation.',
  productsHeading: 'Per product',
  productsHint:
    "A product's rule joins the organisation's on that product's runs. Name the product as the runs know it.",
  productLabel: 'Product',
  productPlaceholder: 'e.g. glass, embroidery',
  addProduct: 'Add or open',
  ruleLabel: (product: string | null) =>
    product === null ? 'Rules for every product' : `Rules for ${product}`,
  rulePlaceholder: 'One rule per line…',
  save: 'Save',
  saving: 'Saving…',
  saved: 'Rules saved.',
  cleared: 'Rule cleared.',
  changedBy: (by: string | null) => `${by ?? 'A colleague'} has changed this meanwhile.`,
  saveAgain: 'Save again to put your words in its place.',
  notSaved: (reason: string) => `The rules were not saved. ${reason}`,
  updated: (by: string | null, at: string) =>
    by ? `Last saved by ${by} · ${at}` : `Last saved ${at}`,
  loading: 'Loading the rules…',
  loadFailed: 'Could not load the standing rules.',
  retry: TASKS_COPY.retry,
  noProducts: 'No product rules yet. Add a product above to write one.',
  remaining: (n: number) => `${num(n)} characters left`,
  unsaved: (left: string) => `Not saved yet · ${left}`,

  uploads: {
    heading: 'Before uploading',
    hint: 'What the Library asks before a video goes to a campaign. Yours alone, in every browser.',
    askText: 'Ask to open Video editor before uploading a video',
    askTextSub:
      "A video that was never edited offers the Video editor first. Don't ask me again on that question turns this off.",
    saveFailed: "Couldn't save that. Try again.",
  },
}
