import { Component, type ReactNode } from "react";

/** What cannot draw itself must not take its neighbours with it. */
export class ErrorBoundary extends Component<{ onError(error: unknown): void; children: ReactNode }> {
  static getDerivedStateFromError = () => ({ failed: true });
  override state = { failed: false };

  override componentDidCatch(error: unknown) {
    const { onError } = this.props; // the browser's own `reportError` wants no `this`
    onError(error);
  }

  override render() {
    return this.state.failed ? null : this.props.children;
  }
}
