import { Info, Trash2 } from "lucide-react"
import { useState } from "react"
import { EditorSheet } from "@/automation/editorSheet"
import type { LogicNode } from "@/automation/flows"
import { fieldMetaOf } from "@/automation/functions"
import { Button } from "@/core/ui"
import { tKey, useTranslation } from "@/i18n"
import { SchemaForm } from "./SchemaForm"

interface NodeSettingsSheetProps {
  node: LogicNode | null
  onClose: () => void
  onChange: (nodeId: string, key: string, value: unknown) => void
  onDelete: (nodeId: string) => void
}

export function NodeSettingsSheet({ node, ...actions }: NodeSettingsSheetProps) {
  if (!node) return null
  return <OpenSheet key={node.id} node={node} {...actions} />
}

function OpenSheet({
  node,
  onClose,
  onChange,
  onDelete,
}: NodeSettingsSheetProps & { node: LogicNode }) {
  const { t } = useTranslation()
  const [isExplained, setExplained] = useState(false)
  const { label, capability_id, settings, json_schema } = node.data
  const description = fieldMetaOf(capability_id)?.description

  return (
    <EditorSheet
      testId="logic-node-settings-sheet"
      backdropTestId="logic-node-sheet-backdrop"
      title={<span className="capitalize">{label}</span>}
      className="h-auto max-h-[62dvh] min-h-[46dvh]"
      onClose={onClose}
      actions={
        <>
          {description && (
            <Button
              variant="ghost"
              size="icon"
              data-testid="logic-node-info"
              aria-label={t("logic.what_it_does", "Qué hará")}
              aria-expanded={isExplained}
              onClick={() => setExplained(!isExplained)}
            >
              <Info />
            </Button>
          )}
          <Button
            variant="ghost"
            size="icon"
            data-testid="logic-node-delete"
            aria-label={t("tags.delete", "Borrar")}
            className="text-destructive"
            onClick={() => onDelete(node.id)}
          >
            <Trash2 />
          </Button>
        </>
      }
    >
      {isExplained && description && (
        <p data-testid="logic-node-info-text" className="text-sm text-muted-foreground">
          {t(tKey(description))}
        </p>
      )}
      <SchemaForm
        schema={json_schema}
        values={settings}
        capabilityId={capability_id}
        onChange={(key, value) => onChange(node.id, key, value)}
      />
    </EditorSheet>
  )
}
