/*
 * Mounts the app on `#app`; `void` leaves the promise unawaited.
 */
import { startApp } from './startUp'

void startApp('#app')
