/** Web views of iPhones may never open it at the first start. In milliseconds. */
const OPENING_LIMIT = 2000;

/** The start waits for several tables, but not as long for each. */
const NEXT_OPENING_LIMIT = 500;

let limit = OPENING_LIMIT;

/** A table of the browser's own database, which keeps texts, bytes and cipher keys alike. */
export function createTable<Value>(name: string) {
  /** Connects anew each time: an iPhone may cut the connections of an app that sleeps. */
  async function openTable(mode: IDBTransactionMode) {
    const database = await openDatabase(name);
    const table = database.transaction(name, mode).objectStore(name);
    database.close(); // Once the transaction has ended.
    return table;
  }

  return {
    /** Answers nothing when there is no such entry. */
    async read(key: string): Promise<Value | undefined> {
      return answer((await openTable('readonly')).get(key));
    },
    async write(key: string, value: Value) {
      await answer((await openTable('readwrite')).put(value, key));
    },
  };
}

async function openDatabase(name: string) {
  const opening = indexedDB.open(name);
  opening.onupgradeneeded = () => opening.result.createObjectStore(name);
  try {
    const database = await Promise.race([answer(opening), refuseAfter(limit)]);
    limit = OPENING_LIMIT;
    return database;
  } catch (error) {
    limit = NEXT_OPENING_LIMIT;
    throw error;
  }
}

function refuseAfter(delay: number) {
  return new Promise<never>((_resolve, reject) => {
    setTimeout(() => reject(new Error('The database does not answer')), delay);
  });
}

function answer<Result>(request: IDBRequest<Result>) {
  return new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}
