interface ShopEvent {
  name: string
  /** The name of the event in plain words. */
  words: string
  /** How many people trigger the event in a day, and how often each of them does. */
  people: number
  times: number
  /**
   * The event's stage in a visit to the shop. People who reach a stage have passed all earlier
   * ones.
   */
  stage?: number
}

export const SIGNED_UP = 'signed_up'
export const ORDER_PAID = 'order_paid'
export const CHECKOUT_STARTED = 'checkout_started'
export const WENT_QUIET = 'went_quiet'

/** The events on the website of Fern & Ember. */
export const SHOP_EVENTS: ShopEvent[] = [
  { name: 'page_viewed', words: 'Page viewed', people: 304, times: 6.2, stage: 0 },
  { name: 'product_viewed', words: 'Product viewed', people: 178, times: 5.9, stage: 1 },
  { name: 'cart_changed', words: 'Cart changed', people: 66, times: 2.9, stage: 2 },
  { name: CHECKOUT_STARTED, words: 'Checkout started', people: 43, times: 1.6, stage: 3 },
  { name: ORDER_PAID, words: 'Order paid', people: 19, times: 1.1, stage: 4 },
  { name: WENT_QUIET, words: 'No order for 90 days', people: 12.6, times: 1 },
  { name: SIGNED_UP, words: 'Signed up for letters', people: 6.1, times: 1 },
  { name: 'back_in_stock_asked', words: 'Asked to be told', people: 2.4, times: 1.6 },
  { name: 'back_in_stock', words: 'Something they waited for is back', people: 2.4, times: 1 },
  { name: 'search_used', words: 'Searched the shop', people: 41, times: 2.2 },
  { name: 'gift_guide_opened', words: 'Gift guide opened', people: 19, times: 1.4 },
  { name: 'scent_quiz_started', words: 'Scent quiz started', people: 14, times: 1.2 },
  { name: 'scent_quiz_finished', words: 'Scent quiz finished', people: 9, times: 1.1 },
  { name: 'wishlist_added', words: 'Put on the wish list', people: 16, times: 2.1 },
  { name: 'video_watched', words: 'Video watched', people: 52, times: 1.8 },
  { name: 'review_read', words: 'Reviews read', people: 47, times: 1.9 },
  { name: 'review_written', words: 'Review written', people: 2.1, times: 1 },
  { name: 'delivery_times_read', words: 'Delivery times read', people: 22, times: 1.3 },
  { name: 'discount_entered', words: 'Discount code entered', people: 11, times: 1.5 },
  { name: 'discount_refused', words: 'Discount code refused', people: 4.2, times: 1.7 },
  { name: 'payment_failed', words: 'Payment failed', people: 1.7, times: 1.8 },
  { name: 'order_shipped', words: 'Order shipped', people: 18.6, times: 1.1 },
  { name: 'order_delivered', words: 'Order delivered', people: 18.2, times: 1.1 },
  { name: 'return_asked', words: 'Return asked for', people: 1.3, times: 1 },
  { name: 'second_order_paid', words: 'Second order paid', people: 7.4, times: 1 },
  { name: 'gift_note_written', words: 'Gift note written', people: 6.8, times: 1.2 },
  { name: 'store_visit_planned', words: 'Visit to the workshop planned', people: 1.1, times: 1 },
  { name: 'account_made', words: 'Account made', people: 5.2, times: 1 },
  { name: 'address_changed', words: 'Address changed', people: 2.9, times: 1.1 },
  { name: 'letter_opened', words: 'Letter opened', people: 74, times: 1.3 },
  { name: 'letter_left', words: 'Left the letters', people: 0.9, times: 1 },
]
