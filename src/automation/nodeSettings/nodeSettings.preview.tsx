import { useState } from "react"
import type { SettingsSchema } from "@/automation/flows"
import { Card } from "@/core/ui"
import { SchemaForm } from "./SchemaForm"

function Form({ capability, schema = {} }: { capability: string; schema?: SettingsSchema }) {
  const [values, setValues] = useState<Record<string, unknown>>({})
  return (
    <Card className="p-4">
      <SchemaForm
        capabilityId={capability}
        schema={schema}
        values={values}
        onChange={(key, value) => setValues((now) => ({ ...now, [key]: value }))}
      />
    </Card>
  )
}

const everyKind: SettingsSchema = {
  properties: {
    share: { type: "number", minimum: 0, maximum: 100 },
    enabled: { type: "boolean" },
    level: { enum: ["info", "warning"] },
    ranges: { type: "array" },
    recipients: { type: "object" },
  },
}

export const previews = {
  "Two modes": <Form capability="logic.thermostat" />,
  "Every kind of field": <Form capability="logic.unknown" schema={everyKind} />,
  "Nothing to set": <Form capability="logic.gate" />,
}
