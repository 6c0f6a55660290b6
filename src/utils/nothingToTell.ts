/**
 * What an action is broken off with once the user has been told why, or where he needn't know. What is thrown and is no `Error`
 * counts as told, as a refusal of the server does.
 */
export const nothingToTell = undefined
