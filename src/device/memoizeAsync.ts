/** Gives all who ask the same answer. A failure is forgotten, so the next one asks again. */
export function memoizeAsync<Value>(ask: () => Promise<Value>): () => Promise<Value> {
  let answer: Promise<Value> | undefined;
  return () => {
    answer ??= ask().catch((error) => {
      answer = undefined;
      throw error;
    });
    return answer;
  };
}
