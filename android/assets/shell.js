// What Chrome on Android has and a WebView lacks: Bluetooth, tabs, and files that are saved under their names.
// Old terminals read this file as it stands.
if (!window.saveFile) {
  // Holds the resolver of each unanswered call under its id. Ids start at 1, because `hear` takes
  // a falsy id for news from the phone itself.
  const calls = new Map()
  let made = 0
  let phone
  let connected

  const hear = ({ data }) => {
    // [3, true] settles call 3, while [0, 'gone'] belongs to no call and clears the connection.
    const [id, answer, detail] = JSON.parse(data)
    if (id) calls.get(id)(answer)
    else if (answer === 'gone') connected = undefined
    else if (answer === 'left') takeLeft()
    else window.dispatchEvent(new CustomEvent(answer, { detail }))
  }

  const ready = new Promise((resolve) => {
    window.addEventListener('message', ({ source, ports }) => {
      if (source || !ports[0]) return // from a page, not from the phone
      phone = ports[0]
      phone.onmessage = hear
      resolve()
    })
  })

  /** The phone answers nothing when it could not be done. */
  const call = async (name, ...given) => {
    // Calls made before the phone has handed over its port wait here, as `takeLeft` does at load.
    await ready
    const id = ++made
    const answer = await new Promise((resolve) => {
      calls.set(id, resolve)
      phone.postMessage(JSON.stringify([id, name, ...given]))
    })
    calls.delete(id)
    // Only null means failure: false, an empty string or an empty list reach the caller as
    // answers.
    if (answer === null) throw new DOMException(name, name === 'choose' ? 'NotFoundError' : 'NetworkError')
    return answer
  }

  // A number is put into the Bluetooth base UUID: 0x18f0 becomes
  // 000018f0-0000-1000-8000-00805f9b34fb.
  const fullId = (service) =>
    typeof service === 'string' ? service : `${service.toString(16).padStart(8, '0')}-0000-1000-8000-00805f9b34fb`

  // `properties` is a bit mask: 12 is 4 + 8, so both ways of writing are true and the rest false.
  const portOf = ({ id, properties }) => ({
    properties: {
      read: !!(properties & 2),
      writeWithoutResponse: !!(properties & 4),
      write: !!(properties & 8),
      notify: !!(properties & 16),
      indicate: !!(properties & 32),
    },
    // JSON would turn a typed array into an object, so its bytes go as a plain list.
    writeValue: (bytes) => call('write', id, [...bytes]),
  })

  const deviceOf = ({ id, name, services: allowed }) => {
    const gatt = {
      // The devices share one connected id, so connecting a second makes the first read as
      // disconnected.
      get connected() {
        return connected === id
      },
      async connect() {
        await call('connect', id)
        connected = id
        return gatt
      },
      disconnect() {
        connected = undefined
        void call('disconnect')
      },
      async getPrimaryServices() {
        const services = (await call('services')).filter((service) => allowed.includes(service.id))
        return services.map(({ ports }) => ({ getCharacteristics: async () => ports.map(portOf) }))
      },
    }
    return { id, name, gatt }
  }

  const bluetooth = {
    getAvailability: () => call('available'),
    getDevices: async () => (await call('devices')).map(deviceOf),
    requestDevice: async ({ optionalServices }) => deviceOf(await call('choose', optionalServices.map(fullId))),
  }
  Object.defineProperty(navigator, 'bluetooth', { value: bluetooth })

  // The phone may end the page while the user takes a photo: the same field gets it once it is there again.
  const fieldsLike = (label) =>
    [...document.querySelectorAll('input[type=file]')].filter((field) => field.getAttribute('aria-label') === label)

  // Listens while capturing, so that a handler further down that stops the click can't hide it.
  window.addEventListener(
    'click',
    ({ target }) => {
      if (target.type !== 'file') return
      const label = target.getAttribute('aria-label')
      // Label and position still name the field in a reloaded page: the second one with its label
      // has index 1.
      void call('tapped', JSON.stringify([label, fieldsLike(label).indexOf(target)]))
    },
    true,
  )

  const fileOf = async ({ name, type }, place) => {
    const pieces = []
    // An empty answer ends the file, while null makes `call` throw.
    for (let piece; (piece = await call('read', place));) {
      pieces.push(Uint8Array.from(atob(piece), (character) => character.charCodeAt(0)))
    }
    return new File(pieces, name, { type })
  }

  const takeLeft = async () => {
    const { field, files } = await call('left')
    if (!files.length) return
    const chosen = new DataTransfer()
    for (const [place, file] of files.entries()) chosen.items.add(await fileOf(file, place))
    const [label, index] = JSON.parse(field)
    const waiting = setInterval(() => {
      const found = fieldsLike(label)[index]
      if (!found) return
      clearInterval(waiting)
      // Setting files from a script fires no event, so the page has to be told of the change.
      found.files = chosen.files
      found.dispatchEvent(new Event('change', { bubbles: true }))
    }, 300)
  }
  void takeLeft()

  window.openSettings = () => void call('settings')

  window.open = (address) => void call('open', new URL(address, location.href).href)

  const base64 = (content) =>
    new Promise((resolve, reject) => {
      const reader = new FileReader()
      reader.onload = () => resolve(reader.result.split(',')[1])
      reader.onerror = () => reject(reader.error)
      reader.readAsDataURL(content)
    })

  const pieceSize = 500000 // old phones have little memory

  const save = async (content, name, opens) => {
    await call('create', name)
    // 1200000 bytes go as 500000, 500000 and 200000. Each piece is encoded by itself, with its own
    // padding, so it has to be decoded by itself too.
    for (let start = 0; start < content.size; start += pieceSize) {
      await call('append', await base64(content.slice(start, start + pieceSize)))
    }
    await call('finish')
    if (opens) await call('show')
  }

  let last = Promise.resolve()
  /** One file after the other. */
  window.saveFile = (content, name, opens) => {
    const saved = last.then(() => save(content, name, opens))
    // The queue swallows a failure so that the next file is still saved; the caller gets it from
    // `saved`.
    last = saved.catch(() => {})
    return saved
  }
}
