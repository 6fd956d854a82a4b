import { STYLES } from '../looks/styles.ts'

globalThis.STYLES = STYLES
