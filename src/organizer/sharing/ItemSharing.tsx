import type { OrganizerItemRef } from "@/organizer/records"
import { AssistantShareButton } from "./AssistantShareButton"

/** The buttons that hand an item on, wherever the item is shown. */
export function ItemSharing({ target }: { target: OrganizerItemRef }) {
  return <AssistantShareButton target={target} />
}
