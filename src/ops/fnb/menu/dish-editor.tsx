import { useRouter } from 'expo-router';
import { useState } from 'react';
import { apiError } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import { addedSince } from '@/core/domain/added-since';
import type { MenuItem } from '@/core/domain/operations/food';
import { SubmitButton } from '@/core/form/submit-button';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import type { PickedImage } from '@/core/photos/photo-rules';
import type { Reading } from '@/core/query/reading';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { OutletMenu } from '../../core/records/menu';
import { useRefreshFnb } from '../use-refresh-fnb';
import { DishFields } from './dish-fields';
import { buildMenuItem, itemForm, type MenuItemForm } from './dish-rules';
import { dishesOf } from './menu-rules';

const FAILED = 'Not saved';

interface DishEditorProps {
  query: Reading<OutletMenu>;
  menu: OutletMenu;
}

export function NewDish({ query, menu, categoryId }: DishEditorProps & { categoryId: string | null }) {
  const { propertyId } = useOpenProperty();
  const photo = useDishPhoto('Dish added', menu);
  const form = useNewRecordForm(query, itemForm(menu.outlet, null, categoryId, dishesOf(menu)), {
    target: ['dish', menu.outlet.id],
    failed: FAILED,
    isLong: true,
    refresh: useRefreshFnb(),
    isDone: (now, before, { name }) =>
      addedSince(dishesOf(before), dishesOf(now)).some((dish) => dish.name === name.trim()),
    onDone(photoFailure?: string | null, found?: OutletMenu) {
      // The photo goes out only after an answer.
      photo.finish(found && photo.picked ? 'the connection was lost.' : photoFailure);
    },
  });

  function add() {
    const body = bodyOf(menu, form.entries);
    if (!body.ok) return form.refuse(body.error, body.field);
    form.send(async () => {
      const added = await opsService.createItem(propertyId, menu.outlet.id, body.value);
      return photo.sendTo(added?.id);
    });
  }
  return (
    <>
      <DishFields form={form} menu={menu} photo={photo} />
      <SubmitButton atFoot form={form} title="Add dish" onPress={add} />
    </>
  );
}

export function EditedDish({ query, menu, dish }: DishEditorProps & { dish: MenuItem }) {
  const { propertyId } = useOpenProperty();
  const photo = useDishPhoto('Dish saved', menu);
  const formOf = (latest: OutletMenu) => {
    const dishes = dishesOf(latest);
    const stored = dishes.find(({ id }) => id === dish.id) ?? dish;
    return itemForm(latest.outlet, stored, null, dishes);
  };
  const form = useRecordForm(query, menu, formOf, (entries, latest) => bodyOf(latest, entries, dish.id), {
    failed: FAILED,
    isLong: true,
    refresh: useRefreshFnb(),
    // A photo that was picked has not gone out yet.
    isDone: photo.picked ? () => false : undefined,
    onDone: (photoFailure?: string | null) => photo.finish(photoFailure),
  });

  const save = () =>
    form.send(async (body) => {
      await opsService.updateItem(propertyId, dish.id, body);
      return photo.sendTo(dish.id);
    });

  return (
    <>
      <DishFields form={form} menu={menu} photo={photo} dishId={dish.id} />
      <SubmitButton atFoot form={form} title="Save dish" onPress={save} />
    </>
  );
}

function bodyOf(menu: OutletMenu, form: MenuItemForm, dishId?: string) {
  const dishes = dishesOf(menu);
  // A dish that has left the menu since it was paired has no chip to take it out again.
  const pairedItemIds = form.pairedItemIds.filter((id) => dishes.some((dish) => dish.id === id));
  return buildMenuItem({ ...form, pairedItemIds }, menu.outlet, dishes, dishId);
}

/** A new photo goes out once the dish is saved. Should it fail, the dish stays saved, and the user is told. */
function useDishPhoto(savedTitle: string, { outlet }: OutletMenu) {
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  const [picked, setPicked] = useState<PickedImage | null>(null);
  return {
    picked,
    setPicked,
    /** Gives the reason when it did not upload. */
    async sendTo(dishId?: string): Promise<string | null> {
      if (!picked) return null;
      if (!dishId) return 'add it to the dish once it is on the menu.';
      try {
        await opsService.uploadItemImage(propertyId, dishId, picked);
        return null;
      } catch (failure) {
        return apiError(failure, 'The photo did not upload');
      }
    },
    finish(photoFailure?: string | null) {
      if (photoFailure) showAlert(savedTitle, `But the photo did not upload: ${photoFailure}`);
      router.dismissTo({ pathname: '/(ops)/menu', params: { outletId: outlet.id } });
    },
  };
}
