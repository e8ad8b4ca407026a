/**
 * What a folder keeps of each shopper, by user name. `create` makes what a shopper starts with.
 *
 * With something added behind a plus, a user name stands for a new shopper who starts like the known
 * one: a test that changes things signs in as "giulia+cart@example.com" and meets nobody else.
 */
export class ShopperMap<Value> extends Map<string, Value> {
  constructor(private readonly create: (username: string) => Value) {
    super();
  }

  get(username: string) {
    if (!this.has(username)) this.set(username, this.create(username.replace(/\+.*@/, '@')));
    return super.get(username)!;
  }
}
