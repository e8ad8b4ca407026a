import './pushMessages.css';

interface PushMessage {
  text: string;
  link?: string;
}

/** How long a message stands over the app, in ms. */
const DURATION = 10_000;

/** Lets the messages of the demo shop appear as a phone shows them: over whatever is open. */
export function receiveMessages() {
  const source = new EventSource('/demo/push');
  source.onmessage = ({ data }) => show(JSON.parse(data));
}

function show({ text, link }: PushMessage) {
  document.dispatchEvent(new Event('urbanairship.push'));
  const message = document.createElement('button');
  message.className = 'native-push-message';
  message.textContent = text;
  message.onclick = () => {
    message.remove();
    if (!link) return;
    const event = new Event('urbanairship.deep_link');
    document.dispatchEvent(Object.assign(event, { deepLink: link }));
  };
  document.body.append(message);
  setTimeout(() => message.remove(), DURATION);
}
