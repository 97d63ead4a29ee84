import { Leaf, Pencil, Trash2 } from "lucide-react"
import { useState } from "react"
import { toast } from "sonner"
import {
  AddButton,
  Badge,
  Button,
  type ButtonProps,
  Card,
  CardContent,
  CardDescription,
  CardFooter,
  CardHeader,
  CardTitle,
  ConfirmDialog,
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  DialogTrigger,
  EmptyState,
  ErrorState,
  InfoSheet,
  Input,
  Label,
  Menu,
  MenuContent,
  MenuItem,
  MenuTrigger,
  Notice,
  PageDots,
  Popover,
  PopoverContent,
  PopoverTrigger,
  ScrollArea,
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
  Spinner,
  Switch,
  Tabs,
  TabsList,
  TabsTrigger,
  TagNotifSection,
  Textarea,
} from "."

const VARIANTS = ["default", "secondary", "outline", "ghost", "destructive", "link"] as const
const LONG =
  "The humidity in the flowering tent has been above the limit that you chose for three hours"

function ButtonRow(props: ButtonProps) {
  return (
    <div className="flex flex-wrap items-center gap-3">
      {VARIANTS.map((variant) => (
        <Button key={variant} variant={variant} {...props}>
          <Leaf aria-hidden="true" />
          {variant}
        </Button>
      ))}
    </div>
  )
}

function Switches() {
  const [on, setOn] = useState(true)
  return (
    <div className="flex items-center gap-4">
      <Switch checked={on} onCheckedChange={setOn} aria-label="Lights" />
      <Switch checked={!on} onCheckedChange={(off) => setOn(!off)} aria-label="Fan" />
      <Switch checked disabled aria-label="Disabled" />
    </div>
  )
}

function Confirm() {
  const [open, setOpen] = useState(false)
  return (
    <>
      <Button variant="destructive" onClick={() => setOpen(true)}>
        Delete, which fails
      </Button>
      <ConfirmDialog
        open={open}
        onOpenChange={setOpen}
        title="Delete the flowering tent?"
        description="Its plan and notes go with it. The devices stay."
        confirmLabel="Delete"
        cancelLabel="Cancel"
        destructive
        onConfirm={() => new Promise((_, reject) => setTimeout(reject, 1200))}
      />
    </>
  )
}

