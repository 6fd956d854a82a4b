import type { PageSetup } from '../../runtime/wire.ts'

/**
 * Replaces media addresses, where they enter the document, with addresses on the page's own origin:
 * a video from a custom scheme could not seek.
 */
export function mapMediaAddresses({ prefix, path }: PageSetup['media']) {
  const map = (value: unknown) =>
    typeof value === 'string' && value.includes(prefix) ? value.replaceAll(prefix, path) : value

  function mapSetter(owner: object, name: string) {
    const property = Object.getOwnPropertyDescriptor(owner, name)
    if (!property?.set) return
    Object.defineProperty(owner, name, {
      ...property,
      set(value) {
        property.set?.call(this, map(value))
      },
    })
  }

  function mapArguments(owner: object, name: string) {
    const original: unknown = Reflect.get(owner, name)
    if (typeof original !== 'function') return
    Reflect.set(owner, name, function (this: unknown, ...args: unknown[]) {
      return Reflect.apply(original, this, args.map(map))
    })
  }

  mapSetter(HTMLImageElement.prototype, 'src')
  mapSetter(HTMLImageElement.prototype, 'srcset')
  mapSetter(HTMLSourceElement.prototype, 'src')
  mapSetter(HTMLSourceElement.prototype, 'srcset')
  mapSetter(HTMLMediaElement.prototype, 'src')
  mapSetter(HTMLVideoElement.prototype, 'poster')
  mapSetter(Element.prototype, 'innerHTML')
  mapSetter(Element.prototype, 'outerHTML')
  mapArguments(Element.prototype, 'setAttribute')
  mapArguments(Element.prototype, 'insertAdjacentHTML')
  mapArguments(DOMParser.prototype, 'parseFromString')
}
