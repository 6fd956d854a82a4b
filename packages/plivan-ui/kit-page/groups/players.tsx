import { useState } from 'react'
import { Slider } from '../../src/kit/fields/slider.tsx'
import { EditorTimeline } from '../../src/kit/player/editor-timeline.tsx'
import { GlassLabel } from '../../src/kit/player/glass-label.tsx'
import { MediaPlayer } from '../../src/kit/player/media-player.tsx'
import { clip, picture } from '../media.ts'
import { Specimen } from '../specimen.tsx'

export const PlayersGroup = () => (
  <>
    <Specimen title="Player on a picture" uses="MediaPlayer" span={6}>
      <div className="flex gap-3">
        <MediaPlayer
          media={clip('new-season-quiet-things', 'Quiet things')}
          className="h-49 w-58 rounded-md"
        />
        <MediaPlayer
          media={clip('soap-trio-morning', 'Clean, mostly')}
          className="h-49 w-27 rounded-md"
        />
        <MediaPlayer
          media={{ url: 'data:video/mp4,gone', name: 'A clip that is gone' }}
          className="h-49 w-27 rounded-md"
        />
      </div>
    </Specimen>
    <Specimen title="Slider" uses="Slider" span={6}>
      <Sliders />
    </Specimen>
    <Specimen title="Words on a picture" uses="GlassLabel" span={6}>
      <div
        className="flex h-48 flex-wrap content-between justify-between rounded-md bg-cover bg-center p-3"
        style={{ backgroundImage: `url(${picture('pictures/now-wash', '').url})` }}
      >
        <GlassLabel size="md">Version 1</GlassLabel>
        <span className="flex gap-1.5">
          <GlassLabel look="white">New</GlassLabel>
          <GlassLabel look="blue">To review</GlassLabel>
          <GlassLabel look="amber">Question</GlassLabel>
          <GlassLabel>0:09</GlassLabel>
        </span>
      </div>
    </Specimen>
    <Specimen title="A video in the editor" uses="EditorTimeline" span={6}>
      <div className="flex max-w-72 flex-col gap-4">
        <EditorTimeline src={clip('new-season-quiet-things', '').url} />
        <EditorTimeline src={null} />
      </div>
    </Specimen>
  </>
)

function Sliders() {
  const [credits, setCredits] = useState(2000)
  const [zoom, setZoom] = useState(1.5)
  return (
    <div className="grid grid-cols-[auto_1fr_48px] items-center gap-x-4 gap-y-2 text-13">
      <span className="text-ink-3">Sets a value</span>
      <Slider
        aria-label="Credits"
        max={5000}
        step={100}
        value={credits}
        onValueChange={setCredits}
      />
      <span className="text-right tabular-nums">{credits}</span>
      <span className="text-ink-3">Focused</span>
      <Slider aria-label="Size" data-show="focus-visible" value={57} onValueChange={() => {}} />
      <span className="text-right tabular-nums">57 px</span>
      <span className="text-ink-3">Moves a view</span>
      <Slider
        aria-label="Zoom"
        fill="view"
        min={1}
        max={3}
        step={0.1}
        value={zoom}
        onValueChange={setZoom}
      />
      <span className="text-right tabular-nums">{zoom}×</span>
      <span className="text-ink-3">Locked</span>
      <Slider aria-label="Strength" disabled value={80} onValueChange={() => {}} />
      <span className="text-right tabular-nums">80%</span>
    </div>
  )
}
