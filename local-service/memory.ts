/** One running service. What it knows is read through `remembered` and `lasting`. */
export class World {
  readonly memory = new Map<unknown, unknown>()
  readonly lasting = new Map<unknown, unknown>()

  reset() {
    this.memory.clear()
  }
}

const keptIn =
  (place: "memory" | "lasting") =>
  <Data>(create: (world: World) => Data) => {
    const read = (world: World): Data => {
      if (!world[place].has(read)) world[place].set(read, create(world))
      return world[place].get(read) as Data
    }
    return read
  }

/**
 * Data of a subsystem: `const tagsOf = remembered(() => [...TAGS])`, read as `tagsOf(world)`. It is
 * made at the first reading, and again after a reset: read it in the handler, don't keep it.
 */
export const remembered = keptIn("memory")

/** The same for what a reset leaves alone, such as open sockets and listeners. */
export const lasting = keptIn("lasting")
