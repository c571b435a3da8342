import { useState, type ComponentProps, type ReactNode } from 'react';
import { SubmitButton } from '@/core/form/submit-button';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { Sheet } from '@/core/ui/screen/sheet';

interface RoomSheetProps {
  title: string;
  subtitle?: string;
  onClose: () => void;
  /** What the form builds on, read again before anything can be sent. */
  query: Reading<unknown>;
  submit: ComponentProps<typeof SubmitButton>;
  children: ReactNode;
}

/** The frame of the forms of the rooms setup. */
export function RoomSheet({ query, submit, children, ...sheet }: RoomSheetProps) {
  const [openedAt] = useState(() => Date.now());
  const isFresh = query.dataUpdatedAt >= openedAt;
  return (
    <Sheet visible hasCross {...sheet} footer={isFresh && <SubmitButton {...submit} />}>
      <Loaded query={query} failed="Could not load rooms" afresh>
        {() => children}
      </Loaded>
    </Sheet>
  );
}
