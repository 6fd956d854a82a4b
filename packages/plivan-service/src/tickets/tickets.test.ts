import { ActivitySchema } from '@plivan/contract/events.ts'
import { CreditLedgerSchema } from '@plivan/contract/records/credits.ts'
import { TicketSummarySchema } from '@plivan/contract/records/ticket.ts'
import { expect, test } from 'vitest'
import { creditsOf } from '../billing/credits.ts'
import { drawnFrom } from '../media/made/made-files.ts'
import { nameInAddress } from '../media/public-files.ts'
import { callsOf, openShopOf, readAs, waiting } from '../testing/open-shop.ts'
import { withoutSound } from './music.ts'
import { stepId } from './schedule.ts'
import { TICKET_STATES } from './states.ts'

test('the pages’ calls turn a request into a video', async () => {
  const { create, read, act, hurry, get, token } = await openShopOf()
  const { id } = await create({ request: 'Two videos, please' })
  await hurry(id)

  const first = (await read(id)).messages.at(-1)
  expect(first?.question?.text).toBe('Which product is this for?')
  const words = { messageId: first?.id, selectedOptionIds: [], text: 'the mug' }
  const answered = await act(id, 'answer', words)
  expect(answered.messages.at(-1)?.answer?.toMessageId).toBe(first?.remoteId)
  await hurry(id)

  const form = (await read(id)).messages.at(-1)
  const [idea] = form?.question?.questions?.[0]?.options ?? []
  const answers = [
    { questionId: 'idea', selectedOptionIds: [idea?.id] },
    { questionId: 'audience', text: 'Early risers' },
  ]
  await act(id, 'answer', { messageId: form?.id, answers })
  await hurry(id)

  const [plan] = (await read(id)).plans
  expect(plan).toMatchObject({ title: idea?.label, inYourWords: ['Early risers'] })
  expect((await act(id, 'plan/approve', { mode: 'approve_run' })).ticket.execution.status).toBe(
    'idle',
  )
  await act(id, 'execute', { mode: 'run' })
  await hurry(id)
  const frames = await read(id)
  expect(frames.ticket.execution).toMatchObject({ status: 'waiting_review', gate: 'keyframes' })
  await act(id, 'variants/approve', { variantIds: waiting(frames), step: 'keyframes' })
  await hurry(id)
  const done = await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  expect(done.ticket.variants.at(-1)?.saved?.name).toBe(done.ticket.variants.at(-1)?.name)
  await hurry(id)
  expect((await read(id)).results).toHaveLength(1)

  const page = await (await get(`/api/tickets/${id}/activity?cursor=0&limit=500`, token)).json()
  const { events } = readAs(ActivitySchema, page)
  expect(events[0]?.type).toBe('ticket.created')
  expect(events.at(-1)?.type).toBe('execution.completed')
  const rest = await get(`/api/tickets/${id}/activity?cursor=${events[1]?.id}&limit=2`, token)
  expect(readAs(ActivitySchema, await rest.json()).events).toEqual(events.slice(2, 4))
})

test('the film that a chat follows comes before the operator’s own files', async () => {
  const { create, read, library, upload } = await openShopOf()
  const { id: photo } = await upload('mug.png', 'image/png')
  const [film] = (await library('type=video')).items
  const filesOf = async (followed: object) => {
    const { id } = await create({ request: 'One like it', attachmentIds: [photo], ...followed })
    return (await read(id)).messages[0]?.attachments
  }
  const example = { role: 'reference', name: 'speckle-mug-first-cup.mp4' }
  const own = { name: 'mug.png' }
  expect(await filesOf({ exampleAdId: 'speckle-mug-first-cup' })).toMatchObject([example, own])
  expect(await filesOf({ referenceAssetId: film?.id })).toMatchObject([{ url: film?.url }, own])
})

test('a chat can be brought into every state, and each answer fits the contract', async () => {
  const { put, read, board } = await openShopOf()
  const request = 'Two videos of the Hearth candle and the Speckle mug'
  const ids: string[] = []
  for (const state of TICKET_STATES) {
    // Only a product that the shop does not list gets a sample.
    const id = await put(state, state === 'sample' ? {} : { request })
    // No record may lie in the future, because the pages compare its time with their clock.
    const age = Date.now() - Date.parse((await read(id)).ticket.updatedAt)
    expect([state, age >= 0 && age < 2000]).toEqual([state, true])
    await put('plan', { ticket: id })
    ids.push(id)
  }
  const ready = (await board()).filter(({ planReady }) => planReady).map(({ id }) => id)
  expect(ready).toEqual(expect.arrayContaining(ids))
})

test('several products run as jobs, whose videos can be made again one by one', async () => {
  const { put, read, act, board, hurry, refusal, service } = await openShopOf()
  const request = 'Four videos of the Hearth candle and the Speckle mug'
  const id = await put('partial', { request })
  const { execution, jobs } = (await read(id)).ticket
  expect([execution.steps.map(({ key }) => key), execution.step]).toEqual([
    ['research', 'keyframes', 'videos'],
    'done',
  ])
  expect(execution.videos?.map(({ state, index }) => `${index} ${state}`)).toEqual([
    '1 not_made',
    '2 not_made',
    '3 made',
    '4 made',
  ])
  expect(execution.partial?.failed).toEqual([{ remoteId: jobs[0]?.remoteId }])

  const balance = () => creditsOf(service.store, 'organization-paying').balance
  const before = balance()
  const again = await act(id, 'make-again', { videos: [2] })
  expect(before - balance()).toBe(execution.videos?.[1]?.creditsAgain)
  expect(again.ticket.jobs.at(-1)?.remakeOf).toBe(jobs[0]?.remoteId)
  expect(again.ticket.execution.videos?.[1]?.state).toBe('making')
  expect(await refusal(id, 'make-again', { videos: [3] })).toBe('CONFLICT')

  const job = (await board()).find(({ remoteId }) => remoteId === again.ticket.jobs[2]?.remoteId)
  expect(job?.parentId).toBe(id)
  for (const _ of ['frames', 'videos']) {
    await hurry(job?.id ?? '')
    await act(job?.id ?? '', 'variants/approve', { variantIds: waiting(await read(job?.id ?? '')) })
  }
  await hurry(job?.id ?? '')
  const { videos, finishedAt, partial } = (await read(id)).ticket.execution
  const judged = (await read(job?.id ?? '')).ticket.variants.at(-1)?.reviewedAt
  // The thread sorts by time, and the verdict has to come before the end.
  expect(Date.parse(finishedAt ?? '')).toBeGreaterThan(Date.parse(judged ?? ''))
  expect(videos?.map(({ state }) => state)).toEqual(['not_made', 'made', 'made', 'made'])
  expect(partial?.failed).toEqual([{ remoteId: jobs[0]?.remoteId }])

  // One video of the first job has a job of its own now, so only the other one is made again.
  const paid = balance()
  const rest = (await act(id, 'execute')).ticket
  expect(paid - balance()).toBe(videos?.[0]?.creditsAgain)
  expect(rest.jobs).toHaveLength(4)
  expect(rest.execution.videos?.map(({ state }) => state)).toEqual([
    'making',
    'made',
    'made',
    'made',
  ])
})

