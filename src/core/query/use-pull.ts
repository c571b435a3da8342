import { useSingleTask } from '@/core/write/use-single-task';

/** Pull-to-refresh, whose spinner turns for pulls only: `<OpsScreen {...usePull(rooms.refetch, blocks.refetch)}>`. */
export function usePull(...refreshes: (() => Promise<unknown>)[]) {
  const { run, isRunning } = useSingleTask();
  return {
    refreshing: isRunning,
    onRefresh: () =>
      run(async () => {
        await Promise.all(refreshes.map((refresh) => refresh()));
      }),
  };
}
