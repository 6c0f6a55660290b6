// npm run apk: builds the Android app around the client, with the tools of the Android SDK alone.
import { execFileSync } from 'node:child_process'
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { loadEnv } from 'vite'

/**
 * The empty prefix makes loadEnv return every variable; by default it returns only those that
 * start with VITE_, and ANDROID_HOME and the APK settings would be lost.
 */
const settings = loadEnv('production', process.cwd(), '')
const { ANDROID_HOME = '', APP_ADDRESS = '', VITE_APP_NAME, APK_KEYS = '', APK_PASSWORD } = settings
const { version } = JSON.parse(readFileSync('package.json', 'utf8'))
/**
 * Three digits for each part: 1.2.3 becomes 1002003. Parts have to stay below 1000, or a later
 * version could get a lower code.
 */
const versionCode = version.split('.').reduce((code, part) => code * 1000 + Number(part), 0)

/**
 * Compares digits as numbers, so 9.0.0 comes before 34.0.0.
 */
const byVersion = new Intl.Collator('en', { numeric: true }).compare
/** The newest version in a folder of the SDK that has the file. */
function newest(folder, file) {
  const all = join(ANDROID_HOME, folder)
  const versions = ANDROID_HOME && existsSync(all) ? readdirSync(all).sort(byVersion) : []
  return versions.map((name) => join(all, name)).findLast((path) => existsSync(join(path, file)))
}
const tools = newest('build-tools', 'aapt2')
const platform = newest('platforms', 'android.jar')
/**
 * Reads the number after the hyphen in the folder's own name: android-34-ext8 gives 34. A name
 * without a number gives NaN, which is not below 34 and passes.
 */
const isTooOld = platform && Number(/-(\d+)[^/\\]*$/.exec(platform)?.[1]) < 34

function runs(tool) {
  try {
    execFileSync(tool, ['--version'], { stdio: 'ignore' })
    return true
  } catch {
    return false
  }
}

/**
 * Gives false or the address in full. A last part without a dot gets a slash, so /app becomes
 * /app/ while /index.html stays.
 */
const address =
  /^https?:/.test(APP_ADDRESS) && URL.canParse(APP_ADDRESS) && new URL(APP_ADDRESS).href.replace(/\/[^/.]+$/, '$&/')

/**
 * Everything is checked before anything is built, so that one run names all that is missing.
 */
const missing = [
  !tools && 'the build tools of the Android SDK, whose folder ANDROID_HOME names',
  !platform && 'a platform of the Android SDK (34 or newer), in the same folder',
  isTooOld && `a newer platform of the Android SDK than ${platform}: 34 at least`,
  !(runs('javac') && runs('jar')) && 'a Java development kit (javac and jar)',
  !address && 'APP_ADDRESS: where the client is served, as in https://app.example.com/',
  !existsSync(APK_KEYS) && 'APK_KEYS: the file with the key that signs the app (keytool makes one)',
  !APK_PASSWORD && "APK_PASSWORD: that file's password",
].filter(Boolean)
if (missing.length) {
  console.error(['The app can not be built. Missing:', ...missing].join('\n- '))
  process.exit(1)
}

/**
 * The password may come from an env file that process.env knows nothing of, so it is handed on
 * here. A tool that fails throws and ends the build.
 */
const run = (tool, ...given) =>
  execFileSync(tool, given.flat(), { stdio: 'inherit', env: { ...process.env, APK_PASSWORD } })
const filesIn = (folder, end) =>
  readdirSync(folder, { recursive: true })
    .filter((name) => name.endsWith(end))
    .map((name) => join(folder, name))

const made = 'dist-android'
const raw = `${made}/raw.apk`
// Classes left from an earlier build would otherwise be packed again.
rmSync(made, { recursive: true, force: true })
mkdirSync(`${made}/res/values`, { recursive: true })

const marks = { '&': '&amp;', '<': '&lt;', '"': '\\"', "'": "\\'", '\\': '\\\\' }
/**
 * & and < are escaped for XML, quotes and backslashes for Android's string resources: Tom's
 * becomes Tom\'s. One pass over the text keeps the added backslashes from being escaped again.
 */
const text = (name, value) => `<string name="${name}">"${value.replace(/[&<"'\\]/g, (mark) => marks[mark])}"</string>`
writeFileSync(
  `${made}/res/values/settings.xml`,
  `<resources>${text('name', VITE_APP_NAME)}${text('address', address)}</resources>`,
)

run(`${tools}/aapt2`, 'compile', '-o', `${made}/own.zip`, '--dir', 'android/res')
run(`${tools}/aapt2`, 'compile', '-o', `${made}/set.zip`, '--dir', `${made}/res`)
// Linking also writes the Java class with the resource ids, which javac needs below, so it has to
// come first.
run(
  `${tools}/aapt2`,
  ['link', '-o', raw, '-I', `${platform}/android.jar`, '--manifest', 'android/AndroidManifest.xml'],
  ['-A', 'android/assets', '--java', `${made}/java`],
  ['--version-name', version, '--version-code', versionCode],
  [`${made}/own.zip`, `${made}/set.zip`],
)
run(
  'javac',
  ['--release', '8', '-Xlint:-options', '-encoding', 'UTF-8'],
  ['-cp', `${platform}/android.jar`, '-d', `${made}/classes`],
  [...filesIn('android/java', '.java'), ...filesIn(`${made}/java`, '.java')],
)
run(
  `${tools}/d8`,
  ['--min-api', '24', '--lib', `${platform}/android.jar`, '--output', made],
  filesIn(`${made}/classes`, '.class'),
)
// Adds the code to the linked package, uncompressed (0) and without a manifest of jar's own (M).
run('jar', 'uf0M', raw, '-C', made, 'classes.dex')
// Aligning comes before signing, because moving bytes afterwards would break the signature.
run(`${tools}/zipalign`, '-p', '4', raw, `${made}/app.apk`)
run(`${tools}/apksigner`, 'sign', '--ks', APK_KEYS, '--ks-pass', 'env:APK_PASSWORD', `${made}/app.apk`)
console.log(`${made}/app.apk opens ${address}`)
