// @ts-nocheck The modules have no types of their own.
import { jQuery } from 'jquery/src/core.js';
import 'jquery/src/ajax/xhr.js';
import 'jquery/src/attributes/attr.js';
import 'jquery/src/event.js';

// The page has no events that tell of requests.
jQuery.ajaxSetup({ global: false });

/** The part of jQuery that serves Backbone: requests and events. */
export default jQuery;
