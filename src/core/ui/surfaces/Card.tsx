import type { ComponentProps } from "react"
import { cn } from "../cn"

/** The padding doesn't grow with the text: on a phone, large letters need the room. */
export function Card({ className, ...rest }: ComponentProps<"div">) {
  return (
    <div className={cn("rounded-2xl border bg-card text-card-foreground", className)} {...rest} />
  )
}

export function CardHeader({ className, ...rest }: ComponentProps<"div">) {
  return <div className={cn("flex flex-col gap-1 p-card", className)} {...rest} />
}

export function CardTitle({ className, ...rest }: ComponentProps<"h3">) {
  return <h3 className={cn("text-sm leading-tight font-semibold", className)} {...rest} />
}

export function CardDescription({ className, ...rest }: ComponentProps<"p">) {
  return <p className={cn("text-xs text-muted-foreground", className)} {...rest} />
}

export function CardContent({ className, ...rest }: ComponentProps<"div">) {
  return <div className={cn("p-card pt-0", className)} {...rest} />
}

export function CardFooter({ className, ...rest }: ComponentProps<"div">) {
  return <div className={cn("flex items-center p-card pt-0", className)} {...rest} />
}
