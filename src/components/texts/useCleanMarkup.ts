import type { DOMPurify } from 'dompurify'
import { computed, shallowRef } from 'vue'

const cleaner = shallowRef<DOMPurify>()

/** What texts are made of. Nothing else in markup of others has a business here. */
const allowed = {
  ALLOWED_TAGS:
    'a b blockquote br caption center code col colgroup dd del div dl dt em font h1 h2 h3 h4 h5 h6 hr i img ins li mark ol p pre s small span strike strong sub sup table tbody td tfoot th thead tr u ul'.split(
      ' ',
    ),
  ALLOWED_ATTR: 'align alt bgcolor border color colspan face height href rowspan size src style title width'.split(' '),
  ALLOW_DATA_ATTR: false,
  ALLOW_ARIA_ATTR: false,
}

/** Markup without whatever could act by itself, lead away or change the page around it; nothing until the cleaner has come. */
export function useCleanMarkup(html: () => string | null | undefined) {
  if (!cleaner.value) void import('dompurify').then((module) => (cleaner.value = module.default))
  return computed(() => cleaner.value?.sanitize(asMarkup(html() ?? ''), allowed))
}

const tag = /<(?:!--|\/?([a-z][\w:-]*)(?=[\s/>])[^<>]*>)?/gi
const standsAlone = /^(area|br|col|hr|img|input|wbr)$/i
const isElement = (name: string) => name.includes(':') || !(document.createElement(name) instanceof HTMLUnknownElement)

/**
 * Many write plain text into the same fields: neither "尺码<XL的" nor "款<b>" is an element, as nothing closes it, and
 * their line breaks are meant.
 */
function asMarkup(text: string) {
  let plain = true
  const closed = new Set(Array.from(text.matchAll(/<\/([a-z][\w:-]*)/gi), ([, name]) => name.toLowerCase()))
  const isMeant = (name: string) => isElement(name) && (standsAlone.test(name) || closed.has(name.toLowerCase()))
  const markup = text.replace(tag, (part, name?: string) => {
    if (part === '<' || (name && !isMeant(name))) return part.replace('<', '&lt;')
    plain = false
    return part
  })
  return plain ? markup.replace(/\r?\n/g, '<br>') : markup
}
