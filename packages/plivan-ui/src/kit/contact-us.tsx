import { type ComponentType, createContext, createElement, type ReactNode, use } from 'react'

/** A door to the support, drawn with the code of the error it stands beside. */
export type ContactUs = ComponentType<{ code?: string }>

const ContactUsContext = createContext<ContactUs | null>(null)

type ContactUsProviderProps = { contact: ContactUs; children?: ReactNode }

export const ContactUsProvider = ({ contact, children }: ContactUsProviderProps) => (
  <ContactUsContext value={contact}>{children}</ContactUsContext>
)

/** The door opens a layer of its own, which has no place above another one. */
export const WithoutContactUs = ({ children }: { children?: ReactNode }) => (
  <ContactUsContext value={null}>{children}</ContactUsContext>
)

export const useContactUs = () => use(ContactUsContext)

export function ContactUsSlot({ code }: { code?: string }) {
  const Contact = useContactUs()
  return Contact && createElement(Contact, { code })
}