test('a round with jobs sends each of its events once', async () => {
  const { put, read, act, board, eventsOf } = await openShopOf()
  const id = await put('done', { request: 'Two pictures of the Hearth candle, and a video of it' })
  const told = await eventsOf(id)
  const lines = told.filter(({ type }) => type === 'execution.progress')
  expect(lines.filter(({ message }, at) => message === (lines[at - 1]?.message ?? ''))).toEqual([])

  const { ticket, plans } = await read(id)
  const steps = plans[0]?.planSteps.map(({ label }) => label)
  expect(steps).toEqual(expect.arrayContaining(ticket.jobs.map(({ label }) => label)))
  const isJob = (remoteId: string | null) => ticket.jobs.some((job) => job.remoteId === remoteId)
  const jobs = (await board()).filter(({ remoteId }) => isJob(remoteId))
  const [video] = jobs.flatMap(({ variants }) => variants).filter(({ music }) => music === 'on')
  await act(video?.ticketId ?? '', `variants/${video?.id}/music`, { on: false })
  expect((await read(id)).results).toHaveLength(1)

  await put('plan', { ticket: id })
  expect((await board()).filter(({ remoteId }) => isJob(remoteId))).toEqual([])
})

test('a chat whose jobs all fail names the reason and the returned credits', async () => {
  const { put, read, eventsOf, get, token } = await openShopOf()
  const run = { failureCode: 'page_unreachable' }
  const request = 'Two videos of the Hearth candle and the Speckle mug'
  const id = await put('page-blocked', { request, run })
  const failed = { status: 'failed', ...run, creditsReturned: 450 }
  expect((await read(id)).ticket.execution).toMatchObject(failed)
  const news = (await eventsOf(id)).filter(({ type }) => type === 'execution.failed')
  expect(news.map(({ payload }) => payload.failureCode)).toEqual(['page_unreachable'])
  const page = await (await get('/api/credits/ledger?filter=all', token)).json()
  const { rows } = readAs(CreditLedgerSchema, page)
  const { title } = (await read(id)).ticket
  const booked = rows.filter((row) => row.title === title).map(({ amount }) => amount)
  expect(booked.toSorted((a, b) => a - b)).toEqual([-225, -225, 225, 225])
})

test('a product that the shop does not list is shown in a sample, where its kind is chosen', async () => {
  const { put, read, act, refusal, hurry } = await openShopOf()
  const id = await put('sample')
  const variantIds = waiting(await read(id))
  expect(await refusal(id, 'variants/approve', { variantIds })).toBe('VALIDATION')
  // The sample shows the whole shop, so this note would make no film brighter.
  const note = { variantIds, message: 'Brighter' }
  expect(await refusal(id, 'variants/decline', note)).toBe('CONFLICT not_available')
  await act(id, 'variants/approve', { variantIds, category: 'other:lamps' })
  await hurry(id)
  const { variants, execution } = (await read(id)).ticket
  expect(variants[0]).toMatchObject({ version: 1, choices: { selected: 'other:lamps' } })
  expect(execution.gate).toBe('keyframes')
})

test.each([
  ['The first one brighter', [2, 1]],
  ['Make the second video slower', [1, 2]],
  ['Brighter', [2, 2]],
])('the note “%s” changes the results that it means', async (message, versions) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('frames')
  await act(id, 'variants/decline', { variantIds: waiting(await read(id)), message })
  await hurry(id)
  const { variants } = (await read(id)).ticket
  expect(variants.map(({ version }) => version)).toEqual(versions)
})

const LAMP_AND_MUG = 'A video of the Dusk lamp and a video of the Speckle mug'
test.each([
  // Without the skipped result, the page shows the third one as the second.
  ['Three videos of the Dusk lamp', 'skip', 'Only the second one brighter', [1, 1, 2]],
  ['Two videos of the Dusk lamp', 'approve', 'Only the second one brighter', [1, 2]],
  // The page still shows the result that was just approved.
  ['Three videos of the Dusk lamp', 'approve', 'The second one brighter', [1, 2, 1]],
  // The page also shows a result that is being changed.
  ['Three videos of the Dusk lamp', 'decline', 'The second one brighter', [2, 2, 1]],
  [
    'A video of the Dusk lamp, the Speckle mug and the Fluted vase',
    'decline',
    'The second one brighter',
    [2, 2, 1],
  ],
  ['Two videos of the Dusk lamp', 'approve', 'Make “The sun clocks off” brighter', [1, 1]],
  ['Two videos of the Dusk lamp', '', 'Thank you, could you make the second one brighter?', [1, 2]],
  [LAMP_AND_MUG, '', 'The first one brighter', [2, 1]],
  [LAMP_AND_MUG, '', 'The mug brighter', [1, 2]],
  [LAMP_AND_MUG, '', 'Make the Speckle mug video brighter', [1, 2]],
  [LAMP_AND_MUG, '', 'The lamp and the mug brighter', [2, 2]],
  [LAMP_AND_MUG, '', 'The lamp brighter, the mug slower', [2, 2]],
  [LAMP_AND_MUG, '', 'mug brighter, lamp darker. Thanks!', [2, 2]],
  [LAMP_AND_MUG, '', 'The lamp is fine, the mug brighter', [1, 2]],
  [LAMP_AND_MUG, '', 'Only the lamp brighter, not the mug', [2, 1]],
  [LAMP_AND_MUG, '', 'The third one brighter', [1, 1]],
  [LAMP_AND_MUG, '', 'Change the music of the mug video', [1, 2]],
  [LAMP_AND_MUG, '', 'Make Nobody needs you yet brighter', [1, 2]],
  [LAMP_AND_MUG, '', 'Change the price of “The sun clocks off” to $99', [2, 1]],
  // The film of the mug already ends with these words.
  [LAMP_AND_MUG, '', 'Make “Nobody needs you yet” the last line', [2, 1]],
  [LAMP_AND_MUG, '', 'The mug is great, the other one brighter', [2, 1]],
  [LAMP_AND_MUG, '', 'Make the first one slower and the other one brighter', [2, 2]],
  [LAMP_AND_MUG, '', 'Make the mug as bright as the other one', [1, 2]],
  [LAMP_AND_MUG, '', 'Everything slower but the mug', [2, 1]],
  ['Three videos of the Dusk lamp', '', 'All but the first one brighter', [1, 2, 2]],
  ['Two videos of the Dusk lamp', '', 'First one slower second one brighter', [2, 2]],
  [
    'Three videos of the Dusk lamp',
    '',
    'The first one slower, the second one brighter, the third one is fine',
    [2, 2, 1],
  ],
  ['Two videos of the Dusk lamp', '', 'The first one is fine, the second one too dark', [1, 2]],
  [
    'A video and a picture of the Dusk lamp and the Speckle mug',
    '',
    'The lamp video and the mug picture brighter',
    [2, 1],
  ],
])(
  'of “%s”, after “%s” for the first, “%s” makes the versions %j',
  async (request, first, text, versions) => {
    const { put, read, board, post, token, hurry } = await openShopOf()
    const id = await put('results', { request })
    const runs = async () => {
      const { jobs } = (await read(id)).ticket
      const own = (await board()).filter((run) => jobs.some((job) => job.remoteId === run.remoteId))
      return Promise.all((own.length > 0 ? own : [{ id }]).map((run) => read(run.id)))
    }
    const judge = (run: string, verdict: string, variantIds: string[], message: string) =>
      post(`/api/tickets/${run}/variants/${verdict}`, { variantIds, message }, token)
    const [run] = await runs()
    if (first && run) await judge(run.ticket.id, first, waiting(run).slice(0, 1), 'Slower')
    expect(await post(`/api/tickets/${id}/round/read`, { text }, token)).toEqual({ kind: 'note' })
    // The page sends the message to all jobs at the same time.
    await Promise.all(
      (await runs()).map((run) => judge(run.ticket.id, 'decline', waiting(run), text)),
    )
    for (const run of await runs()) {
      if (
        waiting(run).length > 0 &&
        run.ticket.variants.some(({ status }) => status === 'declined')
      )
        await judge(run.ticket.id, 'approve', waiting(run), '')
    }
    await hurry(id)
    const made = (await runs()).flatMap(({ ticket }) => ticket.variants)
    const finals = made.filter(({ step }) => step === 'video')
    expect(finals.map(({ version }) => version)).toEqual(versions)
  },
)

