export const Crown = () => (
  <svg viewBox="0 0 12 9" width="10" fill="currentColor" aria-hidden>
    <path d="M1.2 8.3.1 2.2q-.1-.7.6-.4l2.8 1.5L5.5.4q.5-.6 1 0l2 2.9 2.8-1.5q.7-.3.6.4l-1.1 6.1q-.1.5-.6.5H1.8q-.5 0-.6-.5z" />
  </svg>
);
