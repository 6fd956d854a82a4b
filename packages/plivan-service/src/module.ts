import type { HttpBindings } from '@hono/node-server'
import type { AskAnswer, AskedQuestion } from '@plivan/contract/records/assistant.ts'
import type { RouteName, RouteParams } from '@plivan/contract/routes.ts'
import type { Hono } from 'hono'
import type { z } from 'zod'
import type { OpenHidden } from './films/hidden-browser.ts'
import type { Faults } from './http/faults.ts'
import type { MediaFiles } from './media/media-files.ts'
import type { PublicFiles } from './media/public-files.ts'
import type { Secrets } from './store/secrets.ts'
import type { Step } from './store/steps.ts'
import type { Change, Store } from './store/store.ts'
import type { Stored, TableName } from './store/tables.ts'

export type App = Hono<{ Bindings: HttpBindings }>

/** The dependencies that the service passes to every module. */
export interface Service {
  store: Store
  secrets: Secrets
  /** The demo shop's pictures, videos and sounds. */
  media: MediaFiles
  /** Makes the public addresses of files. */
  files: PublicFiles
  /** Faults that tests and demonstrations have switched on. */
  faults: Faults
  /** The time in milliseconds, like `Date.now`. */
  now: () => number
  /** The service's own address, for links to its pages. */
  url: () => string
  /** Prints a line for the person who started the service. */
  print: (line: string) => void
  /** Opens a page in a hidden browser. Without it, no films are drawn. */
  openHidden?: OpenHidden | undefined
  /** Deletes all records and creates the first ones again. */
  startAgain: () => Promise<void>
}

/**
 * The service consists of modules, one for each feature. To add one:
 *
 * 1. Write `create…(service: Service): ServiceModule` in a folder of its own.
 * 2. Add its tables to `store/tables.ts` (the type and the empty table) and to its own `records`.
 * 3. Add it to the list in `modules.ts`.
 *
 * Routes are named as in the contract's table. They answer with JSON unless they return a
 * `Response`. They read with `service.store.get` and `all`, refuse with `refuse`, and write with
 * `service.store.commit`, which also sends the events.
 */
export interface ServiceModule {
  /** Identifies the module in the store, so that its first records are created only once. */
  name: string
  records?: StoredRecords
  /** Creates the module's first records. */
  seed?: (change: Change) => void
  /** Routes that need a session. */
  routes?: Routes<Call>
  /** Routes that work without a session. */
  openRoutes?: Routes<OpenCall>
  /**
   * Answers a question to the assistant, or returns undefined if it is about something else. The
   * modules are asked in order, and the first answer wins.
   */
  answerQuestion?: (question: AskedQuestion, call: Call) => AskAnswer | undefined
  /** Handlers by kind of step, called when a step is due. The step has already been removed. */
  steps?: Record<string, (change: Change, step: Step) => void>
  /**
   * Starts background work and returns the function that stops it. Called after the first records
   * are created. The service stops the work before it shuts down or resets.
   */
  start?: () => () => void | Promise<void>
  /** Calls for tests and demonstrations, by their path below "/control/". */
  controls?: Record<string, Control>
  /** Pages for the system browser. */
  pages?: (app: App) => void
}

/** The tables that a module stores, and the edition of its records. */
interface StoredRecords {
  tables: TableName[]
  /**
   * Increase this when the format of the stored records changes. The service then backs up
   * everything, deletes the module's records and creates its first ones again.
   */
  edition: number
  /**
   * Modules that this module's first records are made from. When their records are reset, so are
   * this module's.
   */
  madeFrom?: string[]
}

type TemplateOf<Name> = Name extends `${string} ${infer Template}` ? Template : never
type ParamsOf<Name> = keyof RouteParams<TemplateOf<Name>>

type Routes<Kind> = {
  [Name in RouteName]?: (call: Kind & Params<ParamsOf<Name>>) => unknown
}

/** The values of the template's ":name" segments. */
export interface Params<Name> {
  param: (name: Name) => string
}

/** A request to a route. */
export interface OpenCall {
  request: Request
  /** Reads the query by a schema, or refuses the request. */
  query: <Schema extends z.ZodType>(schema: Schema) => z.output<Schema>
  /** Reads the JSON body by a schema, or refuses the request. */
  body: <Schema extends z.ZodType>(schema: Schema) => z.output<Schema>
}

export interface Call extends OpenCall {
  session: Stored<'sessions'>
  account: Stored<'accounts'>
  organization: Stored<'organizations'>
}

export interface Control {
  /** Describes the call in the list at "/control". */
  about: string
  run: (body: ControlBody) => unknown
}

/** Reads the JSON body of a control call by a schema. */
type ControlBody = <Schema extends z.ZodType>(schema: Schema) => z.output<Schema>
