export {
  EMPTY_TEAM_OVERVIEW,
  isTeamActive,
  loadTeamOverview,
  type TeamConflictView,
  type TeamCopy,
  type TeamItemStatus,
  type TeamOverview,
  teamItemStatus,
} from "./overview"
export {
  createTeamActions,
  type TeamActions,
  type TeamActivation,
  teamActions,
} from "./teamActions"
