/*
 * Keeps a small task list in module memory for end-to-end mode; changes last until the module is
 * loaded afresh.
 */
import type { AutoTask } from "./queries"

let tasks: AutoTask[] = [
  { task_id: "demo-task-001", name: "Morning report", status: "enabled" },
  { task_id: "demo-task-002", name: "Weekly comparison", status: "paused" },
]

export const listDemoTasks = () => tasks

export function changeDemoTask(id: string, change: "paused" | "enabled" | "deleted"): void {
  // Builds a new array instead of editing the old one, so a list handed out earlier stays as it
  // was. An unknown id changes nothing.
  tasks = tasks
    .filter(({ task_id }) => change !== "deleted" || task_id !== id)
    .map((task) => (task.task_id === id ? { ...task, status: change } : task))
}
