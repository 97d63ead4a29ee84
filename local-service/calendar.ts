const Present = Date
let aheadMs = 0

const later = () => Present.now() + aheadMs
const Later = new Proxy(Present, {
  construct: (_target, args) => Reflect.construct(Present, args.length === 0 ? [later()] : args),
  get: (_target, member) => (member === "now" ? later : Reflect.get(Present, member)),
})

/** The service's process lives on this much later: tokens expire, rooms go on, history grows. */
export function letTimePass(ms: number): void {
  aheadMs += ms
  globalThis.Date = Later
}
