export class OrganizerScopeError extends Error {
  override readonly name: string = "OrganizerScopeError"
}

export class OrganizerNotFoundError extends Error {
  override readonly name: string = "OrganizerNotFoundError"
  readonly entity: string
  readonly id: string

  constructor(entity: string, id: string) {
    super(`${entity} ${id} no existe en este ámbito`)
    this.entity = entity
    this.id = id
  }
}

/** A value or a request that the organizer refuses. */
export class OrganizerValidationError extends Error {
  override readonly name: string = "OrganizerValidationError"
}

/** Something cites an area that this device doesn't have. */
export class OrganizerAreaMissingError extends OrganizerValidationError {
  override readonly name = "OrganizerAreaMissingError"

  constructor() {
    super("El Área ya no existe")
  }
}
