import Backbone from 'backbone';
import jQuery from 'jquery';
import { viewElements } from './viewElements';

// Bundled as a module, Backbone doesn't find the library for its requests by itself.
Backbone.$ = jQuery;
Object.assign(Backbone.View.prototype, viewElements);

/** Of jQuery there is only what sends requests. */
export const $: Pick<
  JQueryStatic,
  'ajax' | 'ajaxPrefilter' | 'ajaxSetup' | 'ajaxTransport' | 'param'
> = jQuery;

export { Backbone };
export const { Collection, Events, Model, Router, View } = Backbone;
export type Collection<TModel extends Backbone.Model = Backbone.Model> =
  Backbone.Collection<TModel>;
export type Events = Backbone.Events;
export type Model = Backbone.Model;
export type Router = Backbone.Router;
export type View = Backbone.View;

class EventSource {}
Object.assign(EventSource.prototype, Events);

/** The base of a service that triggers events. */
export const WithEvents = EventSource as new () => Omit<Events, 'bind' | 'unbind'>;
