import { useEffect, useMemo, useState } from 'react'
import { useMeasurer } from '../../src/editor/catalogue/use-measurer.tsx'
import { previewLayer, TILE_PREVIEW_DURATION } from '../../src/editor/layers/new-layer.ts'
import { canvasSheet } from '../../src/editor/stage/live-canvas.ts'
import { useLiveCanvas } from '../../src/editor/stage/use-live-canvas.ts'
import { Button } from '../../src/kit/buttons/button.tsx'
import { Slider } from '../../src/kit/fields/slider.tsx'
import { useInView } from '../../src/kit/watch/in-view.ts'
import { CW } from '../../src/overlays/entry/canvas.ts'
import { type CatalogueEntry, catalogueEntry } from '../../src/overlays/entry/catalogue.ts'
import { CAPTION_STYLES } from '../../src/overlays/entry/design-limits.ts'
import type { OverlayLayer } from '../../src/overlays/entry/layer.ts'
import type { OverlayContent } from '../../src/overlays/entry/painting.ts'
import { fromKit } from '../../src/overlays/kit-scripts/from-kit.ts'
import { clip } from '../media.ts'
import { Specimen, State } from '../specimen.tsx'
import { BACKDROPS, SHOP_WORDS, SHOWN_LOOKS, type ShownLook } from '../text-looks.ts'

const LENGTH = TILE_PREVIEW_DURATION

/**
 * Shows every look of the catalogue in motion. All can be paused at the same moment for comparison.
 */
export function TextLooksGroup() {
  const [held, setHeld] = useState<number | null>(null)
  const { measurer, host } = useMeasurer()
  return (
    <>
      <Specimen title="Looks for videos" uses="layerHTML" span={12}>
        <div className="flex items-center gap-4 text-13">
          <Button size="sm" disabled={held === null} onClick={() => setHeld(null)}>
            Play
          </Button>
          <Slider
            aria-label="Hold at"
            fill="view"
            className="w-80"
            max={LENGTH}
            step={1 / 30}
            value={held ?? 0}
            onValueChange={setHeld}
          />
          <span className="text-ink-3 tabular-nums">
            {held === null ? 'Playing' : `${held.toFixed(2)} s`}
          </span>
        </div>
        {host}
        <div className="grid grid-cols-[repeat(auto-fill,minmax(180px,1fr))] gap-4">
          {measurer &&
            SHOWN_LOOKS.map((look) => {
              const entry = catalogueEntry(look.item)
              return (
                entry && (
                  <State key={look.item} name={entry.name}>
                    <LookTile look={look} entry={entry} measure={measurer.measure} held={held} />
                  </State>
                )
              )
            })}
        </div>
      </Specimen>
      <Specimen title="Captions" uses="capsHTML" span={12}>
        <div className="grid grid-cols-5 gap-4">
          {CAPTION_STYLES.map((style) => (
            <State key={style} name={style}>
              <Film painted={captionsIn(style)} held={held} className="aspect-360/96" />
            </State>
          ))}
        </div>
      </Specimen>
      <Specimen title="Apps around a video" uses="APPUI" span={12}>
        <div className="grid grid-cols-5 gap-4">
          {APPS.map((kind) => (
            <State key={kind} name={kind}>
              <AppScreen kind={kind} />
            </State>
          ))}
        </div>
      </Specimen>
    </>
  )
}

const APPS = ['igreels', 'igstories', 'fbreels', 'fbstories', 'tiktok']

const AppScreen = ({ kind }: { kind: string }) => (
  <div className="relative aspect-9/16 w-full overflow-hidden rounded-md bg-linear-to-b from-[#8a6f5c] to-[#33272a]">
    <div ref={(host) => drawApp(host, kind)} aria-hidden />
  </div>
)

function drawApp(host: HTMLElement | null, kind: string) {
  if (!host) return
  const root = host.shadowRoot ?? host.attachShadow({ mode: 'open' })
  root.adoptedStyleSheets = [canvasSheet()]
  const screen = document.createElement('div')
  screen.className = 'cv'
  screen.innerHTML = fromKit('APPUI').ui(kind, fromKit('OVERLAY').derive(SHOP_WORDS))
  root.replaceChildren(screen)
  host.style.setProperty('--text-editor-canvas-scale', String(host.clientWidth / CW))
}

type Measure = NonNullable<ReturnType<typeof useMeasurer>['measurer']>['measure']

interface LookTileProps {
  look: ShownLook
  entry: CatalogueEntry
  measure: Measure
  held: number | null
}

function LookTile({ look, entry, measure, held }: LookTileProps) {
  const painted = useMemo(
    () => ({ layers: [layerOf(look, entry, measure)], caps: null }),
    [look, entry, measure],
  )
  return (
    <Film painted={painted} held={held} className="aspect-9/16">
      <video
        muted
        preload="metadata"
        src={`${clip(`${BACKDROPS[look.on]}-clean`, '').url}#t=6`}
        className="size-full object-cover"
      />
    </Film>
  )
}

function layerOf(look: ShownLook, entry: CatalogueEntry, measure: Measure): OverlayLayer {
  const words = { ...SHOP_WORDS, ...look.words }
  const layer = previewLayer(entry, words, measure(entry.id, words))
  const [k1, k2] = look.colours ?? [entry.k1.hex, entry.k2.hex]
  const coloured = { ...layer, k1, k2 }
  if ('nw' in layer) {
    const { nw, nh } = layer
    const s = look.scale ?? Math.min(1, CW / nw)
    return { ...coloured, s, x: look.x ?? (CW - nw * s) / 2, y: look.y - (nh * s) / 2 }
  }
  const [w, h] = look.around ?? [0, 0]
  return entry.kind === 'box'
    ? { ...coloured, w, h, x: look.x ?? (CW - w) / 2, y: look.y - h / 2 }
    : coloured
}

interface FilmProps {
  painted: OverlayContent
  /** The second to pause at, or null to play */
  held: number | null
  className: string
  children?: React.ReactNode
}

/** Draws only while it is on screen. All films show the same second. */
function Film({ painted, held, className, children }: FilmProps) {
  const [inViewRef, inView] = useInView()
  const [wasSeen, setWasSeen] = useState(false)
  if (inView && !wasSeen) setWasSeen(true)
  const { canvas, host } = useLiveCanvas()

  useEffect(() => {
    if (inView) canvas?.paintDocument(painted, LENGTH, 0)
  }, [canvas, painted, inView])

  useEffect(() => {
    if (!canvas || !inView) return
    if (held !== null) return canvas.drawAt(held)
    let frame = requestAnimationFrame(function draw(now) {
      canvas.drawAt((now / 1000) % LENGTH)
      frame = requestAnimationFrame(draw)
    })
    return () => cancelAnimationFrame(frame)
  }, [canvas, inView, held])

  return (
    <div
      ref={inViewRef}
      className={`relative w-full bg-linear-to-b from-[#33333d] to-[#1b1b21] ${className}`}
      // Also clips the blur behind glass.
      style={{ clipPath: 'inset(0 round 12px)' }}
    >
      {wasSeen && children}
      <div ref={host} aria-hidden className="absolute inset-0" />
    </div>
  )
}

const captionsIn = (style: (typeof CAPTION_STYLES)[number]): OverlayContent => ({
  layers: [],
  caps: {
    style,
    k1: '#ffcf3f',
    k2: '#ffffff',
    fs: 30,
    y: 28,
    lines: [{ id: 'line', start: 0, end: LENGTH, text: 'is warm all the way' }],
  },
})
