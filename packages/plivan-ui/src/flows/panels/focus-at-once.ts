/** As a `ref`: who opens an editor wants to type. */
export const focusAtOnce = (field: HTMLElement | null) => field?.focus()
