export function ChatPage() {
  return <h1 className="p-6 text-xl font-semibold">Assistant</h1>
}
