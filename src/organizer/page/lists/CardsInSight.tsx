import {
  type ReactNode,
  startTransition,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from "react"
import { cardsWithin, type Stretch } from "./model/inSight"

/** The height of a card that was never drawn, while no other tells it. */
const USUAL_PX = 72

interface CardsInSightProps<Item> {
  items: readonly Item[]
  idOf: (item: Item) => string
  label: string
  /** A list item with its id as the key. */
  children: (item: Item) => ReactNode
}

/** A list of any length, of which the browser only draws what can be seen, and a screen around it. */
export function CardsInSight<Item>({ items, idOf, label, children }: CardsInSightProps<Item>) {
  const list = useRef<HTMLUListElement>(null)
  // Only the room for cards out of sight depends on it, so a new height needs no drawing.
  const [known] = useState(() => new Map<string, number>())
  const drawn = useDrawnStretch(list, known)

  const usual = known.size > 0 ? sum(known.values()) / known.size : USUAL_PX
  const heights = items.map((item) => known.get(idOf(item)) ?? usual)
  const { first, end, above, below } = cardsWithin(heights, drawn)
  const shown = items.slice(first, end)

  useLayoutEffect(() => {
    const cards = [...(list.current?.children ?? [])].slice(1) as HTMLElement[]
    shown.forEach((item, index) => {
      const [card, next] = [cards[index], cards[index + 1]]
      const height = card && next ? next.offsetTop - card.offsetTop : 0
      if (height > 0) known.set(idOf(item), height)
    })
  })

  return (
    <ul
      ref={list}
      aria-label={label}
      data-organizer-list
      className="relative grid grid-cols-1 *:mb-2"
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

function useDrawnStretch(
  list: { readonly current: HTMLElement | null },
  known: Map<string, number>,
): Stretch {
  const [drawn, setDrawn] = useState<Stretch>(() => ({ from: 0, to: window.innerHeight }))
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
    const lookAnew = () => {
      known.clear()
      look()
    }
    look()
    // Whichever box around the list scrolls.
    document.addEventListener("scroll", look, { capture: true, passive: true })
    window.addEventListener("resize", lookAnew)
    return () => {
      document.removeEventListener("scroll", look, { capture: true })
      window.removeEventListener("resize", lookAnew)
    }
  }, [list, known])
  return drawn
}

const sum = (values: Iterable<number>) => [...values].reduce((total, value) => total + value, 0)
