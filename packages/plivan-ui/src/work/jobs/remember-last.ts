import { onSignOut } from '../../core/sign-out.ts'

/**
 * Remembers the last result. Views that pass the same objects share it, and only render again when
 * it changes.
 */
export function rememberLast<Inputs extends unknown[], Result>(
  make: (...inputs: Inputs) => Result,
) {
  let last: { inputs: Inputs; result: Result } | undefined
  onSignOut(() => {
    last = undefined
  })

  return (...inputs: Inputs): Result => {
    const isSame = last?.inputs.every((input, place) => input === inputs[place])
    if (!last || !isSame) last = { inputs, result: make(...inputs) }
    return last.result
  }
}
