import { useState } from "react"
import { Button, Panel, Tabs, TabsContent, TabsList, TabsTrigger } from ".."

function Example({ wide }: { wide: "side" | "centre" }) {
  const [open, setOpen] = useState(false)
  const lines = Array.from({ length: 40 }, (_, line) => `Line ${line + 1}`)
  return (
    <Tabs defaultValue="long">
      <Button variant="outline" onClick={() => setOpen(true)}>
        Open, {wide} on a wide screen
      </Button>
      <Panel
        open={open}
        onOpenChange={setOpen}
        wide={wide}
        title="The flowering tent behind the second door on the left"
        description="Its notes and tasks"
        bar={
          <TabsList>
            <TabsTrigger value="long">Long</TabsTrigger>
            <TabsTrigger value="short">Short</TabsTrigger>
          </TabsList>
        }
        footer={<Button onClick={() => setOpen(false)}>Save</Button>}
      >
        <TabsContent value="long">
          {lines.map((line) => (
            <p key={line}>{line}</p>
          ))}
        </TabsContent>
        <TabsContent value="short">One line</TabsContent>
      </Panel>
    </Tabs>
  )
}

export const previews = {
  Panels: (
    <div className="flex flex-wrap gap-3">
      <Example wide="side" />
      <Example wide="centre" />
    </div>
  ),
}
