/*
 * Takes a note through its whole shared life on three phones: two of one grower and one of a
 * colleague. It is shared and adopted, edited on both of the grower's phones while they are
 * offline, and merged after the conflict; then sharing is ended. The phones are separate contexts
 * and meet only through the service. They look for news when `resume` is called, so a step that
 * expects another phone's change calls it first.
 */
import type { Browser, Page } from "playwright-core"
import { DEMO, PHONE, signIn } from "../browser"
import { installHost } from "../hosts/installHost"

const HELPER = { ...DEMO, email: "helper@caldrimo.test" }

/** A grower edits a shared note on two phones without a network, and a colleague reads along. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const phones = await Promise.all(
    [DEMO, DEMO, HELPER].map((user) => openNotes(browser, baseUrl, user)),
  )
  const [first, second, colleague] = phones as [Page, Page, Page]
  for (const phone of phones) await joinTeam(phone)

  await first.getByTestId("add-note-btn").tap()
  await first.getByTestId("note-content-input").fill("Tent 2: mites under the leaves")
  await first.getByTestId("note-submit").tap()
  await first.getByTestId("team-share-toggle").tap()
  await first.getByTestId("team-share-status").getByText("In Team").waitFor()

  await openCopies(colleague)
  await colleague.getByTestId("team-copies-others").getByText("mites").waitFor()
  await colleague.getByTestId("team-copy-readonly").waitFor()
  // The second phone needs its own copy of the same note, or there would be nothing to edit on
  // both sides.
  await openCopies(second)
  await second.getByTestId("team-copy-adopt").tap()
  await second.getByTestId("team-copy-adopt").waitFor({ state: "detached" })
  await closePanels(second)

  // Both go offline before either edits, so the two changes start from the same text and neither
  // phone knows of the other's.
  await Promise.all([first, second].map((phone) => phone.context().setOffline(true)))
  await editNote(first, "Tent 2: mites under the leaves. Sprayed on Monday.")
  await editNote(second, "Tent 2: mites under the leaves. Two plants removed.")
  for (const phone of [first, second]) {
    await phone.getByTestId("team-share-status").getByText("Sending to Team").waitFor()
  }
  // The order decides who gets the conflict. The first phone's text has to be "In Team" before the
  // second comes back, which then finds the shared note changed under its own edit.
  await first.context().setOffline(false)
  await resume(first)
  await first.getByTestId("team-share-status").getByText("In Team").waitFor()
  await second.context().setOffline(false)
  await resume(second)
  await second.getByTestId("team-share-status").getByText("Conflict").waitFor()

  await openCopies(second)
  await second.getByTestId("team-copy-conflict").waitFor()
  await closePanels(second)
  await openPrivacy(second)
  await second.getByTestId("team-conflicts-open").tap()
  // The team's side must show what the first phone wrote, before the merge replaces both versions.
  await second.getByTestId("team-conflict-team").getByText("Sprayed on Monday").waitFor()
  await second.getByTestId("team-conflict-merge").tap()
  const both = "Tent 2: mites. Sprayed on Monday, two plants removed."
  await second.getByTestId("team-merge-content-text").fill(both)
  await second.getByTestId("team-merge-save").tap()
  await second.getByTestId("team-conflicts-empty").waitFor()
  await closePanels(second)
  await second.getByTestId("note-content").getByText(both).waitFor()

  // The first phone doesn't take over the merged text by itself: the grower brings it in from the
  // copies.
  await openCopies(first)
  await first.getByTestId("team-copy-bring").tap()
  await first.getByTestId("team-copy-bring").waitFor({ state: "detached" })
  await closePanels(first)
  await first.getByTestId("note-content").getByText(both).waitFor()

  await openPrivacy(first)
  await first.getByTestId("privacy-team-disable").tap()
  await first.getByTestId("team-disable-confirm").tap()
  await first.getByTestId("privacy-team-enable").waitFor()
  // The end of sharing empties the colleague's list, while the grower's second phone loses only
  // the sharing and keeps the merged text.
  await resume(colleague)
  await colleague.getByTestId("team-copies-empty").waitFor()
  // The other phone of the same grower stops too, and keeps its note.
  await resume(second)
  await second.getByTestId("team-share").waitFor({ state: "detached" })
  await second.getByTestId("note-content").getByText(both).waitFor()
  await openPrivacy(second)
  await second.getByTestId("privacy-team-ended").waitFor()
  for (const phone of phones) await phone.context().close()
}

async function openNotes(browser: Browser, baseUrl: string, user: typeof DEMO): Promise<Page> {
  const context = await browser.newContext({ viewport: PHONE, hasTouch: true, locale: "en-GB" })
  await installHost(context, "phone")
  const page = await context.newPage()
  await signIn(page, baseUrl, user)
  await page.goto(`${baseUrl}/organizer?view=notes`)
  await page.getByTestId("legacy-empty").tap()
  await page.getByTestId("notes-empty").waitFor()
  return page
}

async function joinTeam(page: Page) {
  await openPrivacy(page)
  await page.getByTestId("privacy-team-enable").tap()
  await page.getByTestId("team-consent-check").tap()
  await page.getByTestId("team-consent-accept").tap()
  await page.getByTestId("privacy-team-status").waitFor()
  await closePanels(page)
}

/** The phone's app comes back to the front, which makes it look what is new. */
const resume = (page: Page) => page.evaluate(() => window.fakePhone.emit("App", "resume"))

async function openPrivacy(page: Page) {
  await page.getByTestId("organizer-privacy-open").tap()
  await page.getByTestId("privacy-team").waitFor()
}

async function openCopies(page: Page) {
  // Looks for news first, because the list is opened to see what another phone has just done.
  await resume(page)
  await openPrivacy(page)
  await page.getByTestId("team-copies-open").tap()
}

/**
 * Copies and conflicts open from the privacy panel, so more than one dialog may lie on top of
 * another. Escape is pressed until none is left; with none open, nothing is pressed.
 */
async function closePanels(page: Page) {
  const panels = page.getByRole("dialog")
  while ((await panels.count()) > 0) {
    await page.keyboard.press("Escape")
    await page.waitForTimeout(100)
  }
}

async function editNote(page: Page, text: string) {
  await page.getByTestId("note-edit-btn").tap()
  await page.getByTestId("note-content-input").fill(text)
  await page.getByTestId("note-submit").tap()
  // Waits for the saved text outside the form, so the caller goes on with the edit in place.
  await page.getByTestId("note-content").getByText(text).waitFor()
}
