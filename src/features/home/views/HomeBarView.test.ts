/*
 * Drives the bar through `pubsub` and its buttons, as the rest of the app would, and reads the
 * outcome from the page. The first test follows a shopper from login to logout, the second what a
 * choice of panel sends out.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AppModel, AppView, type Context, context, pubsub } from '#framework';
import { screens } from '#shell';
import type { User } from '../../account/models/User';
import { HomeBarView } from './HomeBarView';

/**
 * Takes the place of the real picture and shows the user's id as its title, so that a test can
 * tell whose picture it is.
 */
class Picture extends AppView {
  setModel(user?: User) {
    this.el.title = user?.get('uid') ?? '';
  }
}

// The bars are not destroyed, so their listeners have to go before the next test.
afterEach(() => pubsub.off());

test('the bar greets the shopper who is signed in, and nobody else', async () => {
  Object.assign(context, { auth: { isLoggedIn: () => false } } as object as Context);
  // Has to be in place before the login, since the bar asks for it as soon as there is a user.
  screens.createUserPicture = async () => new Picture();
  const bar = new HomeBarView({});
  document.body.replaceChildren(bar.render().el);
  const shopper = () => bar.el.querySelector<HTMLElement>('.avatar-wrapper')!;
  await vi.waitFor(() => expect(shopper().hidden).toBe(true));

  const user = new AppModel({ uid: 'eva@example.com', firstName: 'Eva' }) as object as User;
  // The user comes before the event: the bar reads the context when it hears of the login.
  context.user = user;
  pubsub.trigger('login', 'eva@example.com');
  await vi.waitFor(() => {
    expect(shopper().textContent?.trim()).toBe('Eva');
    expect(shopper().querySelector('[title="eva@example.com"]')).not.toBeNull();
  });

  // No event is sent here. The bar listens to the name on the model itself.
  user.set({ firstName: 'Eva Maria' });
  await vi.waitFor(() => expect(shopper().textContent?.trim()).toBe('Eva Maria'));

  context.user = undefined;
  pubsub.trigger('logout', user);
  await vi.waitFor(() =>
    expect([shopper().hidden, bar.el.matches('.logged')]).toEqual([true, false]),
  );
});

test('the choice of a panel is told once, its tap each time', async () => {
  const bar = new HomeBarView({});
  document.body.replaceChildren(bar.render().el);
  const heard: unknown[] = [];
  pubsub.on('welcome-view:change', panel => heard.push(panel));
  pubsub.on('analytics', (_payload, name) => heard.push(name));
  const button = (code: string) => bar.el.querySelector<HTMLElement>(`.js-${code}-button`)!;
  await vi.waitFor(() => button('offers').click());
  button('offers').click();
  // The first tap gives the change and its report. The second, on the panel already chosen, gives
  // the report alone.
  expect(heard).toEqual(['offers', 'tab-volantino', 'tab-volantino']);
  await vi.waitFor(() =>
    expect(['myzelvaro', 'offers'].map(code => button(code).ariaLabel)).toEqual([
      'My Zelvaro tab non selezionato',
      'Volantino tab selezionato',
    ]),
  );
});
