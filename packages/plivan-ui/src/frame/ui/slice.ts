/** One subject of the interface state. It knows only its own fields. */
export type UiSlice<State> = (
  set: (change: Partial<State> | ((state: State) => Partial<State>)) => void,
  get: () => State,
) => State
