// @ts-nocheck The modules have no types of their own.
import { jQuery } from 'jquery/src/core.js';
import 'jquery/src/ajax/xhr.js';

/** The part of jQuery that serves Backbone's requests. */
export default jQuery;
