import type { MessageCall } from '@plivan/contract/records/message.ts'
import type { Shop } from '../shop.ts'
import type { TicketFile } from '../ticket-file.ts'
import { photographedProduct } from './photographed-product.ts'
import { productInWords } from './plan-words.ts'
import { productIn } from './which-product.ts'

/** The steps that the thread shows above the planner's words. */
export function callsBefore(file: TicketFile, shop: Shop): MessageCall[] {
  const product = shop.product(productIn(file, shop))
  return [
    call('read', 'Read what you asked for'),
    product
      ? call('look', `Looked at ${productInWords(product)}`, [
          ...(product.about ? [product.about] : []),
          ...(product.price ? [`It costs ${product.price}.`] : []),
        ])
      : photographedProduct(file)
        ? call('look', 'Looked at your photo')
        : call(
            'look',
            'Looked through your shop',
            shop.products.map(({ name }) => name),
          ),
  ]
}

const call = (kind: 'read' | 'look', line: string, detail: string[] = []): MessageCall => ({
  jobIndex: null,
  status: 'done',
  step: { kind, line, detail },
})
