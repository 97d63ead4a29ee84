export { canonicalDigest } from "./digest"
export {
  OrganizerAreaMissingError,
  OrganizerNotFoundError,
  OrganizerScopeError,
  OrganizerValidationError,
} from "./errors"
export {
  type CanonicalInstant,
  InstantError,
  type InstantInput,
  isCanonicalInstant,
  isRealInstant,
  nowInstant,
  parseCanonicalInstant,
  toCanonicalInstant,
} from "./model/instant"
export {
  makeOrganizerScope,
  type OrganizerScope,
  sameScope,
} from "./model/scope"
