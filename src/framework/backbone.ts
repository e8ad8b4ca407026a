import Backbone from 'backbone';
import $ from 'jquery';

// Bundled as a module, Backbone doesn't find the DOM library by itself.
Backbone.$ = $;

// Saves the half of that library that only this one call would need.
Object.assign(Backbone.View.prototype, {
  _removeElement(this: Backbone.View) {
    this.el.remove();
  },
});

export { $, Backbone };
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