test.each([
  ['The first one brighter', [2, 1]],
  ['The mug slower', [1, 2]],
  ['The lamp and the mug darker', [2, 2]],
  ['I prefer the first one. The other one is too dark', [1, 2]],
  ['I love them all except the last one, it’s kinda blurry', [1, 2]],
])('“%s” changes the key frames of the products that it means', async (message, versions) => {
  const { put, board, read, act, hurry } = await openShopOf()
  const id = await put('frames', { request: LAMP_AND_MUG })
  const { jobs } = (await read(id)).ticket
  const runs = (await board()).filter((run) => jobs.some((job) => job.remoteId === run.remoteId))
  await Promise.all(
    runs.map(async (run) =>
      act(run.id, 'variants/decline', { variantIds: waiting(await read(run.id)), message }),
    ),
  )
  await hurry(id)
  const drawn = await Promise.all(runs.map((run) => read(run.id)))
  expect(drawn.flatMap(({ ticket }) => ticket.variants.map(({ version }) => version))).toEqual(
    versions,
  )
})

test.each([
  ['A video and a picture of the Dusk lamp', ['Slower'], ['video 2', 'image 1']],
  [
    'A video and two pictures of the Dusk lamp',
    // The first picture is already brighter, so making it again would change nothing.
    ['The first picture brighter', 'Brighter'],
    ['video 2', 'image 2', 'image 2'],
  ],
])('at the review of “%s”, %j makes the versions %j', async (request, texts, versions) => {
  const { put, board, read, act, hurry } = await openShopOf()
  const id = await put('results', { request })
  const { jobs } = (await read(id)).ticket
  const runs = (await board()).filter((run) => jobs.some((job) => job.remoteId === run.remoteId))
  for (const message of texts) {
    const hear = async (run: string) => {
      const variantIds = waiting(await read(run))
      await act(run, 'variants/decline', { variantIds, message })
    }
    await Promise.all(runs.map((run) => hear(run.id)))
    await hurry(id)
  }
  const files = await Promise.all(runs.map((run) => read(run.id)))
  const results = files
    .flatMap(({ ticket }) => ticket.variants)
    .filter(({ status }) => status === 'pending')
  expect(results.map(({ media, version }) => `${media} ${version}`).toSorted()).toEqual(
    versions.toSorted(),
  )
})

test('a photo sent with a note on several jobs appears in the chat once', async () => {
  const { put, board, read, act, upload } = await openShopOf()
  const id = await put('frames', { request: LAMP_AND_MUG })
  const { id: photo } = await upload('light.png', 'image/png')
  const { jobs } = (await read(id)).ticket
  const runs = (await board()).filter((run) => jobs.some((job) => job.remoteId === run.remoteId))
  const note = { message: 'Brighter, like this', attachmentIds: [photo] }
  await Promise.all(
    runs.map(async (run) =>
      act(run.id, 'variants/decline', { variantIds: waiting(await read(run.id)), ...note }),
    ),
  )
  const { messages } = await read(id)
  expect(messages.flatMap(({ attachmentIds }) => attachmentIds)).toEqual([photo])
})

test.each([
  ['frames', 'Make it again with this photo', 'photo'],
  ['results', 'Here is a better one', 'photo'],
  ['results', 'Replace the photo with this one', 'photo'],
  ['results', 'Add our logo', 'logo'],
  ['results', 'Brighter, and with our logo', 'logo'],
  ['results', 'Brighter, as in this picture', undefined],
])('at the %s, “%s” changes the %s', async (state, message, part) => {
  const { put, read, act, upload, hurry, post, token } = await openShopOf()
  const id = await put(state, { request: 'A video of the Dusk lamp for Christmas' })
  const say = async (note: { message: string; attachmentIds?: string[] }) => {
    const kind = await post(`/api/tickets/${id}/round/read`, { text: note.message }, token)
    expect(kind).toEqual({ kind: 'note' })
    await act(id, 'variants/decline', { variantIds: waiting(await read(id)), ...note })
    await hurry(id)
    const { url } = (await read(id)).ticket.variants.at(-1) ?? {}
    const { photo = null, logo = null } = drawnFrom(nameInAddress(url ?? '')) ?? {}
    return Object.entries({ photo, logo }).flatMap(([name, file]) =>
      file?.includes(sent) ? name : [],
    )
  }
  const { id: sent } = await upload('IMG_1.png', 'image/png')
  const changed = part ? [part] : []
  expect(await say({ message, attachmentIds: [sent] })).toEqual(changed)
  expect(await say({ message: 'Make it again' })).toEqual(changed)
})

