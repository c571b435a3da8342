import { THEME } from '@/core/ui/theme';
import type { AlertButton } from './alert';

export type { AlertButton };

const { colors, spacing, borderRadius, typography } = THEME;

const STYLES = `
.app-alert {
  box-sizing: border-box;
  width: min(340px, calc(100vw - ${2 * spacing.lg}px));
  max-height: calc(100vh - ${2 * spacing.lg}px);
  margin: auto;
  padding: ${spacing.lg}px;
  overflow-y: auto;
  border: 0;
  border-radius: ${borderRadius.lg}px;
  background: ${colors.surface};
  color: ${colors.text};
  box-shadow: 0 16px 48px rgba(15, 23, 42, 0.28);
  font-family: -apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, Helvetica, Arial, sans-serif;
  animation: app-alert-in 140ms ease-out;
}
.app-alert::backdrop { background: rgba(15, 23, 42, 0.5); }
.app-alert h2 { margin: 0; font-size: ${typography.h2.fontSize}px; font-weight: 600; line-height: 1.35; }
.app-alert p {
  margin: ${spacing.sm}px 0 0;
  color: ${typography.body.color};
  font-size: ${typography.body.fontSize}px;
  line-height: ${typography.body.lineHeight}px;
  white-space: pre-line;
  overflow-wrap: anywhere;
}
.app-alert div { display: flex; gap: ${spacing.sm}px; margin-top: ${spacing.lg}px; }
.app-alert div[data-stacked] { flex-direction: column; }
.app-alert button {
  flex: 1 1 0;
  min-height: 48px;
  padding: ${spacing.sm}px ${spacing.md}px;
  border: 1px solid transparent;
  border-radius: ${borderRadius.md}px;
  background: ${colors.accentHover};
  color: ${colors.textInverse};
  font-family: inherit;
  font-size: ${typography.button.fontSize}px;
  font-weight: 600;
  cursor: pointer;
}
.app-alert div[data-stacked] button { flex: none; }
.app-alert button[data-style="cancel"] {
  border-color: ${colors.borderDark};
  background: ${colors.surface};
  color: ${colors.text};
}
.app-alert button[data-style="destructive"] { background: ${colors.danger}; }
.app-alert button:focus-visible { outline: 3px solid ${colors.info}; outline-offset: 2px; }
@keyframes app-alert-in { from { opacity: 0; transform: scale(0.96); } }
@media (prefers-reduced-motion: reduce) { .app-alert { animation: none; } }
`;

function addStyles() {
  if (document.getElementById('app-alert-styles')) return;
  const styles = document.createElement('style');
  styles.id = 'app-alert-styles';
  styles.textContent = STYLES;
  document.head.append(styles);
}

function textElement(tag: 'h2' | 'p', text: string): HTMLElement {
  const element = document.createElement(tag);
  element.id = `app-alert-${crypto.getRandomValues(new Uint32Array(1)).join()}`;
  element.textContent = text;
  return element;
}

// A modal <dialog> lies on top of everything, the app's own sheets included, and keeps the focus inside.
export function showAlert(title: string, message?: string, buttons?: AlertButton[]): void {
  addStyles();
  const choices: AlertButton[] = buttons?.length ? buttons : [{ text: 'OK' }];
  const dialog = document.createElement('dialog');
  dialog.className = 'app-alert';
  dialog.setAttribute('role', 'alertdialog');

  const heading = textElement('h2', title);
  dialog.setAttribute('aria-labelledby', heading.id);
  dialog.append(heading);
  if (message) {
    const text = textElement('p', message);
    dialog.setAttribute('aria-describedby', text.id);
    dialog.append(text);
  }

  const choose = (choice: AlertButton) => {
    if (!dialog.isConnected) return;
    dialog.close();
    dialog.remove();
    choice.onPress?.();
  };

  const row = document.createElement('div');
  if (choices.length > 2) row.dataset.stacked = '';
  const elements = choices.map((choice) => {
    const button = document.createElement('button');
    button.type = 'button';
    button.textContent = choice.text;
    button.dataset.style = choice.style ?? 'default';
    button.addEventListener('click', () => choose(choice));
    return button;
  });
  row.append(...elements);
  dialog.append(row);

  // Escape answers as the cancel button does. A sheet below closes on the key's release, so neither event may reach it.
  const escape = choices.find((choice) => choice.style === 'cancel') ?? (choices.length === 1 && choices[0]);
  dialog.addEventListener('cancel', (event) => event.preventDefault());
  dialog.addEventListener('keydown', (event) => {
    event.stopPropagation();
    if (event.key === 'Escape') event.preventDefault();
  });
  dialog.addEventListener('keyup', (event) => {
    event.stopPropagation();
    if (event.key === 'Escape' && escape) choose(escape);
  });

  document.body.append(dialog);
  dialog.showModal();
  const safe = choices.some((choice) => choice.style === 'destructive')
    ? choices.findIndex((choice) => choice.style === 'cancel')
    : choices.length - 1;
  elements[Math.max(0, safe)]?.focus();
}
