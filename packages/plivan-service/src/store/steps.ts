/** Work that goes on by itself: what happens next to something, and when. */
export interface Step {
  /** One step at a time for each thing: putting a step again replaces it. */
  id: string
  /** The key under which a module's `steps` hold what is to be done. */
  kind: string
  /** The id of the record that the step is about. */
  subject: string
  dueAt: string
}
