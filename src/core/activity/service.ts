import { logger } from "@/core/log"
import { sameActivityIdentity } from "./identity"
import type { ActivityRepository } from "./repository"
import type {
  ActivityEvent,
  ActivityFilterOptions,
  ActivityQuery,
  ActivityRecord,
  SignedInIdentity,
} from "./types"

interface ActivityServiceDeps {
  identity(): SignedInIdentity | null
  open(identity: SignedInIdentity, isCurrent: () => boolean): Promise<ActivityRepository>
  close(): Promise<void>
}

/** Keeps the log of the signed-in user open, and nobody else's. */
export class ActivityService {
  readonly #deps: ActivityServiceDeps
  #chain: Promise<unknown> = Promise.resolve()
  #open: { identity: SignedInIdentity; repository: ActivityRepository } | null = null
  #failed: { identity: SignedInIdentity; error: unknown } | null = null

  constructor(deps: ActivityServiceDeps) {
    this.#deps = deps
  }

  syncIdentity(): Promise<void> {
    return this.#inTurn(() => this.#follow())
  }

  close(): Promise<void> {
    return this.#inTurn(() => this.#closeOpen())
  }

  record(events: readonly ActivityEvent[], boundTo?: SignedInIdentity | null): Promise<void> {
    return this.#inTurn(async () => {
      await this.#follow()
      if (!this.#open) return
      if (boundTo && !sameActivityIdentity(boundTo, this.#open.identity)) return
      await this.#open.repository.record(events)
    })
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

  #inTurn<T>(job: () => Promise<T>): Promise<T> {
    const result = this.#chain.then(job)
    this.#chain = result.catch(() => undefined)
    return result
  }

  #read<T>(read: (repository: ActivityRepository) => Promise<T>, empty: T): Promise<T> {
    return this.#inTurn(async () => {
      await this.#follow()
      if (this.#open) return read(this.#open.repository)
      if (this.#failed && sameActivityIdentity(this.#failed.identity, this.#deps.identity())) {
        throw this.#failed.error
      }
      return empty
    })
  }

  async #closeOpen(): Promise<void> {
    if (!this.#open) return
    this.#open = null
    await this.#deps.close()
  }

  async #follow(): Promise<void> {
    const identity = this.#deps.identity()
    if (this.#open && sameActivityIdentity(this.#open.identity, identity)) return
    await this.#closeOpen()
    this.#failed = null
    if (!identity) return

    const isCurrent = () => sameActivityIdentity(this.#deps.identity(), identity)
    try {
      const repository = await this.#deps.open(identity, isCurrent)
      if (isCurrent()) this.#open = { identity, repository }
      else await this.#deps.close()
    } catch (error) {
      this.#failed = { identity, error }
      logger.warn("[activity] apertura de SQLite fallida", error)
    }
  }
}
