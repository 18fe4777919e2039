/** The client has sent something that no correct client sends. */
export class WireError extends Error {}
