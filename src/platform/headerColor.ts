/** The colour of the app's card in Android's list of open apps. Browsers have no such service. */
export interface HeaderColor {
  tint(color: string, onSuccess?: () => void, onError?: (error: unknown) => void): void;
}