export const previews = {
  Type: (
    <div className="space-y-3">
      <p className="text-reading tabular font-semibold">
        24.6<span className="ml-1 text-base text-muted-foreground">°C</span>
      </p>
      <p className="text-title font-semibold">Flowering tent</p>
      <p>A sentence that a grower reads at arm's length.</p>
      <p className="text-sm text-muted-foreground">Updated a minute ago</p>
    </div>
  ),
  Colours: (
    <div className="grid grid-cols-3 gap-2 text-xs sm:grid-cols-6">
      {[
        "bg-primary text-primary-foreground",
        "bg-secondary text-secondary-foreground",
        "bg-accent text-accent-foreground",
        "bg-muted text-muted-foreground",
        "bg-card text-card-foreground",
        "bg-destructive text-destructive-foreground",
        "text-leaf",
        "text-warn",
        "text-danger",
        "text-metric-co2",
        "text-metric-temp",
        "text-metric-humidity",
        "text-metric-vpd",
      ].map((look) => (
        <span key={look} className={`${look} rounded-md border p-3 font-medium`}>
          {look.split(" ")[0]?.replace(/^(bg|text)-/, "")}
        </span>
      ))}
    </div>
  ),
  Buttons: (
    <div className="space-y-3">
      <ButtonRow />
      <ButtonRow size="sm" />
      <ButtonRow disabled />
      <AddButton ariaLabel="Add an area" />
    </div>
  ),
  Fields: (
    <div className="grid max-w-md gap-4">
      <div className="grid gap-2">
        <Label htmlFor="preview-name">Name</Label>
        <Input id="preview-name" placeholder="Flowering tent" />
      </div>
      <Input aria-label="Wrong" aria-invalid defaultValue="not a number" />
      <Input aria-label="Disabled" disabled defaultValue="disabled" />
      <Select>
        <SelectTrigger aria-label="Area">
          <SelectValue placeholder="Choose an area" />
        </SelectTrigger>
        <SelectContent>
          <SelectItem value="a">Flowering tent</SelectItem>
          <SelectItem value="b">{LONG}</SelectItem>
        </SelectContent>
      </Select>
      <Textarea aria-label="Note" placeholder="A note" />
      <Switches />
      <Tabs defaultValue="day">
        <TabsList>
          <TabsTrigger value="day">Day</TabsTrigger>
          <TabsTrigger value="week">Week</TabsTrigger>
          <TabsTrigger value="month" disabled>
            Month
          </TabsTrigger>
        </TabsList>
      </Tabs>
    </div>
  ),
  Cards: (
    <div className="grid gap-4 sm:grid-cols-2">
      <Card>
        <CardHeader>
          <CardTitle>Flowering tent</CardTitle>
          <CardDescription>3 devices</CardDescription>
        </CardHeader>
        <CardContent>
          <p className="text-reading tabular font-semibold">61 %</p>
        </CardContent>
        <CardFooter className="gap-2">
          <Badge>Live</Badge>
          <Badge variant="secondary">Day 32</Badge>
          <Badge variant="destructive">2</Badge>
          <Badge variant="outline">Note</Badge>
        </CardFooter>
      </Card>
      <Card>
        <CardHeader>
          <CardTitle>{LONG}</CardTitle>
          <CardDescription>{LONG}</CardDescription>
        </CardHeader>
        <CardContent>
          <TagNotifSection id="preview" label="Alarm level" status="Warning">
            <p className="text-sm">Hidden until it is opened.</p>
          </TagNotifSection>
        </CardContent>
      </Card>
    </div>
  ),
  Layers: (
    <div className="flex flex-wrap items-center gap-3">
      <Dialog>
        <DialogTrigger asChild>
          <Button variant="outline">Dialog</Button>
        </DialogTrigger>
        <DialogContent>
          <DialogHeader>
            <DialogTitle>Rename the area</DialogTitle>
            <DialogDescription>{LONG}</DialogDescription>
          </DialogHeader>
          <Input aria-label="Name" defaultValue="Flowering tent" />
          <DialogFooter>
            <DialogClose asChild>
              <Button variant="outline">Cancel</Button>
            </DialogClose>
            <Button>Save</Button>
          </DialogFooter>
        </DialogContent>
      </Dialog>
      <Popover>
        <PopoverTrigger asChild>
          <Button variant="outline">Popover</Button>
        </PopoverTrigger>
        <PopoverContent className="text-sm">{LONG}</PopoverContent>
      </Popover>
      <Menu>
        <MenuTrigger asChild>
          <Button variant="outline">Menu</Button>
        </MenuTrigger>
        <MenuContent>
          <MenuItem>
            <Pencil /> Rename
          </MenuItem>
          <MenuItem destructive>
            <Trash2 /> Delete
          </MenuItem>
        </MenuContent>
      </Menu>
      <Confirm />
      <InfoSheet
        title="VPD"
        subtitle="How strongly the air pulls water out of the leaves"
        sections={[
          { label: "Seedlings", content: "0.4 to 0.8 kPa" },
          { label: "Flowering", content: "1.0 to 1.5 kPa" },
        ]}
      />
      <Button variant="outline" onClick={() => toast.success("Saved")}>
        Notice
      </Button>
      <Button variant="outline" onClick={() => toast.error("Not saved", { description: LONG })}>
        Failure notice
      </Button>
    </div>
  ),
  "Page dots": (
    <PageDots
      role="group"
      aria-label="Pages"
      names={Array.from({ length: 30 }, (_, page) => `Page ${page + 1}`)}
      current={17}
      onSelect={() => {}}
      className="max-w-64"
    />
  ),
  Scrolling: (
    <ScrollArea className="h-32 rounded-lg border">
      <div className="space-y-2 p-4 text-sm">
        {Array.from({ length: 12 }, (_, line) => `Line ${line + 1}`).map((line) => (
          <p key={line}>{line}</p>
        ))}
      </div>
    </ScrollArea>
  ),
  "Waiting, empty, failed": (
    <div className="grid gap-4 sm:grid-cols-3">
      <Card className="flex items-center justify-center p-8">
        <Spinner label="Loading" className="size-8" />
      </Card>
      <Card>
        <EmptyState
          icon={<Leaf />}
          title="No areas yet"
          description="An area is a tent or a room with its devices."
          action={<Button>Add an area</Button>}
        />
      </Card>
      <Card>
        <ErrorState description="The service didn't answer." onRetry={() => {}} />
        <Notice action={{ label: "Retry", run: () => {} }}>
          The list below was read 2 min ago.
        </Notice>
      </Card>
    </div>
  ),
}
