/** A promise that never rejects, so it need not be awaited. Other promises must be awaited, or their errors handled. */
export interface SafePromise<T = void> {
  then<Next = T>(next?: ((value: T) => Next | PromiseLike<Next>) | null): Promise<Next>;
}
