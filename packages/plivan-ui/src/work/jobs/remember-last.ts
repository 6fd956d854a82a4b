import { onSignOut } from '../../core/sign-out.ts'

/**
 * Works out a result once for all views that ask with the same objects. They then get the same
 * result object, so that none is drawn again without a change.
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
