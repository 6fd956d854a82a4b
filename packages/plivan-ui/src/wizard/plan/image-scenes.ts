/** The scene in which a picture shows the product. */
export interface ImageScene {
  id: string
  name: string
  nouns: readonly [one: string, many: string]
  short: string
}

export const IMAGE_SCENES: readonly ImageScene[] = [
  {
    id: 'studio',
    name: 'Studio',
    nouns: ['studio picture', 'studio pictures'],
    short: 'Plain wall, soft light',
  },
  {
    id: 'room',
    name: 'In the room',
    nouns: ['picture in a room', 'pictures in a room'],
    short: 'Where it will stand',
  },
  {
    id: 'close',
    name: 'From close by',
    nouns: ['picture from close by', 'pictures from close by'],
    short: 'You see how it is made',
  },
  {
    id: 'gift',
    name: 'Gift table',
    nouns: ['gift picture', 'gift pictures'],
    short: 'Ribbon, paper, candlelight',
  },
  {
    id: 'above',
    name: 'From above',
    nouns: ['picture from above', 'pictures from above'],
    short: 'Laid out on the table',
  },
]
