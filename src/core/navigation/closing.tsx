import { createContext, use, useEffect, useState, type PropsWithChildren } from 'react';
import { ask, type Question } from '@/core/device/ask';
import { mayLeave } from './use-stay-while';

type Questions = Set<Question>;

const Closing = createContext<Questions | null>(null);

/**
 * For a sheet, panel or tab that closes without leaving its screen: `const closing = useClosing()`, `<Closable
 * {...closing}>` around it, and `closing.close(() => setOpen(false))`, which asks where something typed in it would be lost.
 */
export function useClosing() {
  const [questions] = useState<Questions>(() => new Set());
  return { questions, close: closerOf(questions) };
}

const closerOf = (questions: Questions | null) => (go: () => void) => {
  if (!mayLeave()) return;
  const [question] = questions ?? [];
  if (!question) return go();
  void ask(question).then((isSure) => isSure && go());
};

export function Closable({ questions, children }: PropsWithChildren<{ questions: Questions }>) {
  return <Closing value={questions}>{children}</Closing>;
}

/** The `close` of whatever closes around the calling component. */
export const useClose = () => closerOf(use(Closing));

/** Whatever closes around the calling component asks this first. */
export function useAskBeforeClosing(question: Question | null): void {
  const questions = use(Closing);
  useEffect(() => {
    if (!question || !questions) return;
    questions.add(question);
    return () => void questions.delete(question);
  }, [question, questions]);
}
