/*
 * Brings packages, build and server up in that order. The server is imported dynamically, because
 * a static import would load it before the build has written it.
 */
import { installPackages } from './install.js'
import { buildIfStale } from './build.js'

installPackages()
buildIfStale()
await import('../dist-backend/serve.js')
