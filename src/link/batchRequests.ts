/** Collects all ids that are requested in the same moment, and requests them together. */
export function batchRequests<Id, Answer>(ask: (ids: Id[]) => Promise<ReadonlyMap<Id, Answer>>) {
  let ids: Id[] = [];
  let answers: Promise<ReadonlyMap<Id, Answer>> | undefined;
  return async (id: Id): Promise<Answer | undefined> => {
    ids.push(id);
    answers ??= Promise.resolve().then(() => {
      const wanted = ids;
      ids = [];
      answers = undefined;
      return ask(wanted);
    });
    return (await answers).get(id);
  };
}
