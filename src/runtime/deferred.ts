/** A promise that is settled from outside, like `Promise.withResolvers` in newer Node.js versions. */
export function deferred<Value>() {
  let resolve: (value: Value) => void = () => {}
  const promise = new Promise<Value>((settle) => {
    resolve = settle
  })
  return { promise, resolve }
}
