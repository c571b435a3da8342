import type { Page } from 'playwright-core';

/** The last button of that name: that of the open panel, below the one that opened it. */
export const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).last().click();

export const see = (page: Page, text: string | RegExp) =>
  page.getByText(text).filter({ visible: true }).first().waitFor();

export const answer = (page: Page, title: string | RegExp, choice = 'OK') =>
  page.getByRole('alertdialog', { name: title }).getByRole('button', { name: choice }).click();
