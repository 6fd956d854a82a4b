import { PRODUCT_SIZES_MAX } from '@plivan/contract/records/product.ts'
import { plural } from '../lib/words.ts'

/** Every text of the dialogs that add, change and choose products. */
export const PRODUCTS_COPY = {
  close: 'Close',
  cancel: 'Cancel',

  page: {
    label: 'Address of the product’s page',
    placeholder: 'yourshop.com/products/blue-bowl',
    read: 'Read the page',
    readAgain: 'Read again',
    reading: 'Reading…',
    stop: 'Stop reading',
    fromPage: 'From the page',
    readDone: 'The page is read. Look through what it says.',
    readNeedsLink: 'Type the address of the product’s page first.',
    readNothing: 'We found nothing about a product on this page.',
    readFailed: 'This page could not be read.',
    notAnAddress: 'This is not a web address. Correct it, or leave it empty.',
  },

  photo: {
    title: 'Drop a photo',
    hint: 'or choose one · JPG, PNG',
    about: 'Every ad is drawn from this photo. One object, plain light, nothing cut off.',
    change: 'Change',
    changeLabel: 'Change the photo',
    missing: 'This product needs a photo.',
    notAPicture: 'This cannot be read here. Save it as JPEG or PNG.',
    tooLarge: 'This photo is over 200 MB.',
    uploading: 'The photo is on its way',
    photoToast: 'The photo is here',
    uploadFailed: (reason: string) => `The photo could not be sent. ${reason}`,
  },

  fields: {
    name: 'Name',
    description: 'Description',
    descriptionPlaceholder: 'What it is and what people like about it',
    sizes: 'Sizes',
    price: 'Price',
    pricePlaceholder: '0.00',
    currency: 'Currency',
    whichCurrency: (sign: string) => `Which currency is “${sign}”?`,
    priceUnreadable: 'Write a price such as 38.00.',
    stock: 'In stock',
    stockPlaceholder: 'If you count it',
    stockUnreadable: 'Write a whole number.',
    industry: 'Industry',
    industryPlaceholder: 'Choose one',
    industryMissing: 'Choose what it is sold as.',
  },

  sizes: {
    removeSize: (size: string) => `Remove ${size}`,
    sizePlaceholder: 'Such as 100 ml',
    addSize: 'Add a size',
    addAnotherSize: 'Add another',
    sizesFull: `${PRODUCT_SIZES_MAX} sizes, which is the most a product can have`,
  },

  add: {
    discardTitle: 'Discard this product?',
    title: 'Add a product',
    about: 'Give the address of its page and most of this fills itself.',
    submit: 'Add product',
    adding: 'Adding…',
    nameMissing: 'Give the product a name',
    nameTaken: (name: string) => `You already have a product called ${name}.`,
    stockWords: (stock: string) => `${stock} in stock`,
    added: (name: string) => `${name} is added`,
    addFailed: 'The product could not be added.',
  },

  edit: {
    discardTitle: 'Discard your changes?',
    title: (name: string) => `Change ${name}`,
    about: 'New ads use what you save here. Finished ones stay as they are.',
    submit: 'Save',
    saving: 'Saving…',
    nameMissing: 'Give the product a name',
    nameTaken: (name: string) => `Another product is called ${name}.`,
    saved: (name: string) => `${name} is saved`,
    saveFailed: 'The product could not be saved.',
    changedMeanwhile: (words: string) =>
      `A colleague has changed the description meanwhile. Save again to replace this: ${words}`,
  },

  remove: {
    button: 'Delete',
    title: (name: string) => `Delete ${name}?`,
    body: 'It leaves your products. Its videos and pictures stay in the Library, and its ads keep running until you pause them in Campaigns.',
    cancel: 'Cancel',
    confirm: 'Delete product',
    deleting: 'Deleting…',
    done: (name: string) => `${name} is deleted`,
    failed: (reason: string) => `The product is still there. ${reason}`,
  },

  choose: {
    title: 'Choose a product',
    count: (n: number) =>
      n === 1 ? '1 product' : `${plural(n, 'product')}, the ones you used last come first`,
    loading: 'Getting your products…',
    loadFailed: 'Couldn’t load your products',
    none: 'No products yet. Add the first one.',
    retry: 'Try again',
    added: (name: string) => `${name} is added and chosen`,
    add: 'Add',
    addDrop: 'or drop a photo',
    addName: 'New product',
    addSub: 'From its page or a photo',
    attached: 'In your message',
    noPhoto: 'No photo yet',
    noPhotoTitle: 'Add a photo to this product first',
    photos: (n: number) => plural(n, 'photo'),
    use: 'Use product',
    namedUse: (name: string) => `Use ${name}`,
  },
}
