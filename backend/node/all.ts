import './standInPage'

export { server } from '../all'
