// Codes like an address's query: "type=KIND&id=…".
import type { Id } from '../id'
import type { LoginRecord } from '../people/login'

const field = (text: string, name: string) => new RegExp(`\\b${name}=([^&#\\s]+)`).exec(text)?.[1]

const idOf = (kind: string) => (text: string) => (field(text, 'type') === kind ? field(text, 'id') : undefined)

export const sampleCode = (sampleId: Id) => `type=10&id=${sampleId}`
export const readSampleCode = idOf('10')

export const zoneCode = (zoneId: Id) => `type=15&id=${zoneId}`
export const readZoneCode = idOf('15')

/** Where samples lie; printed by the office. */
export const sampleLocationCode = (locationId: Id) => `type=SSL&id=${locationId}`
export const readSampleLocationCode = idOf('SSL')

/** A company invites to itself, anybody else only to the search for a company. */
export const invitationCode = ({ type, tenantId, userId }: Pick<LoginRecord, 'type' | 'tenantId' | 'userId'>) =>
  'type=join&' + (type === 1 ? `tId=${tenantId}` : `userId=${userId}`)

/** What the page for joining a company is opened with. */
export const readInvitation = (text: string) =>
  field(text, 'type') === 'join' ? { tId: field(text, 'tId'), oId: field(text, 'oId') } : undefined

/** The key under which a PC waits for its login: all that stands behind "key=". */
export const readPcLogin = (text: string) => (text.includes('type=login') ? text.split('key=')[1] : undefined)
