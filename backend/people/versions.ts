import { checkVersion } from '@/api/people/userApi'
import { answerAnyone } from '../server'

/** The newest version of the client, and where its package lies. */
const newest = { apkVersion: __APP_VERSION__, apk: { url: '/files/client.apk' } }

answerAnyone(checkVersion, () => newest)
