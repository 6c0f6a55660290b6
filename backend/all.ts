// Every subject of the stand-in, so that all its actions are served.
export { server } from './server'

import.meta.glob(['./**/*.ts', '!./node/**', '!./**/*.test.ts', '!./all.ts'], { eager: true })