test('a film uses the photo and the logo sent for it, also after its key frame got another photo', async () => {
  const { put, read, act, upload, hurry } = await openShopOf()
  const id = await put('frames', { request: 'A video of the Dusk lamp' })
  const judge = async (verdict: string, more: object = {}) => {
    await act(id, `variants/${verdict}`, { variantIds: waiting(await read(id)), ...more })
    await hurry(id)
  }
  const { id: first } = await upload('IMG_1.png', 'image/png')
  const { id: second } = await upload('IMG_2.png', 'image/png')
  const { id: logo } = await upload('logo.png', 'image/png')
  await judge('decline', { message: 'Use this photo', attachmentIds: [first] })
  await judge('approve')
  const message = 'Add our logo and use this photo'
  await judge('decline', { message, attachmentIds: [logo, second] })
  const { url } = (await read(id)).ticket.variants.at(-1) ?? {}
  expect(drawnFrom(nameInAddress(url ?? ''))).toMatchObject({
    photo: expect.stringContaining(second),
    logo: expect.stringContaining(logo),
  })
})

test('a photo for one of several products must say which one it shows', async () => {
  const { put, board, read, refusal, upload, hurry, post, token } = await openShopOf()
  const id = await put('results', { request: LAMP_AND_MUG })
  const readAtGate = (text: string) => post(`/api/tickets/${id}/round/read`, { text }, token)
  expect(await readAtGate('I’ll take this picture')).toEqual({ kind: 'explain' })
  const { id: photo } = await upload('IMG_1.png', 'image/png')
  const { jobs } = (await read(id)).ticket
  const runs = (await board()).filter((run) => jobs.some((job) => job.remoteId === run.remoteId))
  async function say(message: string) {
    const note = { message, attachmentIds: [photo] }
    expect(await readAtGate(message)).toEqual({ kind: 'note' })
    const why = await Promise.all(
      runs.map(async (run) =>
        refusal(run.id, 'variants/decline', { variantIds: waiting(await read(run.id)), ...note }),
      ),
    )
    await hurry(id)
    const made = await Promise.all(runs.map(async (run) => read(run.id)))
    const results = made.flatMap(({ ticket }) => ticket.variants)
    return [why, results.flatMap(({ version, name }) => (version > 1 ? name : []))]
  }
  const refused = 'CONFLICT not_available'
  expect(await say('Use this photo instead')).toEqual([[refused, refused], []])
  expect(await say('Use this photo for the lamp')).toEqual([['', ''], ['The sun clocks off']])
})

test('a photo of a product is used for both its video and its picture', async () => {
  const { put, board, read, act, upload, hurry } = await openShopOf()
  const id = await put('results', { request: 'A video and a picture of the Dusk lamp' })
  const { id: photo } = await upload('IMG_1.png', 'image/png')
  const { jobs } = (await read(id)).ticket
  const runs = (await board()).filter((run) => jobs.some((job) => job.remoteId === run.remoteId))
  const note = { message: 'Use this photo instead', attachmentIds: [photo] }
  for (const run of runs) {
    await act(run.id, 'variants/decline', { variantIds: waiting(await read(run.id)), ...note })
  }
  await hurry(id)
  for (const run of runs) {
    const { url } = (await read(run.id)).ticket.variants.at(-1) ?? {}
    expect(drawnFrom(nameInAddress(url ?? ''))?.photo).toContain(photo)
  }
})

const TWO_ALIKE = `Product: Dusk lamp [dusk-lamp]
Make: 2 images
Scenes: 2 studio pictures
Layout: Portrait, 4:5`
test.each([
  ['Two pictures of the Dusk lamp', ['Make them again']],
  ['Three videos of the Speckle mug', ['Make them again']],
  [TWO_ALIKE, ['Brighter', 'The first one again']],
])('no two results of “%s” are alike after %j', async (request, notes) => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('results', { request })
  for (const message of notes) {
    await act(id, 'variants/decline', { variantIds: waiting(await read(id)), message })
    await hurry(id)
  }
  const urls = (await read(id)).ticket.variants.flatMap(({ status, url }) =>
    status === 'pending' ? url : [],
  )
  expect(new Set(urls).size).toBe(urls.length)
})

test('what a note has changed stays when the finished film is changed', async () => {
  const { create, read, act, hurry, upload } = await openShopOf()
  const { id: logo } = await upload('logo.png', 'image/png')
  const { id } = await create({
    request: 'A video of the Dusk lamp, end with our logo',
    attachmentIds: [logo],
    attachmentRoles: { [logo]: 'logo' },
    autoExecute: true,
  })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)), step: 'keyframes' })
  await hurry(id)
  await act(id, 'variants/decline', {
    variantIds: waiting(await read(id)),
    message: 'It costs $99',
  })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await act(id, 'messages', { text: 'Brighter' })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.planSteps.at(-1)?.args.shown).toMatchObject({
    price: '$99',
    logo: expect.stringContaining(logo),
  })
})

test('the same words mean another result once the first one is approved', async () => {
  const { put, read, act, hurry, control } = await openShopOf()
  const id = await put('results', { request: 'Three videos of the Dusk lamp' })
  const ask = async () =>
    act(id, 'variants/decline', {
      variantIds: waiting(await read(id)),
      message: 'The second one brighter',
    })
  const [, second] = waiting(await read(id))
  await ask()
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: [second] })
  await control('time', { minutes: 1 })
  await ask()
  await hurry(id)
  const made = (await read(id)).ticket.variants.filter(({ step }) => step === 'video')
  expect(made.map(({ version }) => version)).toEqual([1, 2, 2])
})

test('a failed result can be made again or skipped', async () => {
  const { put, read, act, refusal, hurry } = await openShopOf()
  const id = await put('failed-result')
  const failed = async () =>
    (await read(id)).ticket.variants.flatMap((entry) => (entry.status === 'failed' ? entry.id : []))
  const variantIds = await failed()
  expect(variantIds).toHaveLength(1)
  expect(await refusal(id, 'variants/approve', { variantIds })).toBe('CONFLICT')
  await act(id, 'variants/retry', { variantIds })
  await hurry(id)
  expect(await failed()).toEqual([])
  expect(waiting(await read(id))).toHaveLength(2)
})

