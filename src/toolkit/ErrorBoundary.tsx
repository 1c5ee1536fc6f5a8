import { Component, type ReactNode } from "react";

/** Draws nothing in place of children that throw, so that their neighbours stay. */
export class ErrorBoundary extends Component<{ onError(error: unknown): void; children: ReactNode }> {
  static getDerivedStateFromError = () => ({ failed: true });
  override state = { failed: false };

  override componentDidCatch(error: unknown) {
    const { onError } = this.props; // the browser's own `reportError` must be called without `this`
    onError(error);
  }

  override render() {
    return this.state.failed ? null : this.props.children;
  }
}
