let chain: Promise<unknown> = Promise.resolve()

/** Deleting an area and creating items in it take turns: no item can be left without its area. */
export function runRoomGuardedWrite<T>(work: () => Promise<T>): Promise<T> {
  const result = chain.then(work)
  chain = result.catch(() => {})
  return result
}