test('a wish can be repeated after its effect was undone', async () => {
  const { put, read, act, hurry, service } = await openShopOf()
  const id = await put('results', { request: 'A video of the Dusk lamp' })
  const variantIds = waiting(await read(id))
  const video = async () => (await read(id)).ticket.variants.at(-1)
  const ask = async () => {
    await act(id, 'variants/decline', { variantIds, message: 'With calm music', chosen: true })
    await hurry(id)
  }
  await ask()
  await act(id, `variants/${variantIds[0]}/music`, { on: false })
  await ask()
  expect(await video()).toMatchObject({ version: 3, music: 'on' })

  service.store.commit((change) => {
    const file = service.store.all('tickets').find((each) => each.id === id)
    const variants = file?.variants.map((each) =>
      variantIds.includes(each.id) ? { ...each, status: 'failed' as const, url: null } : each,
    )
    if (file && variants) change.put('tickets', { ...file, variants })
  })
  await ask()
  expect(await video()).toMatchObject({ version: 4, status: 'pending' })
})

test('a video left out before filming is paid for when it is made after all, and leaves the others alone', async () => {
  const { put, read, act, hurry, library, service } = await openShopOf()
  const id = await put('frames', { request: 'Two videos of the Dusk lamp' })
  const [first, second] = waiting(await read(id))
  await act(id, 'variants/skip', { variantIds: [second] })
  await act(id, 'variants/approve', { variantIds: [first] })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await hurry(id)
  const { videos } = (await read(id)).ticket.execution
  expect(videos?.[1]).toMatchObject({ state: 'not_made', creditsAgain: 225 })
  const balance = () => creditsOf(service.store, 'organization-paying').balance
  const before = balance()
  const variantId = (await read(id)).ticket.variants.find(({ step }) => step === 'video')?.id
  await act(id, 'delivered/change', { variantId, message: 'Slower', credits: 225 })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await hurry(id)
  expect(before - balance()).toBe(225)
  const { items: made } = await library(`ticket=remote-${id}`)
  await act(id, 'make-again', { videos: [2] })
  expect(before - balance()).toBe(450)
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await hurry(id)
  expect(waiting(await read(id))).toHaveLength(1)
  expect((await library(`ticket=remote-${id}`)).items).toEqual(expect.arrayContaining(made))
})

test('a lone video that was left out before it was filmed can be made after all, for its price', async () => {
  const { put, read, act, hurry, service } = await openShopOf()
  const balance = () => creditsOf(service.store, 'organization-paying').balance
  const id = await put('frames', { request: 'A video of the Dusk lamp' })
  await act(id, 'variants/skip', { variantIds: waiting(await read(id)) })
  await hurry(id)
  const before = balance()
  await act(id, 'make-again', { videos: [1] })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await hurry(id)
  expect(waiting(await read(id))).toHaveLength(1)
  expect(before - balance()).toBe(225)
})

test.each([
  'Four pictures of the Blue bowl',
  'Two pictures of the Blue bowl and two of the Speckle mug',
  'Two pictures of the Dusk lamp and two of the Speckle mug',
])('a result of “%s” that was left out is made again as a new one', async (request) => {
  const { put, read, act, hurry, post, token } = await openShopOf()
  await post('/api/products', { name: 'Blue bowl', price: 3800, currency: 'USD' }, token)
  const id = await put('results', { request })
  const jobOf = async (at: number) =>
    (await read(id)).ticket.jobs.at(at)?.remoteId.slice('remote-'.length) ?? id
  const first = await jobOf(0)
  const [liked, disliked, ...others] = waiting(await read(first))
  await act(first, 'variants/skip', { variantIds: [disliked] })
  for (const job of new Set([first, await jobOf(1)])) {
    const variantIds = job === first ? [liked, ...others] : waiting(await read(job))
    await act(job, 'variants/approve', { variantIds })
    await hurry(job)
  }
  const seen = (await read(first)).ticket.variants
  await act(id, 'make-again', { videos: [2] })
  const job = await jobOf(-1)
  await hurry(job)
  const made = (await read(job)).ticket.variants.find(({ status }) => status === 'pending')
  expect(seen.map(({ url }) => url)).not.toContain(made?.url)
  const before = seen.find(({ id: each }) => each === disliked)
  expect(drawingOf(made?.url ?? '')).not.toBe(drawingOf(before?.url ?? ''))
})

test('two pictures that were left out are made again as two new ones, and a film in its paid shape', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const request = 'Two pictures of the Hearth candle and a video of the Fluted vase'
  const id = await put('results', { request })
  const jobs = async () => (await read(id)).ticket.jobs.map(({ remoteId }) => remoteId.slice(7))
  for (const job of await jobs()) {
    await act(job, 'variants/skip', { variantIds: waiting(await read(job)) })
    await hurry(job)
  }
  for (const index of [1, 2, 3]) await act(id, 'make-again', { videos: [index] })
  const files = await Promise.all(
    (await jobs()).map(async (job) => {
      await hurry(job)
      return (await read(job)).ticket.variants.map(({ url }) => url)
    }),
  )
  const [candles = [], [frame] = [], ...again] = files
  expect(new Set([...candles, ...again.slice(0, 2).flat()]).size).toBe(4)
  // The other film of the vase has a different shape.
  expect(again[2]).toEqual([frame])
})

test('words added to a picture before it was left out are on its replacement too', async () => {
  const { put, read, act, hurry, post, token } = await openShopOf()
  await post('/api/products', { name: 'Blue bowl', price: 3800, currency: 'USD' }, token)
  const id = await put('results', { request: 'Two pictures of the Blue bowl' })
  const [first, second] = waiting(await read(id))
  await act(id, 'variants/decline', { variantIds: [second], message: 'Write “Summer sale” on it' })
  await hurry(id)
  const drawn = async () =>
    drawnFrom(nameInAddress((await read(id)).ticket.variants.at(-1)?.url ?? ''))
  const before = await drawn()
  await act(id, 'variants/skip', { variantIds: [second] })
  await act(id, 'variants/approve', { variantIds: [first] })
  await hurry(id)
  await act(id, 'make-again', { videos: [2] })
  await hurry(id)
  const after = await drawn()
  expect(after?.words.lines).toContain('Summer sale')
  expect(after).toEqual({ ...before, look: after?.look })
  expect(after?.look).not.toBe(before?.look)
})

/** There are four typefaces, each used with its own rooms. */
function drawingOf(url: string) {
  const drawn = drawnFrom(nameInAddress(url))
  return drawn ? drawn.look % 4 : url
}

