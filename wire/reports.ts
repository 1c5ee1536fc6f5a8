/** Where the service is, kept at a place that stands when the service does not. */
export interface DomainRecord {
  success: boolean;
  __domain: string;
  /** Above 0: the API and the log answer on ports of their own. */
  __port: number;
  /** Proves that the service wrote it. */
  __key: string;
}

declare module "./replies" {
  interface Replies {
    /** "1": no further step needs reporting. */
    "cloud/statistics": string;
    "cloud/uversion": Nothing;
  }
}
