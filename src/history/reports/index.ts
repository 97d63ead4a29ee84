export { ExpertGlyph } from "./ExpertGlyph"
export { ExpertReportSheet, type ReportSheetContent, reportMoment } from "./ExpertReportSheet"
export { ReportHeadline } from "./ExpertReportView"
export type {
  EvidenceWindow,
  ExpertAction,
  ExpertCoverage,
  ExpertEvidence,
  ExpertFinding,
  ExpertOrigin,
  ExpertRecommendation,
  ExpertReport,
  ExpertVerdict,
  TextParams,
} from "./model/report"
export {
  type ExpertScope,
  expertScopeFromUser,
  isSameScope,
  makeExpertScope,
  scopeKey,
} from "./model/scope"
export { type ExpertReportStoreDeps, withReportStore } from "./store/withReportStore"
export { VERDICTS, VerdictBadge } from "./VerdictBadge"
