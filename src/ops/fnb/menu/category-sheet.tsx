import { useRef } from 'react';
import type { TextInput } from 'react-native';
import { addedSince } from '@/core/domain/added-since';
import { refused, type BuildResult } from '@/core/domain/build-result';
import { FormSheet } from '@/core/form/form-sheet';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import type { Form } from '@/core/form/use-write-form';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import type { Reading } from '@/core/query/reading';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { MenuCategory, OutletMenu } from '../../core/records/menu';
import { useRefreshFnb } from '../use-refresh-fnb';
import { categoryIssue } from './outlet-rules';

const FAILED = 'Not saved';

function bodyOf({ name }: { name: string }): BuildResult<{ name: string }> {
  const issue = categoryIssue(name);
  return issue ? refused(issue, 'name') : { ok: true, value: { name: name.trim() } };
}

interface CategoryProps {
  query: Reading<OutletMenu>;
  onClose: () => void;
}

export function NewCategory({ query, menu, onClose }: CategoryProps & { menu: OutletMenu }) {
  const { propertyId } = useOpenProperty();
  const form = useNewRecordForm(
    query,
    { name: '' },
    {
      target: ['menu category', menu.outlet.id],
      failed: FAILED,
      refresh: useRefreshFnb(),
      isDone: (now, before, { name }) =>
        addedSince(before.categories, now.categories).some((category) => category.name === name.trim()),
      onDone: onClose,
    },
  );
  const { outlet, categories } = menu;

  function save() {
    const body = bodyOf(form.entries);
    if (!body.ok) return form.refuse(body.error, body.field);
    form.send(() => opsService.createCategory(propertyId, outlet.id, body.value.name, categories.length));
  }
  return <CategorySheet title="New category" form={form} onClose={onClose} onSave={save} />;
}

export function EditedCategory({
  query,
  menu,
  category,
  onClose,
}: CategoryProps & { menu: OutletMenu; category: MenuCategory }) {
  const { propertyId } = useOpenProperty();
  const refresh = useRefreshFnb();
  const nameIn = ({ categories }: OutletMenu) =>
    categories.find(({ id }) => id === category.id)?.name ?? category.name;
  const form = useRecordForm(query, menu, (latest) => ({ name: nameIn(latest) }), bodyOf, {
    sendsOnlyChanges: true,
    failed: FAILED,
    refresh,
    onDone: onClose,
  });

  const hiding = useRecordWrites(query, refresh)(category.id);
  useStayWhile(hiding.isSending);
  const hide = (isHidden: boolean) =>
    hiding.run(() => opsService.updateCategory(propertyId, category.id, { isActive: !isHidden }), {
      failed: FAILED,
      isDone: ({ categories }) =>
        categories.some(({ id, isActive }) => id === category.id && isActive === !isHidden),
      // A name that has been typed waits to be saved.
      onDone: () => form.edited.name === undefined && onClose(),
    });

  return (
    <CategorySheet
      title="Edit category"
      form={form}
      isHiding={hiding.isBusy}
      onClose={onClose}
      onSave={() => {
        // The name that is shown may be older than a colleague's.
        if (form.edited.name === undefined) onClose();
        else form.send((body) => opsService.updateCategory(propertyId, category.id, body));
      }}
    >
      <Toggle
        label="Hidden"
        spokenLabel="Hide category"
        hint="Hidden categories are not sold on the POS or shown to guests."
        value={!category.isActive}
        onChange={hide}
        disabled={form.isLocked || hiding.isBusy}
      />
      <WriteNotice write={hiding} />
    </CategorySheet>
  );
}

interface CategorySheetProps {
  title: string;
  form: Form<{ name: string }, never>;
  isHiding?: boolean;
  onSave: () => void;
  onClose: () => void;
  children?: React.ReactNode;
}

function CategorySheet({ title, form, isHiding = false, onSave, onClose, children }: CategorySheetProps) {
  const input = useRef<TextInput>(null);
  const name = form.text('name');
  return (
    <FormSheet
      title={title}
      saveLabel="Save"
      form={form}
      isResting={isHiding}
      onShow={() => input.current?.focus()}
      onClose={onClose}
      onSave={onSave}
    >
      <TextField
        label="Name"
        placeholder="e.g. Starters"
        maxLength={100}
        autoCapitalize="sentences"
        {...name}
        ref={(field) => {
          name.ref(field);
          input.current = field;
        }}
        editable={name.editable && !isHiding}
      />
      {children}
    </FormSheet>
  );
}
