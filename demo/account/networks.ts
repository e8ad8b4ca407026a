/*
 * Plays the sign-in pages of the social networks. A GET shows the people to choose from; the form
 * posts the choice to the same address, where it becomes an identity, or undefined after a
 * refusal, and goes to the `finish` of that network. Two networks send a message to the parent
 * window, the other two redirect to a page of the retailer with the answer in its query. Nothing
 * is stored between these steps: the identity travels inside the token.
 */
import { formatISO, subYears } from 'date-fns';
import { type Context, Hono } from 'hono';
import { html, raw } from 'hono/html';
import { createIdentityToken, type Identity } from './identities.ts';

interface Person extends Identity {
  hint: string;
  /** At every visit, whoever has signed in before. */
  isNew?: boolean;
}

/** Who the networks know, and what the shop makes of them. */
const people: Person[] = [
  {
    email: 'giulia@example.com',
    firstName: 'Giulia',
    lastName: 'Ferretti',
    birthDate: '1988-05-09',
    hint: 'ha già un account Zelvaro',
  },
  {
    email: 'elena@example.com',
    firstName: 'Elena',
    lastName: 'Greco',
    birthDate: '1992-07-14',
    hint: 'è nuova da Zelvaro',
    isNew: true,
  },
  {
    email: 'dario@example.com',
    firstName: 'Dario',
    lastName: 'Longo',
    hint: 'è nuovo e non dice la data di nascita',
    isNew: true,
  },
  {
    email: 'pietro@example.com',
    firstName: 'Pietro',
    lastName: 'Sala',
    birthDate: formatISO(subYears(new Date(), 12), { representation: 'date' }),
    hint: 'ha 12 anni',
  },
];

interface Network {
  name: string;
  color: string;
  /** Goes back to the app: without an identity the shopper has refused. */
  finish(context: Context, identity?: Identity): Response | Promise<Response>;
}

/** By the address of the page on which a shopper signs in. */
const pages: Record<string, Network> = {
  '/services/facebook/signin': { name: 'Facebook', color: '#0866ff', finish: tellApp },
  '/services/google/signin': { name: 'Google', color: '#1a73e8', finish: tellApp },
  '/services/apple/auth/authorize': {
    name: 'Apple',
    color: '#000000',
    // `success` is text because `goTo` drops what is falsy, and a refusal must still say "false".
    // With `?state=7` a refusal leads to `?success=false&state=7`, without a code or names.
    finish: (context, identity) =>
      goTo(context, '/online/social/applesignin-android', {
        success: String(identity !== undefined),
        state: context.req.query('state'),
        code: identity && createIdentityToken(identity),
        first_name: identity?.firstName,
        last_name: identity?.lastName,
      }),
  },
  '/services/wallet/signin': {
    name: 'PayPal',
    color: '#003087',
    // A refusal has no code, and names the `redirect_uri` of the request as `error_uri` instead;
    // after consent it is the other way round.
    finish: (context, identity) =>
      goTo(context, '/online/social/paypalsignin', {
        state: context.req.query('state'),
        error_uri: identity ? undefined : context.req.query('redirect_uri'),
        code: identity && createIdentityToken(identity),
        profile: identity && `${identity.firstName} ${identity.lastName}`,
      }),
  },
};

/** The library that has opened the page waits for its word. */
function tellApp(context: Context, identity?: Identity) {
  // Stays undefined after a refusal, which the script below sends as null.
  const account = identity && { userId: identity.email, token: createIdentityToken(identity) };
  const script = `parent.postMessage(${JSON.stringify(account ?? null)}, '*')`;
  return context.html(html`<script>${raw(script)}</script>`);
}

/** A page of the retailer takes the answer. */
function goTo(context: Context, path: string, answer: Record<string, string | undefined>) {
  // Without this filter `URLSearchParams` would write a missing value as the word "undefined".
  const given = Object.entries(answer).filter((entry): entry is [string, string] => !!entry[1]);
  // With 303 the browser follows the posted form by a GET, the only method these pages answer.
  return context.redirect(`${path}?${new URLSearchParams(given)}`, 303);
}

/**
 * `content` must come from `html`: a plain string would be escaped and shown as text. The button
 * with a value, the one that agrees, is the filled one.
 */
const page = (title: string, content: unknown) => html`
  <!doctype html>
  <html lang="it">
    <meta name="viewport" content="width=device-width">
    <title>${title}</title>
    <style>
      body { max-width: 420px; margin: auto; padding: 24px; font: 16px/1.4 system-ui, sans-serif; color: #1c1e21 }
      h1 { color: var(--color) }
      label { display: flex; gap: 12px; padding: 12px 0; border-bottom: 1px solid #dadde1 }
      small { display: block; color: #606770 }
      button { width: 100%; min-height: 48px; margin-top: 16px; border: 1px solid var(--color); border-radius: 24px; background: none; color: var(--color); font: inherit }
      button[value] { background: var(--color); color: #fff }
    </style>
    ${content}
  </html>`;

/**
 * The form has no `action`, so it posts to the full address of the page and keeps `state` and
 * `redirect_uri` in the query. New people get the time behind a plus, such as elena+1700000000000,
 * and so a fresh account at each visit. The button that refuses has no name: `answer` is then
 * missing.
 */
const consent = ({ name, color }: Network) =>
  page(
    name,
    html`
      <body style="--color: ${color}">
        <h1>${name}</h1>
        <p>Con quale account vuoi accedere a Zelvaro?</p>
        <form method="post">
          ${people.map(({ firstName, lastName, hint, isNew, ...person }, index) => {
            const email = isNew ? person.email.replace('@', `+${Date.now()}@`) : person.email;
            return html`
              <label>
                <input type="radio" name="email" value="${email}" ${index === 0 ? 'checked' : ''}>
                <span>${firstName} ${lastName} <small>${email}, ${hint}</small></span>
              </label>`;
          })}
          <p>Zelvaro riceverà il tuo nome e il tuo indirizzo e-mail.</p>
          <button name="answer" value="yes">Acconsento</button>
          <button>Rifiuto</button>
        </form>
      </body>`,
  );

export const networks = new Hono()
  .get('/online/social/applesignin-android', context =>
    context.html(
      page(
        'Zelvaro',
        // Not before the page stands: who shows it in a frame hears no earlier where it leads.
        html`
          <body>Torna all'app per continuare.</body>
          <script>
            onload = () => setTimeout(() => location.replace('zelvaro://' + location.search));
          </script>`,
      ),
    ),
  )
  .get('/online/social/paypalsignin', context =>
    context.html(page('Zelvaro', html`<body>Torna all'app per continuare.</body>`)),
  );

// Runs while the module loads, and has to: `route` in `index.ts` takes over the routes that exist
// when it is called.
for (const [path, network] of Object.entries(pages)) {
  networks
    .get(path, context => context.html(consent(network)))
    .post(path, async context => {
      const { email = '', answer } = await context.req.parseBody<Record<string, string>>();
      // Compares without the plus part, so elena+1700000000000 is found as elena. The identity
      // below keeps the full address, while an unknown one counts as a refusal.
      const person = people.find(known => known.email === email.replace(/\+.*@/, '@'));
      return network.finish(context, answer && person ? { ...person, email } : undefined);
    });
}
