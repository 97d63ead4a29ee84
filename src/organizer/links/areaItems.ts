export interface OrganizerTaskView {
  task_id: string
  name: string
  due_date: string
  completed: boolean
  room_id: string | null
}

export interface OrganizerEventView {
  event_id: string
  date: string
  description: string
  room_id: string | null
}

export interface OrganizerAreaItems {
  tasks: { list(filter: { room_id: string }): Promise<readonly unknown[]> }
  events: { list(filter: { room_id: string }): Promise<readonly unknown[]> }
}

export interface AreaItemsQuery {
  tasksQueryParams: { room_id: string; completed: boolean }
  eventsQueryParams: { room_id: string; start_date: string }
}

export interface AreaItems {
  tasks: OrganizerTaskView[]
  events: OrganizerEventView[]
  tasksLoading: boolean
  eventsLoading: boolean
}

const NOTHING_LINKED: AreaItems = {
  tasks: [],
  events: [],
  tasksLoading: false,
  eventsLoading: false,
}

// No task or event can be written yet, so none cites an area.
export function useOrganizerQueries(_query: AreaItemsQuery): AreaItems {
  return NOTHING_LINKED
}

export async function getOpenOrganizer(): Promise<OrganizerAreaItems | null> {
  return { tasks: { list: async () => [] }, events: { list: async () => [] } }
}
