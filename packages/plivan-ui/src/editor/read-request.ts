import {
  LibraryTextClipSchema,
  LibraryTextCropSchema,
  type LibraryTextEdits,
} from '@plivan/contract/records/library-text.ts'
import { z } from 'zod'
import { readLayers } from '../library/entry/read-layers.ts'
import { TEXT_EDITOR_WAYS_IN } from '../library/entry/text-editor-request.ts'
import { capsOf } from '../overlays/entry/read-captions.ts'

const TextSchema = z.string().min(1)
const PixelsSchema = z.number().positive()
const SizeSchema = z.object({ width: PixelsSchema, height: PixelsSchema })
const RecordSchema = z.record(z.string(), z.unknown())

/** Reads the navigation state. An unreadable part does not affect the others. */
export function readTextEditorRequest(state: unknown) {
  const { from, title, version, textVersionId, layers, edits, script, fit, size } =
    RecordSchema.safeParse(state).data ?? {}
  return {
    from: orNull(z.enum(TEXT_EDITOR_WAYS_IN), from),
    title: orNull(TextSchema, title),
    version: orNull(z.int().positive(), version),
    textVersionId: orNull(TextSchema, textVersionId),
    layers: readLayers(layers),
    edits: readEdits(edits),
    script: orNull(TextSchema, script),
    fit: orNull(z.enum(['contain', 'cover']), fit),
    size: orNull(SizeSchema, size),
  }
}

export type ReadRequest = ReturnType<typeof readTextEditorRequest>

function readEdits(raw: unknown): LibraryTextEdits | null {
  const edits = RecordSchema.safeParse(raw).data
  if (!edits) return null
  const clips = z.array(z.unknown()).safeParse(edits.clips).data ?? []
  return {
    clips: clips.flatMap((clip) => orNull(ClipSchema, clip) ?? []),
    caps: capsOf(edits.caps),
    crop: orNull(LibraryTextCropSchema, edits.crop),
  }
}

const ClipSchema = LibraryTextClipSchema.refine((clip) => clip.in < clip.out)

const orNull = <Value>(schema: z.ZodType<Value>, raw: unknown) => schema.safeParse(raw).data ?? null
