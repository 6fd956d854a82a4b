import './editor-timeline.css'
import { useFilmstrip } from '../media/filmstrip.ts'

const GRIP = 'absolute inset-y-0 w-1.5 bg-white'

/** A small, non-interactive picture of the editor's timeline with the frames of a video. */
export function EditorTimeline({ src }: { src: string | null }) {
  const frames = useFilmstrip(src)
  return (
    <div
      aria-hidden
      data-slot="editor-timeline"
      data-state={frames ? 'ready' : 'waiting'}
      className="relative flex flex-col gap-1 overflow-clip py-1"
    >
      <span className="ml-[6%] h-1 w-1/2 rounded-2 bg-cyan" />
      <span className="ml-[42%] h-1 w-1/2 rounded-2 bg-violet" />
      <div className="relative mt-1 flex h-[30px] overflow-hidden rounded-6 bg-glass-2">
        {frames?.map(({ at, url }) => (
          <img
            key={at}
            src={url}
            alt=""
            draggable={false}
            className="h-full min-w-0 flex-1 animate-fade-in object-cover"
          />
        ))}
        <span className="absolute inset-y-0 left-[62%] w-0.5 bg-black" />
        <span className={`${GRIP} left-0`} />
        <span className={`${GRIP} right-0`} />
      </div>
      <span className="editor-playhead absolute inset-0 translate-x-[72%] border-l-2 border-ink-1" />
    </div>
  )
}
