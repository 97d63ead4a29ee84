import { createOwnedStore, type OwnedStore } from "@/core/ownedStore"
import { type SignedInIdentity, sameIdentity } from "@/core/session"
import type { ActivityRepository } from "./repository"
import type { ActivityEvent, ActivityFilterOptions, ActivityQuery, ActivityRecord } from "./types"

interface ActivityServiceDeps {
  identity(): SignedInIdentity | null
  open(identity: SignedInIdentity, isCurrent: () => boolean): Promise<ActivityRepository>
  close(): Promise<void>
}

/** Keeps the log of the signed-in user open, and nobody else's. */
export class ActivityService {
  readonly #identity: ActivityServiceDeps["identity"]
  readonly #log: OwnedStore<ActivityRepository, SignedInIdentity>

  constructor({ identity, open, close }: ActivityServiceDeps) {
    this.#identity = identity
    this.#log = createOwnedStore({
      name: "activity",
      available: () => true,
      owner: identity,
      open,
      close,
    })
  }

  syncIdentity = () => this.#log.open()
  close = () => this.#log.close()

  async record(events: readonly ActivityEvent[], boundTo?: SignedInIdentity | null): Promise<void> {
    await this.#log.open()
    if (boundTo && !sameIdentity(boundTo, this.#identity())) return
    await (await this.#log.current())?.record(events)
  }

  list(query?: ActivityQuery): Promise<ActivityRecord[]> {
    return this.#read((repository) => repository.list(query), [])
  }

  listFilterOptions(): Promise<ActivityFilterOptions> {
    return this.#read((repository) => repository.listFilterOptions(), {
      screenIds: [],
      deviceIds: [],
      controlIds: [],
    })
  }

  async #read<T>(read: (repository: ActivityRepository) => Promise<T>, empty: T): Promise<T> {
    await this.#log.open()
    const { status } = this.#log.status.getState()
    if (status.kind === "blocked") throw status.error
    const repository = await this.#log.current()
    return repository ? read(repository) : empty
  }
}
