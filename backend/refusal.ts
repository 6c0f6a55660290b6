/** What the backend says no with: the phone shows the message, and reads some of the codes. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code = 500,
  ) {
    super(message)
  }
}
