export { EventList } from "./EventList"
export { NoteList } from "./NoteList"
export { TaskList } from "./TaskList"
