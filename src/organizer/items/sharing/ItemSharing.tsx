import type { OrganizerItemRef } from "@/organizer/data/records"
import { TeamShareToggle } from "@/organizer/team/sheets"
import { AssistantShareButton } from "./AssistantShareButton"

interface ItemSharingProps {
  target: OrganizerItemRef
  /** The assistant's chat has opened beside or above. */
  onShared?: () => void
}

/** The buttons that hand an item on, wherever the item is shown. */
export function ItemSharing({ target, onShared }: ItemSharingProps) {
  return (
    <>
      <AssistantShareButton target={target} onShared={onShared} />
      <TeamShareToggle target={target} />
    </>
  )
}
