/** Work that the service has scheduled for later. */
export interface Step {
  /** A step with the same id replaces the earlier one. */
  id: string
  /** Names the function in a module's `steps` that does the work. */
  kind: string
  /** The id of the record that the step is about. */
  subject: string
  dueAt: string
}
