import { APPUI } from '../looks/chrome/app-ui.ts'

globalThis.APPUI = APPUI