test('a late press on “Try again” plans nothing that is planned or made already', async () => {
  const { put, read, act } = await openShopOf()
  const stuck = await put('planning-failed')
  expect((await act(stuck, 'analysis/retry')).requests[0]?.analysisState).toBe('pending')
  for (const state of ['plan', 'done']) {
    const id = await put(state)
    const { ticket, requests, plans } = await read(id)
    const after = await act(id, 'analysis/retry')
    expect(after).toMatchObject({ requests, plans, ticket: { execution: ticket.execution } })
  }
})

test('a chat’s fields can be set to values that normal use does not reach', async () => {
  const { put, read } = await openShopOf()
  const line = await put('behind-own-runs', { run: { queuePosition: 12 } })
  expect((await read(line)).ticket.execution.queuePosition).toBe(12)
  const question = { text: 'Which of these?', multiSelect: true }
  const asked = await put('question', { question })
  expect((await read(asked)).messages.at(-1)?.question).toMatchObject(question)
  const result = { itemCheck: { notes: ['The label is hard to read'] }, transcript: '' }
  const checked = await put('results', { result })
  expect((await read(checked)).ticket.variants.some((entry) => entry.itemCheck)).toBe(true)
})

test('after a round with jobs, the next run is that of the chat itself', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'Two videos of the Hearth candle and the Speckle mug' })
  await act(id, 'messages', { text: `A video of the mug. ${'Quiet and slow. '.repeat(12)}` })
  await hurry(id)
  await act(id, 'plan/approve')
  await act(id, 'execute')
  await hurry(id)
  expect((await read(id)).ticket).toMatchObject({ jobs: [], execution: { gate: 'keyframes' } })
})

test('videos keep their numbers when their round is run again', async () => {
  const { put, act } = await openShopOf()
  const id = await put('partial', {
    request: 'Four videos of the Hearth candle and the Speckle mug',
  })
  const { videos, ...again } = (await act(id, 'execute')).ticket.execution
  expect(videos?.map(({ state, index }) => `${index} ${state}`)).toEqual(['3 made', '4 made'])
  // The new attempt clears how the earlier one ended.
  expect(again).toMatchObject({ status: 'running', attempts: 2, finishedAt: null, result: null })
  expect(again.partial ?? null).toBeNull()
})

test('a run costs credits only once, also when it is stopped and continued', async () => {
  const { put, act, hurry, refusal, service } = await openShopOf()
  const balance = () => creditsOf(service.store, 'organization-paying').balance
  const before = balance()
  const spent = async (work: Promise<unknown>) => {
    await work
    return before - balance()
  }
  const id = await put('approved', { request: 'A video of the Dusk lamp' })
  expect(await spent(act(id, 'execute'))).toBe(225)
  expect(await spent(act(id, 'pause'))).toBe(0)
  expect(await spent(act(id, 'execute'))).toBe(225)
  await hurry(id)
  await act(id, 'pause')
  expect(await spent(act(id, 'execute'))).toBe(225)

  const done = await put('done', { request: 'A video of the Dusk lamp' })
  expect(await refusal(done, 'execute')).toBe('CONFLICT')
  const failed = await put('not-finished', { request: 'A video of the Dusk lamp' })
  await act(failed, 'messages', { text: 'Make it about mornings' })
  expect(await refusal(failed, 'execute')).toBe('CONFLICT')
  expect(before - balance()).toBe(225)
})

test('a finished video is changed for the price that was agreed', async () => {
  const { put, read, act, refusal, hurry } = await openShopOf()
  const id = await put('done', { request: 'A video of the Dusk lamp' })
  const video = (await read(id)).ticket.variants.at(-1)
  const path = 'delivered/change'
  const change = { variantId: video?.id, message: 'Slower', credits: 165 }
  expect(await refusal(id, path, { ...change, credits: 80 })).toBe('CONFLICT price_moved')
  expect(await refusal(id, path, { ...change, variantId: 'x' })).toBe('CONFLICT not_available')
  await act(id, path, change)
  expect(await refusal(id, path, change)).toBe('CONFLICT not_available')
  await hurry(id)
  const changed = (await read(id)).ticket.variants.at(-1)
  expect(changed).toMatchObject({ id: video?.id, version: 2, status: 'pending' })
  expect(changed?.url).not.toBe(video?.url)

  const busy = await put('done', { request: 'A video of the Dusk lamp' })
  const variantId = (await read(busy)).ticket.variants.at(-1)?.id
  await act(busy, 'messages', { text: 'One more video' })
  expect(await refusal(busy, path, { ...change, variantId })).toBe('CONFLICT not_available')
})

test('an edit of a finished video opens a round for that video alone', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('done', { request: 'Three videos of the Hearth candle' })
  const video = (await read(id)).ticket.variants.at(-1)
  const quote = { variantId: video?.id, version: 1 }
  const edit = { text: 'A slower video', quote, referenceAssetId: video?.saved?.assetId }
  const asked = await act(id, 'messages', edit)
  expect(asked.messages.at(-1)?.quote).toMatchObject({ name: video?.name, opensRound: true })
  await hurry(id)
  expect((await read(id)).plans.at(-1)).toMatchObject({
    change: { changes: 'A slower video' },
    willDo: 'Makes 1 video of the Hearth candle (slower).',
  })
  await act(id, 'plan/approve')
  await act(id, 'execute')
  await hurry(id)
  const { ticket, results } = await read(id)
  expect(ticket.variants.map(({ name }) => name)).toEqual([video?.name])
  // The chat keeps the results of the first round.
  expect(results[0]?.result).toMatchObject({ variants: expect.arrayContaining([video]) })
})

test('a run needs a paid plan and enough credits', async () => {
  const looking = await openShopOf('looking@mail.example')
  const [card] = await looking.board()
  expect(await looking.refusal(card?.id ?? '', 'execute')).toBe('PLAN_REQUIRED')

  const { put, act, control } = await openShopOf()
  await control('billing/credits', { balance: 100 })
  const id = await put('approved', { request: 'A video of the Dusk lamp' })
  const poor = await act(id, 'execute')
  const run = { status: 'failed', failureCode: 'not_enough_credits' }
  expect(poor.ticket.execution).toMatchObject({ ...run, creditsNeeded: 225, creditsLeft: 100 })
  await control('billing/credits', { balance: 300 })
  expect((await act(id, 'execute')).ticket.execution.status).toBe('queued')
})

