import { PERMS } from '@/core/domain/operations/ops-permissions';
import { isUuid } from '@/core/domain/uuid';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { EditedDish, NewDish } from '@/ops/fnb/menu/dish-editor';
import { menuQuery } from '@/ops/fnb/menu/menu-queries';
import { dishesOf } from '@/ops/fnb/menu/menu-rules';

const FAILED = 'Could not load the menu';

export default function MenuItemScreen() {
  return (
    <OpsGate screen="menu">
      <DishEditor />
    </OpsGate>
  );
}

function DishEditor() {
  const open = useOpenProperty();
  const { outletId, itemId, categoryId } = useRouteTexts();
  const mayEdit = open.can(PERMS.FNB_MENU_MANAGE);
  const hasOutlet = isUuid(outletId);
  const menu = useCurrentQuery({ ...menuQuery(open, outletId ?? ''), enabled: mayEdit && hasOutlet });
  const isNew = !isUuid(itemId);
  const find = (data: NonNullable<typeof menu.data>) => dishesOf(data).find(({ id }) => id === itemId);
  const known = menu.data && find(menu.data);

  return (
    <OpsScreen
      title={isNew ? 'New dish' : `Edit ${known?.name ?? 'dish'}`}
      subtitle={menu.data?.outlet.name}
      notice={refreshFailure(menu, FAILED)}
    >
      {!mayEdit ? (
        <Notice tone="warning" title="No access" message="Only managers can change dishes." />
      ) : !hasOutlet ? (
        <Notice tone="danger" title="Choose an outlet first" />
      ) : (
        <Loaded query={menu} failed={FAILED} afresh quiet>
          {(data) => {
            if (isNew) {
              return <NewDish query={menu} menu={data} categoryId={isUuid(categoryId) ? categoryId : null} />;
            }
            const dish = find(data);
            return dish ? (
              <EditedDish query={menu} menu={data} dish={dish} />
            ) : (
              <Notice tone="danger" title="Dish not found" />
            );
          }}
        </Loaded>
      )}
    </OpsScreen>
  );
}
