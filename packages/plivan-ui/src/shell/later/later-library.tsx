import { Navigate, useParams } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { parentOf } from '../../tasks/entry/parent-of.ts'
import { LaterPage } from './later-page.tsx'

/** Holds the Library's place. What it will review is reviewed in the chat until then. */
export function LaterLibrary() {
  const { variantId } = useParams()
  const chatId = usePlivan(({ tickets }) => {
    const made = Object.values(tickets).find(({ variants }) =>
      variants.some(({ id }) => id === variantId),
    )
    return made && (parentOf(made, tickets) ?? made).id
  })
  return chatId ? <Navigate replace to={ROUTES.task(chatId)} /> : <LaterPage />
}
