/** A promise that never fails, so nobody has to wait for it. Any other is awaited, or says what becomes of a failure. */
export interface SafePromise<T = void> {
  then<Next = T>(next?: ((value: T) => Next | PromiseLike<Next>) | null): Promise<Next>;
}
