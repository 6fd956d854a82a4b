import type { ComponentType } from 'react'
import type { ContactUs } from '../../kit/buttons/contact-us.tsx'

interface SupportDoor {
  /** Stands in every error panel of the frame. */
  Contact: ContactUs
  /** Draws nothing. Keeps the operator's conversations fresh for as long as the frame shows. */
  Freshness: ComponentType
}

let entered: SupportDoor | null = null

/** For the support, which enters before the frame is first drawn. */
export function enterSupportDoor(door: SupportDoor | null) {
  entered = door
}

export const supportDoor = () => entered
