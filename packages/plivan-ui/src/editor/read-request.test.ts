import { expect, test } from 'vitest'
import { readTextEditorRequest } from './read-request.ts'

const layer = { id: 'a', item: 'frost', start: 0, end: 2, k1: '#fff', k2: '#000' }

test('an invalid part of a request does not affect the others', () => {
  const state = {
    from: 'chat',
    title: '',
    fit: 'stretched',
    script: 'Hello',
    size: { width: 1080 },
    layers: [layer, { ...layer, item: 'unknown' }, { ...layer, k1: 'red' }, null],
    edits: {
      clips: [
        { id: 'c', in: 0, out: 4 },
        { id: 'd', in: 4, out: 1 },
      ],
      caps: 7,
      crop: null,
    },
  }
  expect(readTextEditorRequest(state)).toEqual({
    from: 'chat',
    title: null,
    version: null,
    textVersionId: null,
    fit: null,
    script: 'Hello',
    size: null,
    layers: [layer],
    edits: { clips: [{ id: 'c', in: 0, out: 4 }], caps: null, crop: null },
  })
  expect(readTextEditorRequest('old')).toMatchObject({ from: null, layers: [], edits: null })
})

test('a stored picture is drawn only from a safe address', () => {
  const picture = { id: 'p', item: 'pic', start: 0, end: 2, x: 0, y: 0, nw: 10, nh: 10, s: 1 }
  const layers = ['https://a.example/a.png', 'http://a.example/a.png', 'javascript:alert(1)'].map(
    (src) => ({ ...picture, pic: { id: '', src, name: 'A', from: 'upload' } }),
  )
  expect(readTextEditorRequest({ layers }).layers).toEqual([layers[0]])
})
