import { OVERLAY } from '../looks/draw/overlay.ts'

globalThis.OVERLAY = OVERLAY
