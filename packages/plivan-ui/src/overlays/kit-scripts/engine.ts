import { ENGINE } from '../engine/engine.ts'

globalThis.ENGINE = ENGINE
