import {
  type ReactNode,
  startTransition,
  useCallback,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from "react"
import { flushSync } from "react-dom"
import { cardsWithin, type Stretch } from "./model/inSight"

/**
 * Stands for the height of a card that was never drawn. An average of the others would change with each
 * that is drawn, and move what is in sight.
 */
const UNKNOWN_PX = 64

interface CardsInSightProps<Item> {
  items: readonly Item[]
  idOf: (item: Item) => string
  label: string
  /** A list item with its id as the key. */
  children: (item: Item) => ReactNode
}

/**
 * A list of any length, of which the browser only draws what can be seen, and a screen around it. Each
 * drawing measures its cards, so the lists made of it aren't drawn for what happens in a dialog above. */
export function CardsInSight<Item>({ items, idOf, label, children }: CardsInSightProps<Item>) {
  const list = useRef<HTMLUListElement>(null)
  // Only the room for cards out of sight depends on it, so a new height needs no drawing.
  const [known] = useState(() => new Map<string, number>())
  const { drawn, drawAnew } = useDrawnStretch(list)
  const hadFocus = useRef(false)

  const heights = items.map((item) => known.get(idOf(item)) ?? UNKNOWN_PX)
  const { first, end, above, below } = cardsWithin(heights, drawn)
  const shown = items.slice(first, end)

  useLayoutEffect(() => {
    const cards = [...(list.current?.children ?? [])].slice(1) as HTMLElement[]
    let isShort = false
    shown.forEach((item, index) => {
      const [card, next] = [cards[index], cards[index + 1]]
      card?.setAttribute("aria-setsize", String(items.length))
      card?.setAttribute("aria-posinset", String(first + index + 1))
      const height = card && next ? next.offsetTop - card.offsetTop : 0
      if (height <= 0) return
      known.set(idOf(item), height)
      if (height < heights[first + index]!) isShort = true
    })
    // They fill less than they should, and more have to follow.
    if (isShort) startTransition(drawAnew)
    // The focus went with its card, and the keyboard would no longer scroll.
    if (hadFocus.current && document.activeElement === document.body) {
      list.current?.focus({ preventScroll: true })
    }
  })

  return (
    <ul
      ref={list}
      tabIndex={-1}
      onFocus={() => {
        hadFocus.current = true
      }}
      onBlur={() => {
        hadFocus.current = false
      }}
      aria-label={label}
      data-organizer-list
      className="relative grid grid-cols-1 outline-none *:mb-2"
    >
      <Room height={above} />
      {shown.map(children)}
      <Room height={below} />
    </ul>
  )
}

/** An element of its own: the browser holds what is in sight in place while this one changes. */
const Room = ({ height }: { height: number }) => (
  <li role="presentation" aria-hidden style={{ height, margin: 0 }} />
)

function useDrawnStretch(list: { readonly current: HTMLElement | null }) {
  const [drawn, setDrawn] = useState<Stretch>(() => ({ from: 0, to: window.innerHeight }))
  const drawAnew = useCallback(() => setDrawn((drawn) => ({ ...drawn })), [])
  useEffect(() => {
    const look = () => {
      if (!list.current) return
      const screen = window.innerHeight
      const top = -list.current.getBoundingClientRect().top
      const isCovered = ({ from, to }: Stretch) =>
        from <= Math.max(0, top - screen / 2) && to >= top + screen * 1.5
      // What can be seen comes first: the screens around it must not hold up a press.
      startTransition(() =>
        setDrawn((drawn) =>
          isCovered(drawn) ? drawn : { from: top - screen, to: top + 2 * screen },
        ),
      )
    }
    const measureAndLook = () => {
      flushSync(drawAnew)
      look()
    }
    look()
    // Whichever box around the list scrolls.
    document.addEventListener("scroll", look, { capture: true, passive: true })
    window.addEventListener("resize", measureAndLook)
    return () => {
      document.removeEventListener("scroll", look, { capture: true })
      window.removeEventListener("resize", measureAndLook)
    }
  }, [list, drawAnew])
  return { drawn, drawAnew }
}
