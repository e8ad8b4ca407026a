declare module 'virtual:configuration' {
  type Env = import('../src/framework/env').Env;

  /** What stands in `config.json`, completed by the build. */
  export const configuration: Env;
  /** What each environment changes, by its name. */
  export const environments: Record<string, Partial<Env>>;
}