test('calls that come too late, or from another organisation, are refused', async () => {
  const shop = await openShopOf()
  const { put, read, refusal, act, board } = shop
  const id = await put('question')
  const { ticket, messages } = await read(id)
  const question = { messageId: messages.at(-1)?.id, selectedOptionIds: ['no such thing'] }
  expect(await refusal(id, 'answer', question)).toBe('VALIDATION')
  expect(await refusal(id, 'answer', { ...question, selectedOptionIds: [] })).toBe('VALIDATION')
  expect(await refusal(id, 'answer', { messageId: 'other', text: 'yes' })).toBe('CONFLICT')
  expect(await refusal(id, 'messages', { text: ' ' })).toBe('VALIDATION')
  expect(await refusal(id, 'variants/approve', { variantIds: ['x'] })).toBe('CONFLICT')
  expect(await refusal(id, 'execute')).toBe('CONFLICT')

  await act(id, 'messages', { text: 'For the mug' })
  expect(await refusal(id, 'archive', { revision: ticket.revision })).toBe('REVISION_CONFLICT')
  const stranger = callsOf(shop, await shop.signIn('looking@mail.example'))
  expect(await stranger.refusal(id, 'abort')).toBe('NOT_FOUND')
  expect((await stranger.board()).some((card) => card.id === id)).toBe(false)
  expect((await board()).some((card) => card.id === id)).toBe(true)
})

test('an archived chat leaves the board with its jobs, and its work stops until it is restored', async () => {
  const { put, read, board, post, token, refusal } = await openShopOf()
  const id = await put('running', { request: 'A video of the vase and the mug' })
  const { revision, jobs } = (await read(id)).ticket
  // Progress lines of the run do not make the operator's copy out of date.
  const path = `/api/tickets/${id}/archive`
  const card = readAs(TicketSummarySchema, await post(path, { revision }, token))
  expect(card.execution.status).toBe('cancelled')
  const family = [card.remoteId, ...jobs.map(({ remoteId }) => remoteId)]
  const shown = async (query = '') =>
    (await board(query))
      .filter(({ remoteId }) => family.includes(remoteId))
      .map(({ archivedAt }) => archivedAt)
  const { archivedAt } = card
  expect([await shown(), await shown('?archived=true')]).toEqual([[], Array(3).fill(archivedAt)])
  expect(await refusal(id, 'execute')).toBe('CONFLICT')
})

test('a run that is stopped as its film is finished stays stopped', async () => {
  const { put, read, act, service } = await openShopOf()
  const id = await put('running', { request: 'A video of the Dusk lamp' })
  await act(id, 'pause')
  // Adds the step that drawing schedules once the film is ready.
  service.store.commit((change) =>
    change.put('steps', { id: stepId({ id }), kind: 'ticket', subject: id, dueAt: change.at }),
  )
  expect((await read(id)).ticket.execution.status).toBe('cancelled')
})

test('a change that is asked for while a chat is being archived is not made', async () => {
  const { put, read, act, hurry, post, token, refusal, service } = await openShopOf()
  const balance = () => creditsOf(service.store, 'organization-paying').balance
  const archive = async (id: string) => {
    const { revision } = (await read(id)).ticket
    await post(`/api/tickets/${id}/archive`, { revision }, token)
  }
  const made = await put('done', { request: 'A video of the Dusk lamp' })
  const text = 'Slower'
  const { delivered } = await post(
    `/api/tickets/${made}/round/read`,
    { text, delivered: true },
    token,
  )
  const asked = await put('question', { request: 'A video' })
  await post('/api/settings/spend-approval', { ask: false }, token, 'PUT')
  const before = balance()
  await archive(made)
  await archive(asked)
  expect(await refusal(made, 'delivered/change', { ...delivered, message: text })).toBe('CONFLICT')
  await act(asked, 'messages', {
    text: `A video of the Dusk lamp. ${'Quiet and slow. '.repeat(12)}`,
  })
  await hurry(asked)
  expect((await read(asked)).ticket.execution.status).toBe('idle')
  expect(balance()).toBe(before)

  const drawn = await put('frames', { request: 'A video of the Dusk lamp' })
  await archive(drawn)
  const approved = await act(drawn, 'variants/approve', { variantIds: waiting(await read(drawn)) })
  expect(approved.ticket.execution.status).toBe('cancelled')
})

test.each([
  ['frames', 'keyframes', 'approve', 'running'],
  // The pictures stay up for review, because they were shown with the first version of the video.
  ['results', 'video', 'decline', 'waiting_review'],
] as const)(
  'of a video and a picture at their %s, those of the step “%s” get “%s”: the chat is %s',
  async (state, step, verdict, status) => {
    const { put, read, act } = await openShopOf()
    const id = await put(state, { request: 'A video and a picture of the Dusk lamp' })
    const statusNow = async () => (await read(id)).ticket.execution.status
    expect(await statusNow()).toBe('waiting_review')
    for (const { remoteId } of (await read(id)).ticket.jobs) {
      const job = await read(remoteId)
      if (job.ticket.execution.gate !== step) continue
      const message = verdict === 'decline' ? 'Slower' : undefined
      await act(job.ticket.id, `variants/${verdict}`, { variantIds: waiting(job), step, message })
    }
    expect(await statusNow()).toBe(status)
  },
)

test.each([
  ['question', 'A video', 'idle', 'waiting_input'],
  ['frames', 'A video of the vase and the mug', 'waiting_review', 'ready'],
  ['results', 'A video of the vase', 'waiting_review', 'ready'],
])('a chat at its %s comes back from the archive as it was', async (state, request, run, plan) => {
  const { put, read, post, token } = await openShopOf()
  const id = await put(state, { request })
  for (const action of ['archive', 'restore']) {
    const { revision } = (await read(id)).ticket
    await post(`/api/tickets/${id}/${action}`, { revision }, token)
  }
  const { ticket, requests } = await read(id)
  expect([ticket.execution.status, requests.at(-1)?.analysisState]).toEqual([run, plan])
})

test('only the job that is at work stops when its chat is archived', async () => {
  const { put, read, act, hurry, post, token, board } = await openShopOf()
  const id = await put('approved', { request: 'A video of the vase and the mug' })
  await act(id, 'execute')
  const jobs = async () =>
    Promise.all(
      (await read(id)).ticket.jobs.map(async ({ remoteId }) => (await read(remoteId)).ticket),
    )
  const runs = async () => (await jobs()).map(({ execution }) => execution.status)
  const [first, second] = await jobs()
  await hurry(first?.id ?? '')
  for (const action of ['archive', 'restore']) {
    const { revision } = (await read(id)).ticket
    await post(`/api/tickets/${id}/${action}`, { revision }, token)
  }
  expect(await runs()).toEqual(['waiting_review', 'cancelled'])
  // Otherwise the chat would show the stopped job as starting.
  expect((await board()).find(({ id: job }) => job === second?.id)?.planReady).toBe(false)
  await act(second?.id ?? '', 'execute')
  expect(await runs()).toEqual(['waiting_review', 'queued'])
})

