import { type ClassValue, clsx } from "clsx"
import { extendTailwindMerge } from "tailwind-merge"

const merge = extendTailwindMerge({
  extend: {
    theme: { text: ["reading", "title", "label"], spacing: ["card", "sheet"] },
    classGroups: {
      z: ["z-navigation", "z-drawer", "z-dialog", "z-gate", "z-toast"],
    },
  },
})

/** Joins class names; a later one overrides an earlier one that sets the same property. */
export function cn(...classes: ClassValue[]): string {
  return merge(clsx(classes))
}
