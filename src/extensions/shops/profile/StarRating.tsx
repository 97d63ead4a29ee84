/*
 * Draws five star buttons and reports the number of the one pressed; the parent holds the rating.
 */
import { Star } from "lucide-react"
import { cn } from "@/core/ui"

type StarRatingProps = { rating: number; onRate: (rating: number) => void }

export function StarRating({ rating, onRate }: StarRatingProps) {
  return (
    <div className="flex">
      {[1, 2, 3, 4, 5].map((star) => (
        <button
          key={star}
          type="button"
          data-testid={`star-${star}`}
          aria-label={`${star} / 5`}
          aria-pressed={star === rating}
          onClick={() => onRate(star)}
          className="flex size-11 items-center justify-center"
        >
          <Star
            aria-hidden="true"
            className={cn(
              "size-6",
              star <= rating ? "fill-amber-500 text-amber-500" : "text-muted-foreground",
            )}
          />
        </button>
      ))}
    </div>
  )
}
