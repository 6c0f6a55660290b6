/// <reference types="web-bluetooth" />
import type { takePiece } from './labels'

/**
 * A browser's Bluetooth that has one label printer in reach, as strict as a real one.
 * It is also sent to browsers as text, so nothing from outside may be used in it.
 */
export function bluetoothWith(name: string, take: typeof takePiece) {
  const services: [id: number, property: string][] = [
    [0xff00, 'notify'],
    [0x18f0, 'write'],
    [0x180a, 'read'],
  ]
  let named: BluetoothServiceUUID[] = []
  let writing = false

  const fail = (kind: string) => {
    throw new DOMException('', kind)
  }
  const characteristic = (property: string) => ({
    properties: { [property]: true },
    async writeValue(bytes: Uint8Array) {
      if (!gatt.connected || writing || bytes.length > 20) fail('NetworkError')
      writing = true
      const answer = await take(bytes)
      writing = false
      if (answer === 'gone') gatt.disconnect()
      if (answer !== 'taken') fail('NetworkError')
    },
  })
  const gatt = {
    connected: false,
    async connect() {
      if ((await take(new Uint8Array())) === 'gone') await new Promise(() => {}) // nobody answers
      gatt.connected = true
      return gatt
    },
    disconnect() {
      gatt.connected = false
    },
    async getPrimaryServices() {
      if (!gatt.connected) fail('NetworkError')
      return services
        .filter(([id]) => named.includes(id))
        .map(([, property]) => ({ getCharacteristics: async () => [characteristic(property)] }))
    },
  }
  const device = { id: name, name, gatt }

  return {
    getAvailability: async () => true,
    getDevices: async () => (named.length ? [device] : []),
    async requestDevice({ optionalServices = [] }: RequestDeviceOptions) {
      const { userActivation } = navigator // old browsers tell nothing of it
      if (userActivation && !userActivation.isActive) fail('SecurityError')
      named = optionalServices
      return device
    },
  }
}
