import { localFileResolver } from "@/core/files"
import { otherWindows } from "@/core/platform"

const areasChanges = otherWindows<string | null>("caldrimo-areas-changed")

// Before anybody reads the areas again: a replaced photo keeps its path.
areasChanges.onTold((file) => {
  if (file) localFileResolver.invalidate(file)
})

/** Tells the app's other windows that the stored areas have changed, and which file of theirs. */
export const announceAreasChange = (file: string | null = null) => areasChanges.tell(file)

export const onAreasChangedElsewhere = areasChanges.onTold
