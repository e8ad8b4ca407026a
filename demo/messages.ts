/** What the commerce server says beside its answer: the app shows the first one as a notice. */
export function say(message: string, type: 'INFO' | 'ATTENTION' | 'ERROR' = 'INFO') {
  return { messages: [{ type, message }] };
}
