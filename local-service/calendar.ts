/**
 * This process, or page, lives on so much later: tokens expire, rooms go on, history grows. Timers
 * keep their pace. It stands by itself, so that a browser can be given its source.
 */
export function letTimePass(ms: number): void {
  const Present = Date
  globalThis.Date = new Proxy(Present, {
    construct(_, args) {
      return Reflect.construct(Present, args.length === 0 ? [Present.now() + ms] : args)
    },
    get(_, member) {
      return member === "now" ? () => Present.now() + ms : Reflect.get(Present, member)
    },
  })
}
