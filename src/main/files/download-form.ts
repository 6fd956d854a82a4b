const DOWNLOAD_FORM_REFUSED = 'This download was asked for in a way that is not possible.'

const FORM_KEY = /^[a-z][a-z\d_]{0,39}$/i
const DOWNLOAD_FORM_MAX_BYTES = 64 * 1024

/** The JSON text of the few plain fields that a posted download may carry. */
export function downloadFormBody(form: unknown) {
  const isRecord =
    typeof form === 'object' && form !== null && Object.getPrototypeOf(form) === Object.prototype
  const fields = isRecord ? Object.entries(form) : []
  const text = JSON.stringify(Object.fromEntries(fields))
  const fits =
    isRecord &&
    fields.every(([key, value]) => FORM_KEY.test(key) && typeof value === 'string') &&
    Buffer.byteLength(text) <= DOWNLOAD_FORM_MAX_BYTES
  if (!fits) throw new Error(DOWNLOAD_FORM_REFUSED)
  return text
}
