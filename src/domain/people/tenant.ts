/** A company as everybody finds it by its name. */
export interface Tenant {
  tenantId: number
  username: string
}
