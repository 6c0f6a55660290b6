/// <reference types="web-bluetooth" />
// Bluetooth printers, through the browser's own Bluetooth. It shows what is near only right after a tap,
// and lets a page use only the services that it named then.

/** Those that label printers are known to take their data by, and the one that tells what a device is. */
const printerServices = [
  0x180a,
  0x18f0,
  0xff00,
  0xffe0,
  0xfff0,
  0xae30,
  '49535343-fe7d-4ae5-8fa9-9fafd205e455',
  'e7810a71-73ae-499d-8c15-faa9aef0c3f2',
  '6e400001-b5a3-f393-e0a9-e50e24dcca9e',
  '38eb4a80-c570-11e3-9507-0002a5d5c51b',
]

/** Tells the user why it went no further. */
export class BluetoothFailure extends Error {}

const allowed = new Map<string, BluetoothDevice>()
let current: BluetoothDevice | undefined
let closing: ReturnType<typeof setTimeout> | undefined
let giveUp = () => {}

export async function bluetoothState() {
  if (!navigator.bluetooth) return 'missing'
  return (await navigator.bluetooth.getAvailability?.()) === false ? 'off' : 'on'
}

/** The devices that the user has chosen before; few browsers remember them longer than the page. */
export async function knownDevices() {
  const remembered = (await navigator.bluetooth.getDevices?.()) ?? []
  remembered.forEach(keep)
  return [...allowed.values()]
}

function keep(device: BluetoothDevice) {
  if (device.name && device.name !== '未知设备') allowed.set(device.id, device)
}

/** Lets the user choose from all that is near. Nothing comes of it when he doesn't, or hasn't just tapped. */
export async function searchDevice() {
  try {
    const device = await navigator.bluetooth.requestDevice({
      acceptAllDevices: true,
      optionalServices: printerServices,
    })
    keep(device)
    return allowed.get(device.id)
  } catch (reason) {
    if (reason instanceof DOMException) return
    throw reason
  }
}

/** Closes the connection, whoever opened it. */
export function disconnect() {
  clearTimeout(closing)
  giveUp()
  current?.gatt!.disconnect()
  current = undefined
}

/** Connects, and answers what takes the data; nothing when the device is no printer. */
export async function connect(device: BluetoothDevice, limit = 20_000) {
  disconnect()
  current = device
  const server = await Promise.race([
    device.gatt!.connect().catch(() => undefined),
    new Promise<void>((resolve) => {
      giveUp = resolve // some browsers never do
      setTimeout(resolve, limit)
    }),
  ])
  if (!server) throw new BluetoothFailure('连接失败')
  await pause(1500) // printers may not know their services before
  return findPort(server)
}

/** A printer can be written to, read, and notifies. */
async function findPort(server: BluetoothRemoteGATTServer) {
  let port: BluetoothRemoteGATTCharacteristic | undefined
  let reads = false
  let notifies = false
  for (const service of await listed(server.getPrimaryServices(), '没有找到指定服务')) {
    for (const each of await listed(service.getCharacteristics(), '没有找到指定特征值')) {
      const { notify, indicate, write, writeWithoutResponse, read } = each.properties
      if (write || writeWithoutResponse) port ??= each
      reads ||= read
      notifies ||= notify || indicate
    }
    if (port && reads && notifies) return port
  }
}

const listed = <Item>(items: Promise<Item[]>, tip: string) =>
  items.catch((reason: DOMException) => {
    if (reason.name === 'NotFoundError') return []
    throw new BluetoothFailure(tip)
  })

const pieceSize = 20

/**
 * Writes piece by piece, each when the one before is through, and tells how many bytes have been taken.
 * Soon after the last one the printer is free for other phones.
 */
export async function write(port: BluetoothRemoteGATTCharacteristic, bytes: number[], tell: (taken: number) => void) {
  for (let start = 0; start < bytes.length; start += pieceSize) {
    const end = Math.min(start + pieceSize, bytes.length)
    await pause(10)
    await port.writeValue(Uint8Array.from(bytes.slice(start, end))).catch(() => {
      throw new BluetoothFailure(current?.gatt!.connected ? '当前特征值不支持此操作' : '当前连接已断开')
    })
    tell(end)
  }
  closing = setTimeout(disconnect, 3000)
}

const pause = (time: number) => new Promise((resolve) => setTimeout(resolve, time))
