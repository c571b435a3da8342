import type { Page } from 'playwright-core';

/**
 * The last button of that name: that of the open panel, below the one that opened it. Tapped, as on a phone: a mouse takes
 * the focus from a text field before it is released, and by then a form's main button may have moved to the foot.
 */
export const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).last().tap();

export const see = (page: Page, text: string | RegExp) =>
  page.getByText(text).filter({ visible: true }).first().waitFor();

export const answer = (page: Page, title: string | RegExp, choice = 'OK') =>
  page.getByRole('alertdialog', { name: title }).getByRole('button', { name: choice }).click();
