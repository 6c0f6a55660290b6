// Every subject of the stand-in, so that all its actions are served.
export { server } from './server'

import.meta.glob(['./*/*.ts', './{files,outside}.ts', '!./node/**', '!./**/*.test.ts'], { eager: true })
