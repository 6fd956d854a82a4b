import { Link } from 'react-router'
import { useFirstChatPictures } from '../../account/entry/first-chat-pictures.ts'
import { ROUTES } from '../../core/routes.ts'
import { CHAT_COPY } from './chats-copy.ts'

const COPY = CHAT_COPY.generate

/** Shown while the chat list is empty. `newAccount` is false if there are archived chats. */
export function GenerateEmpty({ newAccount }: { newAccount: boolean }) {
  const pictures = useFirstChatPictures()
  return (
    <div className="flex flex-col items-center text-center">
      <div className="flex items-center gap-3">
        {pictures.map(({ place, poster }) => (
          <span
            key={place}
            className="aspect-9/16 w-15 overflow-hidden rounded-10 bg-glass-2 shadow-card even:w-18"
          >
            {poster && (
              <img src={poster} alt="" className="size-full animate-fade-in object-cover" />
            )}
          </span>
        ))}
      </div>
      <h1 className="mt-6 text-28 font-semibold">{COPY.title}</h1>
      <p className="mt-1.5 text-14 text-ink-3">
        {newAccount ? (
          <>
            {COPY.lineNew}{' '}
            <Link to={ROUTES.home} className="rounded-4 font-medium text-blue-text hover:underline">
              {COPY.lineNewLink}
            </Link>
            .
          </>
        ) : (
          COPY.line
        )}
      </p>
    </div>
  )
}
