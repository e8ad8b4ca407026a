// @ts-nocheck Backbone's own types describe what these do for collections and models.

// What Backbone takes from `underscore`, written for today's browsers: the library's own functions
// would be 4 kB more before the first screen. Who misses a method of a collection ("is not a
// function") adds it here.

export const { isArray } = Array;
export const isFunction = value => typeof value === 'function';
export const isObject = value => isFunction(value) || (typeof value === 'object' && value !== null);
export const isRegExp = value => value instanceof RegExp;
export const isString = value => typeof value === 'string';

// Records.

export const extend = Object.assign;
/**
 * Null and undefined count as a record without keys, which `isEmpty` relies on; `Object.keys`
 * alone would throw.
 */
export const keys = record => Object.keys(record ?? {});
export const values = record => Object.values(record ?? {});
export const has = (record, key) => record != null && Object.hasOwn(record, key);
/**
 * The copy is one level deep: nested lists and records are shared with the source, and an instance
 * of a class comes back as a plain record.
 */
export const clone = value =>
  isArray(value) ? [...value] : isObject(value) ? { ...value } : value;
export const create = (prototype, members) => Object.assign(Object.create(prototype), members);

/**
 * Fills `record` itself. The first source that has a value wins, and null counts as a value:
 * `defaults({ a: null }, { a: 1, b: 2 }, { b: 3 })` gives `{ a: null, b: 2 }`.
 */
export const defaults = (record, ...others) => {
  for (const [key, value] of others.flatMap(other => Object.entries(other ?? {}))) {
    if (record[key] === undefined) record[key] = value;
  }
  return record;
};

/**
 * `in` also finds inherited members, and `Object(record)` turns null into an empty record, so
 * nothing is picked from it. Names may come singly or as lists.
 */
export const pick = (record, ...names) =>
  Object.fromEntries(
    names.flat().flatMap(name => (name in Object(record) ? [[name, record[name]]] : [])),
  );

export const omit = (record, ...names) =>
  Object.fromEntries(Object.entries(record).filter(([name]) => !names.flat().includes(name)));

/**
 * Lets a member be either a value or a method that computes it; the method runs with the record as
 * `this`.
 */
export const result = (record, name) => {
  const value = record?.[name];
  return isFunction(value) ? value.call(record) : value;
};

/** Lists and plain records are compared by what they hold, dates by their time, models not at all. */
export const isEqual = (one, other) => {
  // Unlike `===`, this takes NaN as equal to NaN, so setting it again is no change.
  if (Object.is(one, other)) return true;
  if (!isObject(one) || !isObject(other) || one.constructor !== other.constructor) return false;
  if (one instanceof Date) return one.getTime() === other.getTime();
  // The undefined constructor stands for records without a prototype. Instances of other classes
  // are equal only when they are the same object.
  if (![Array, Object, undefined].includes(one.constructor)) return false;
  const names = keys(one);
  return (
    names.length === keys(other).length &&
    names.every(name => has(other, name) && isEqual(one[name], other[name]))
  );
};

/**
 * An empty `expected` fits every record. A key expected to be undefined must still exist in the
 * record, inherited or not.
 */
export const matches = expected => record =>
  Object.entries(expected).every(([name, value]) => name in record && record[name] === value);

export const iteratee = test => (isFunction(test) ? test : matches(test));

// Lists.

export const each = (list, act, owner) => {
  // Callbacks get the value first and the index or key second, for lists and records alike.
  if (isArray(list)) list.forEach(act, owner);
  else for (const [key, value] of Object.entries(list ?? {})) act.call(owner, value, key, list);
  return list;
};
export { each as forEach };

export const map = (list, read, owner) => list.map(read, owner);
/**
 * The rest parameter keeps a missing start value missing: the native method then starts with the
 * first item, while an explicit undefined would be taken as the start.
 */
export const reduce = (list, ...rest) => list.reduce(...rest);
export const filter = (list, test, owner) => list.filter(test, owner);
export const reject = (list, test, owner) => list.filter((...item) => !test.apply(owner, item));
export const find = (list, test, owner) => list.find(test, owner);
export const findIndex = (list, test, owner) => list.findIndex(test, owner);
export const some = (list, test, owner) => list.some(test, owner);
export const every = (list, test, owner) => list.every(test, owner);
export const includes = (list, value) => list.includes(value);
export const indexOf = (list, value) => list.indexOf(value);
/**
 * Without a count the answer is an item, undefined for an empty list; with a count it is a list,
 * even for 1.
 */
export const first = (list, count) => (count === undefined ? list[0] : list.slice(0, count));
export const last = (list, count) => (count === undefined ? list.at(-1) : list.slice(-count));
export const rest = (list, start = 1) => list.slice(start);
export const without = (list, ...values) => list.filter(value => !values.includes(value));
export const toArray = list => [...list];
export const size = list => list.length;
export const isEmpty = value => (value?.length ?? keys(value).length) === 0;

/** What has no rank comes last. */
export const sortBy = (list, read, owner) => {
  // Ranks are read once per item before sorting, so `read` doesn't run again at each comparison.
  const ranks = new Map(list.map((item, index) => [item, read.call(owner, item, index, list)]));
  return list.toSorted((one, other) => {
    const [a, b] = [ranks.get(one), ranks.get(other)];
    // Equal ranks keep their order, as the sort is stable.
    if (a === b) return 0;
    // With b undefined, `a > b` is false and a goes first; with a undefined the first test puts it
    // behind. Ranks 7, undefined, 2 end as 2, 7, undefined.
    return a === undefined || a > b ? 1 : -1;
  });
};

export const max = (list, read, owner) => sortBy(list, read, owner).at(-1);
export const min = (list, read, owner) => sortBy(list, read, owner)[0];

// Calls.

let ids = 0;
/**
 * One counter serves all prefixes: after "c1" the next id with the prefix "view" is "view2".
 */
export const uniqueId = (prefix = '') => `${prefix}${++ids}`;

export const defer = (act, ...values) => setTimeout(act, 1, ...values);

/**
 * The flag is set before the call, so a nested call doesn't run `act` again but gets undefined. A
 * call that throws also counts as the one.
 */
export const once = act => {
  let answer;
  let isDone = false;
  return function (...values) {
    if (!isDone) {
      isDone = true;
      answer = act.apply(this, values);
    }
    return answer;
  };
};
