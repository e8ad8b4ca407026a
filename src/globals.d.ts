/** What the page itself offers, to the app and to the device around it. */
interface Window {
  /** Takes an address from outside: parked until the app runs, then opened. */
  handleOpenURL(address: string): void;
  removeBootPlaceholder(): void;
  compareVersions(version: string, other: string): number;
  /** Says that the app can't start, with a button that tries again. */
  reportFailedStart(): void;
  /** The games of the loyalty club, once their code is there. */
  GamificationController?: typeof import('./features/engagement/controllers/gamification').GamificationController;
  /** True once the placeholder has gone. */
  AppBoot: boolean;

  /** Boot timings: the start in ms since the epoch, the others in ms from the start. */
  __start: number;
  __end: number;
  __deviceReady: number;
  /** What the app has told outside services in a browser: service, operation, values. */
  _sent?: [service: string, operation: string, ...values: unknown[]][];

  /** The console before anything could replace it. */
  __nativeLog: Pick<Console, 'log' | 'warn' | 'error'>;
}
