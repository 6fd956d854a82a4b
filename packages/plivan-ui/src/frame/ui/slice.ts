/** A slice of the interface state, with its fields and actions. */
export type UiSlice<State> = (
  set: (change: Partial<State> | ((state: State) => Partial<State>)) => void,
  get: () => State,
) => State
