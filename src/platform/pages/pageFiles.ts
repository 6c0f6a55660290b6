/**
 * Tells by path alone whether a page exists, loading no page's code.
 */
const paths = new Set(Object.keys(import.meta.glob(['/src/pages/**/*.vue', '!/src/pages/**/parts/**'])))

export const hasPage = (path: string) => paths.has(`/src/${path}.vue`)
