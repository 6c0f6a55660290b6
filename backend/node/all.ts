import './standInPage'

export { server } from '../all'
export * as notices from '../notices'
export { sessions } from '../people/sessions'
