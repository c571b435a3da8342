import { THEME } from '@/core/ui/theme';

const RING = THEME.colors.info;

// The browser's own ring is a thin black line, lost on a dark button. Where the ring would be cut off at the edge of
// a card or an input, it lies inside. The knob of a switch would get a graphics layer of its own, which makes a long list
// with hundreds of them slow to scroll.
const STYLES = `
:focus-visible { outline: 3px solid ${RING}; outline-offset: 2px; }
[role="radio"]:focus-visible { outline-offset: -3px; }
input:focus-visible, textarea:focus-visible { outline-width: 2px; outline-offset: -1px; }
div:has(+ input[role="switch"]) { transform: none !important; }
`;

const STEPS: Partial<Record<string, number>> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

/** Space chooses what has the focus, and the arrows the next one of its group. */
function choose(event: KeyboardEvent) {
  const { target, key } = event;
  if (!(target instanceof HTMLElement) || event.altKey || event.ctrlKey || event.metaKey) return;
  const role = target.getAttribute('role');
  if (role !== 'radio' && role !== 'tab') return;

  const step = STEPS[key];
  if (key !== ' ' && !step) return;
  event.preventDefault();
  if (!step) {
    if (!event.repeat) target.click();
    return;
  }
  const group = target.closest(role === 'tab' ? '[role="tablist"]' : '[role="radiogroup"]');
  if (!group) return;
  const choices = [...group.querySelectorAll<HTMLElement>(`[role="${role}"]:not([aria-disabled="true"])`)];
  const next = choices[(choices.indexOf(target) + step + choices.length) % choices.length];
  next?.focus();
  next?.click();
}

/** What people who use a keyboard expect of every page. */
export function addBrowserHabits(): void {
  if (document.getElementById('browser-habits')) return;
  const styles = document.createElement('style');
  styles.id = 'browser-habits';
  styles.textContent = STYLES;
  document.head.append(styles);
  document.addEventListener('keydown', choose);
}