test.each(['Two videos of the Hearth candle', 'A video of the Hearth candle and the Speckle mug'])(
  'what a run has not begun costs nothing while its chat is archived: %s',
  async (request) => {
    const { create, read, act, post, token, control, service } = await openShopOf()
    const balance = () => creditsOf(service.store, 'organization-paying').balance
    const before = balance()
    const { id } = await create({ request: `${request}. ${'Quiet and slow. '.repeat(12)}` })
    await control('tickets/hurry', { ticket: id })
    await act(id, 'plan/approve')
    await act(id, 'execute')
    while ((await read(id)).ticket.execution.status !== 'running') {
      await control('tickets/hurry', { ticket: id, moves: 1 })
    }
    const paid = before - balance()
    expect(paid).toBeGreaterThan(0)

    const move = async (where: string) => {
      const { revision } = (await read(id)).ticket
      await post(`/api/tickets/${id}/${where}`, { revision }, token)
    }
    await move('archive')
    expect(balance()).toBe(before)
    await move('restore')
    await act(id, 'execute')
    expect(balance()).toBe(before - paid)
  },
)

test('a video’s music can be switched off and on', async () => {
  const { put, read, act, get } = await openShopOf()
  const id = await put('results', { request: 'A video of the Hearth candle' })
  const video = (await read(id)).ticket.variants.at(-1)
  const path = `variants/${video?.id}/music`
  const silent = (await act(id, path, { on: false })).ticket.variants.at(-1)
  expect(silent?.music).toBe('removed')
  const bytesAt = async (url = '') => {
    const answer = await get(new URL(url).pathname)
    return Buffer.from(await answer.arrayBuffer())
  }
  const loud = await bytesAt(video?.url ?? '')
  expect((await bytesAt(silent?.url ?? '')).equals(withoutSound(loud))).toBe(true)
  expect(withoutSound(loud).equals(loud)).toBe(false)
  expect((await act(id, path, { on: true })).ticket.variants.at(-1)?.url).toBe(video?.url)
})

test('a waiting plan is redone when another product is chosen in the chat', async () => {
  const { create, read, act, hurry } = await openShopOf()
  const { id } = await create({
    request: `A video of the Speckle mug, a picture of the Hearth candle. ${'Quiet. '.repeat(30)}`,
    chatProduct: { product: 'speckle-mug', productName: 'Speckle mug' },
  })
  await hurry(id)
  const productsPlanned = async () =>
    (await read(id)).plans.at(-1)?.planSteps.flatMap(({ args }) => args.product_slug ?? [])
  expect(await productsPlanned()).toEqual(['speckle-mug', 'hearth-candle'])
  const choose = (product: string, productName: string) =>
    act(id, 'photo-product', { key: null, product, productName })
  await choose('dusk-lamp', 'Dusk lamp')
  await hurry(id)
  expect(await productsPlanned()).toEqual(['dusk-lamp', 'hearth-candle'])
  await choose('speckle-mug', 'Speckle mug')
  await choose('fluted-vase', 'Fluted vase')
  await hurry(id)
  expect(await productsPlanned()).toEqual(['fluted-vase', 'hearth-candle'])
})

test.each(['One more', 'The lamp'])(
  'after a finished video and the choice of the lamp, “%s” is a video of the lamp',
  async (text) => {
    const { put, read, act, hurry } = await openShopOf()
    const id = await put('done', { request: 'A video of the Speckle mug' })
    await act(id, 'photo-product', { key: null, product: 'dusk-lamp', productName: 'Dusk lamp' })
    await act(id, 'messages', { text })
    await hurry(id)
    expect((await read(id)).plans.at(-1)?.willDo).toBe('Makes 1 video of the Dusk lamp.')
  },
)

test('each of the first chats shows its own product, and no two requests are the same', async () => {
  const { board, read, service } = await openShopOf()
  const { catalogue, addressOf } = service.media
  const requests: unknown[] = []
  const strays: string[] = []
  for (const { id, title } of await board()) {
    const { ticket, plans, messages } = await read(id)
    const asked = plans.at(-1)?.planSteps.at(-1)?.args.product_slug
    for (const { url, name } of ticket.variants) {
      const shown = catalogue.find(({ file }) => addressOf(file) === url)
      if (shown && shown.product !== asked) strays.push(`${title}: ${name}`)
    }
    if (ticket.parentRemoteId === null) requests.push(messages[0]?.text)
  }
  expect(strays).toEqual([])
  expect(new Set(requests).size).toBe(requests.length)
})

test('what Autopilot has ordered runs only while it is still allowed', async () => {
  const { create, read, act, hurry, post, token } = await openShopOf()
  const allow = (creatives: string) =>
    post('/api/state/org/autonomy', { value: { levels: { creatives } } }, token, 'PUT')
  const request = `Product: Speckle mug [speckle-mug]
Make: 3 videos
Notes:
Picked by Zorvel Marketing: “Monday mug” has the best return in the account (8.46x) and the Library has no render of Speckle mug newer than 30 days. Make 3 fresh ad videos of the product.`
  const order = async () => {
    const { id } = await create({ request, autoExecute: true, source: 'autopilot' })
    return id
  }
  await allow('auto')
  const first = await order()
  await hurry(first)
  expect((await read(first)).ticket.execution.attempts).toBe(1)

  const second = await order()
  await allow('act')
  await hurry(second)
  expect((await read(second)).ticket).toMatchObject({
    autoExecute: false,
    execution: { status: 'idle', attempts: 0 },
  })

  // A new request after that is the operator's own order, and waits for approval.
  await allow('auto')
  const other = await order()
  await act(other, 'abort')
  await act(other, 'messages', { text: 'Eight pictures of the Dusk lamp' })
  await hurry(other)
  expect(await read(other)).toMatchObject({
    plans: [{ status: 'proposed' }],
    ticket: { autoExecute: false, execution: { status: 'idle' } },
  })

  // At this level Autopilot only makes drafts, even for members who are not asked before their
  // orders cost credits.
  await allow('act')
  await post('/api/settings/spend-approval', { ask: false }, token, 'PUT')
  const { id: third } = await create({ request, source: 'autopilot' })
  await hurry(third)
  expect(await read(third)).toMatchObject({
    plans: [{ status: 'proposed' }],
    ticket: { execution: { status: 'idle', attempts: 0 } },
  })
})
