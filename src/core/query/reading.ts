/** What was read from the server, as `useQuery` and its relatives give it, or several of them `together`. */
export interface Reading<Data> {
  /** Undefined until it has been read once; stays while it is read again. */
  data: Data | undefined;
  /** The last attempt to read it failed, whatever `data` still holds. */
  isError: boolean;
  error: unknown;
  isFetching: boolean;
  /** `data` is from before a change that the user has just made, and is being read again. */
  isOvertaken?: boolean;
  dataUpdatedAt: number;
  refetch: (options?: {
    cancelRefetch?: boolean;
  }) => Promise<Pick<Reading<Data>, 'data' | 'isError' | 'error' | 'dataUpdatedAt'>>;
}

type All<Datas extends unknown[]> = { [Position in keyof Datas]: Reading<Datas[Position]> };

/** For a screen that needs several: loaded once all are, failed when one has. */
export function together<Datas extends unknown[]>(...readings: All<Datas>): Reading<Datas> {
  const failed = readings.find((reading) => reading.isError);
  const state = (parts: Pick<Reading<unknown>, 'data' | 'dataUpdatedAt'>[]) => ({
    data: parts.every(({ data }) => data !== undefined)
      ? (parts.map(({ data }) => data) as Datas)
      : undefined,
    dataUpdatedAt: Math.min(...parts.map(({ dataUpdatedAt }) => dataUpdatedAt)),
  });
  return {
    ...state(readings),
    isError: !!failed,
    error: failed?.error,
    isFetching: readings.some((reading) => reading.isFetching),
    isOvertaken: readings.some((reading) => reading.isOvertaken),
    async refetch(options) {
      const results = await Promise.all(readings.map((reading) => reading.refetch(options)));
      const failure = results.find((result) => result.isError);
      return { ...state(results), isError: !!failure, error: failure?.error };
    },
  };
}
