import { useRef } from 'react';
import type { TextInput } from 'react-native';
import { FormSheet } from '@/core/form/form-sheet';
import type { Form } from '@/core/form/use-form';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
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

interface CategoryProps {
  query: Reading<OutletMenu>;
  onClose: () => void;
}

export function NewCategory({ query, menu, onClose }: CategoryProps & { menu: OutletMenu }) {
  const { propertyId } = useOpenProperty();
  const form = useNewRecordForm(
    query,
    { name: '' },
    { failed: FAILED, refresh: useRefreshFnb(), onDone: onClose },
  );
  const { outlet, categories } = menu;
  return (
    <CategorySheet
      title="New category"
      form={form}
      onClose={onClose}
      onSave={(name) =>
        form.send(() => opsService.createCategory(propertyId, outlet.id, name, categories.length))
      }
    />
  );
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
  const form = useRecordForm(query, menu, (latest) => ({ name: nameIn(latest) }), {
    failed: FAILED,
    refresh,
    isDone: isSaved,
    onDone: onClose,
  });
  function isSaved(latest: OutletMenu): boolean {
    return nameIn(latest) === form.entries.name.trim();
  }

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
      onSave={(name) => form.send(() => opsService.updateCategory(propertyId, category.id, { name }))}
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
  onSave: (name: string) => void;
  onClose: () => void;
  children?: React.ReactNode;
}

function CategorySheet({ title, form, isHiding = false, onSave, onClose, children }: CategorySheetProps) {
  const input = useRef<TextInput>(null);
  const name = form.text('name');

  function save() {
    const issue = categoryIssue(form.entries.name);
    if (issue) form.refuse(issue);
    else onSave(form.entries.name.trim());
  }

  return (
    <FormSheet
      title={title}
      saveLabel="Save"
      form={form}
      isResting={isHiding}
      onShow={() => input.current?.focus()}
      onClose={onClose}
      onSave={save}
    >
      <TextField
        ref={input}
        label="Name"
        placeholder="e.g. Starters"
        maxLength={100}
        autoCapitalize="sentences"
        {...name}
        editable={name.editable && !isHiding}
      />
      {children}
    </FormSheet>
  );
}
