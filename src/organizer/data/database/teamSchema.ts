/*
 * Defines the tables for team sharing: one state row per scope, the links between local and team
 * items, the queue of outgoing operations, the cached team items and the conflicts. Each table
 * hangs on scopes and goes with it by cascade. There are no foreign keys among these tables or to
 * tasks, events and notes, so deleting a local item leaves its link and queued operations in place
 * until other statements remove them. CHECKs across columns refuse rows that are only half filled
 * in.
 */
import { instant, instantOrNull, OF_SCOPE, SCOPE_COLUMNS } from "./schemaParts"

/**
 * Part of the key of team_links, so a task and a note may have the same local_id there;
 * team_item_id is unique in a scope across all kinds.
 */
const KIND = "kind TEXT NOT NULL CHECK (kind IN ('task','event','note'))"
/**
 * NOT NULL alone would let an empty string through as an identifier.
 */
const filled = (column: string) => `${column} TEXT NOT NULL CHECK (length(${column}) > 0)`

/**
 * In team_outbox a put needs a payload and a delete has none; a resolve needs conflict_id and
 * choice, and a payload just when the choice is merged. While attempted is 0, attempts must be 0
 * and base_revision null, so these change together with the flag or after it. Setting the flag on
 * a waiting row fails while another attempted row of the same item remains. In team_links revision
 * and synced_hash are both null or both set. revoke_pending can be 1 only while consent is off,
 * and a cached item has a null payload exactly when it is deleted.
 */
export const ORGANIZER_TEAM_SCHEMA_V2 = [
  `CREATE TABLE team_state (
    ${SCOPE_COLUMNS},
    consent TEXT NOT NULL CHECK (consent IN ('off','on')),
    generation INTEGER NOT NULL CHECK (generation >= 0),
    ${filled("transition_id")},
    revoke_pending INTEGER NOT NULL DEFAULT 0 CHECK (revoke_pending IN (0,1)),
    notice_version TEXT CHECK (notice_version IS NULL OR length(notice_version) BETWEEN 1 AND 32),
    cursor INTEGER NOT NULL DEFAULT 0 CHECK (cursor >= 0),
    stop_reason TEXT CHECK (stop_reason IS NULL
      OR stop_reason IN ('team_disabled','consent_inactive','consent_revoked','user')),
    ${instant("updated_at")},
    CHECK (consent = 'off' OR revoke_pending = 0),
    PRIMARY KEY (principal_id, workspace_id),
    ${OF_SCOPE}
  )`,
  `CREATE TABLE team_links (
    ${SCOPE_COLUMNS},
    ${KIND},
    ${filled("local_id")},
    ${filled("team_item_id")},
    revision INTEGER CHECK (revision IS NULL OR revision >= 1),
    synced_hash TEXT CHECK (synced_hash IS NULL OR length(synced_hash) = 64),
    diverged INTEGER NOT NULL DEFAULT 0 CHECK (diverged IN (0,1)),
    unshareable_reason TEXT CHECK (unshareable_reason IS NULL
      OR unshareable_reason IN ('invalid_payload','kind_mismatch')),
    CHECK ((revision IS NULL) = (synced_hash IS NULL)),
    PRIMARY KEY (principal_id, workspace_id, kind, local_id),
    ${OF_SCOPE}
  )`,
  "CREATE UNIQUE INDEX uq_team_links_item ON team_links (principal_id, workspace_id, team_item_id)",
  `CREATE TABLE team_outbox (
    ${SCOPE_COLUMNS},
    ${filled("op_id")},
    position INTEGER NOT NULL,
    ${filled("team_item_id")},
    ${KIND},
    type TEXT NOT NULL CHECK (type IN ('put','delete','resolve')),
    payload TEXT,
    conflict_id TEXT,
    choice TEXT CHECK (choice IS NULL OR choice IN ('server','incoming','merged')),
    base_revision INTEGER CHECK (base_revision IS NULL OR base_revision >= 1),
    attempted INTEGER NOT NULL DEFAULT 0 CHECK (attempted IN (0,1)),
    attempts INTEGER NOT NULL DEFAULT 0 CHECK (attempts >= 0),
    ${instantOrNull("next_attempt_at")},
    ${filled("transition_id")},
    ${instant("created_at")},
    CHECK (type = 'resolve' OR (conflict_id IS NULL AND choice IS NULL)),
    CHECK (type <> 'resolve' OR (conflict_id IS NOT NULL AND choice IS NOT NULL)),
    CHECK ((payload IS NOT NULL) = (type = 'put' OR (type = 'resolve' AND choice = 'merged'))),
    CHECK (attempted = 1 OR attempts = 0),
    CHECK (attempted = 1 OR base_revision IS NULL),
    PRIMARY KEY (principal_id, workspace_id, op_id),
    ${OF_SCOPE}
  )`,
  "CREATE UNIQUE INDEX uq_team_outbox_position ON team_outbox (principal_id, workspace_id, position)",
  // At most one operation waits and one is under way for each item.
  `CREATE UNIQUE INDEX uq_team_outbox_next
    ON team_outbox (principal_id, workspace_id, team_item_id) WHERE attempted = 0`,
  `CREATE UNIQUE INDEX uq_team_outbox_frozen
    ON team_outbox (principal_id, workspace_id, team_item_id) WHERE attempted = 1`,
  `CREATE TABLE team_cache (
    ${SCOPE_COLUMNS},
    ${filled("team_item_id")},
    ${KIND},
    ${filled("owner_user_id")},
    revision INTEGER NOT NULL CHECK (revision >= 1),
    seq INTEGER NOT NULL CHECK (seq >= 1),
    deleted INTEGER NOT NULL CHECK (deleted IN (0,1)),
    payload TEXT,
    CHECK ((deleted = 1) = (payload IS NULL)),
    PRIMARY KEY (principal_id, workspace_id, team_item_id),
    ${OF_SCOPE}
  )`,
  `CREATE TABLE team_conflicts (
    ${SCOPE_COLUMNS},
    ${filled("conflict_id")},
    ${filled("team_item_id")},
    server_payload TEXT NOT NULL,
    incoming_payload TEXT NOT NULL,
    state TEXT NOT NULL CHECK (state IN ('open','resolving')),
    PRIMARY KEY (principal_id, workspace_id, conflict_id),
    ${OF_SCOPE}
  )`,
  "CREATE INDEX idx_team_conflicts_item ON team_conflicts (principal_id, workspace_id, team_item_id)",
]
