/** Shows the inside of a store in a screen of its own. */
export interface IndoorMap {
  init(): Promise<void>;
  login(account: string, username: string, password: string): Promise<void>;
  logout(): Promise<void>;
  show(): void;
}
