import { type ComponentType, createContext, createElement, type ReactNode, use } from 'react'

/** A button that contacts support. `code` is the code of the error next to it. */
export type ContactUs = ComponentType<{ code?: string | undefined }>

const ContactUsContext = createContext<ContactUs | null>(null)

/** Null if there is no support to contact. */
type ContactUsProviderProps = { contact: ContactUs | null; children?: ReactNode }

export const ContactUsProvider = ({ contact, children }: ContactUsProviderProps) => (
  <ContactUsContext value={contact}>{children}</ContactUsContext>
)

/** Hides the support button inside layers, because it opens a layer of its own. */
export const WithoutContactUs = ({ children }: { children?: ReactNode }) => (
  <ContactUsContext value={null}>{children}</ContactUsContext>
)

export const useContactUs = () => use(ContactUsContext)

export function ContactUsSlot({ code }: { code?: string | undefined }) {
  const Contact = useContactUs()
  return Contact && createElement(Contact, { code })
}
