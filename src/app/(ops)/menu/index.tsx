import { useRouter } from 'expo-router';
import { useState } from 'react';
import type { MenuItem } from '@/core/domain/operations/food';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { isUuid } from '@/core/domain/uuid';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { SearchField } from '@/core/ui/fields/search-field';
import { Segmented } from '@/core/ui/fields/segmented';
import { OpsList } from '@/core/ui/screen/ops-list';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { outletsQuery } from '@/ops/core/ops-queries';
import { opsService } from '@/ops/core/ops-service';
import { EditedCategory, NewCategory } from '@/ops/fnb/menu/category-sheet';
import { DishRow } from '@/ops/fnb/menu/dish-row';
import { menuQuery } from '@/ops/fnb/menu/menu-queries';
import { dishesOf, menuLines } from '@/ops/fnb/menu/menu-rules';
import { OutletCard } from '@/ops/fnb/menu/outlet-card';
import { SectionEnd, SectionHead } from '@/ops/fnb/menu/section-ends';
import { useOrderWrites } from '@/ops/fnb/use-order-writes';
import { useRefreshFnb } from '@/ops/fnb/use-refresh-fnb';
import { useSameFunction } from '@/ops/fnb/use-same-function';

const NO_OUTLETS = 'Could not load outlets';
const NO_MENU = 'Could not load the menu';
const NEW = 'new';

export default function MenuScreen() {
  return (
    <OpsGate screen="menu">
      <Menu />
    </OpsGate>
  );
}

/** What an outlet sells. The kitchen comes here to mark dishes as sold out, managers for everything else. */
function Menu() {
  const open = useOpenProperty();
  const { propertyId, property, can } = open;
  const isManager = can(PERMS.FNB_MENU_MANAGE);
  const router = useRouter();
  const { outletId } = useRouteTexts();
  const [search, setSearch] = useState('');
  const wanted = search.trim();
  /** A category's id, or `NEW`. */
  const [editing, setEditing] = useState<string | null>(null);
  const closeSheet = () => setEditing(null);

  const outlets = useCurrentQuery(outletsQuery(open));
  const visible = (outlets.data ?? []).filter(({ isActive }) => isActive || isManager);
  const outlet = visible.find(({ id }) => id === outletId) ?? visible[0];
  const menu = useCurrentQuery({ ...menuQuery(open, outlet?.id ?? ''), enabled: isUuid(outlet?.id) });
  const { writeTo, run, failures } = useOrderWrites(menu, useRefreshFnb());
  const lines = menu.data ? menuLines(menu.data, wanted) : [];
  const category = menu.data?.categories.find(({ id }) => id === editing);

  const openOutlet = (id?: string) =>
    router.navigate({ pathname: '/(ops)/menu/outlet', params: id ? { outletId: id } : {} });
  const openDish = (params: { itemId?: string; categoryId?: string | null }) =>
    router.navigate({
      pathname: '/(ops)/menu/item',
      params: {
        outletId: outlet?.id,
        ...(params.itemId && { itemId: params.itemId }),
        ...(params.categoryId && { categoryId: params.categoryId }),
      },
    });
  const editDish = useSameFunction(({ id, categoryId }: MenuItem) => openDish({ itemId: id, categoryId }));

  const switchDish = useSameFunction(({ id, name, isAvailable }: MenuItem) =>
    run({ id, name }, () => opsService.setItemAvailable(propertyId, id, !isAvailable), {
      failed: 'Not saved',
      // Another outlet's menu, which may be shown by then, tells nothing about this dish.
      isDone(latest) {
        const dish = dishesOf(latest).find((one) => one.id === id);
        return dish && dish.isAvailable !== isAvailable;
      },
    }),
  );

  return (
    <>
      <OpsList
        title="Menu"
        subtitle={menu.data?.outlet.name ?? property.name}
        rightAction={
          isManager && <Button title="+ Outlet" variant="secondary" size="sm" onPress={() => openOutlet()} />
        }
        top={
          outlet && (
            <>
              {visible.length > 1 && (
                <Segmented
                  options={visible.map(({ id, name, isActive }) => ({
                    value: id,
                    label: isActive ? name : `${name} (off)`,
                  }))}
                  value={outlet.id}
                  onChange={(id) => router.setParams({ outletId: id })}
                />
              )}
              <SearchField
                label="Find a dish"
                value={search}
                onChangeText={setSearch}
                maxLength={60}
                selectTextOnFocus
              />
            </>
          )
        }
        notice={
          <>
            {refreshFailure(outlets, NO_OUTLETS) ?? refreshFailure(menu, NO_MENU)}
            {failures}
          </>
        }
        {...usePull(outlets.refetch, ...(outlet ? [menu.refetch] : []))}
        listKey={`${outlet?.id} ${wanted}`}
        head={
          !wanted &&
          outlet && (
            <>
              {!isManager && (
                <Notice
                  tone="info"
                  title="Sold out?"
                  message="Switch a dish off when the kitchen runs out. It disappears from the POS and the guest app at once."
                />
              )}
              {menu.data && (
                <OutletCard
                  outlet={menu.data.outlet}
                  onEdit={isManager ? () => openOutlet(outlet.id) : undefined}
                />
              )}
            </>
          )
        }
        items={lines}
        keyOf={({ key }) => key}
        renderItem={(line) => {
          if (line.kind === 'head') {
            return (
              <SectionHead
                title={line.title}
                isEmpty={line.isEmpty}
                onEdit={isManager && line.category ? () => setEditing(line.category?.id ?? null) : undefined}
              />
            );
          }
          if (line.kind === 'end') {
            return (
              <SectionEnd
                onAdd={isManager && !wanted ? () => openDish({ categoryId: line.categoryId }) : undefined}
              />
            );
          }
          return (
            <DishRow
              dish={line.dish}
              isFirst={line.isFirst}
              isLast={line.isLast}
              isSaving={writeTo(line.dish.id).isBusy}
              onSwitch={switchDish}
              onEdit={isManager ? editDish : undefined}
            />
          );
        }}
        empty={
          <Loaded query={outlets} failed={NO_OUTLETS} quiet>
            {() =>
              outlet ? (
                <Loaded query={menu} failed={NO_MENU} loading="Loading menu…" quiet>
                  {() =>
                    wanted ? (
                      <Notice title="No dishes match" />
                    ) : (
                      <Notice
                        title="The menu is empty"
                        message={isManager ? 'Add a category, then its dishes.' : null}
                      />
                    )
                  }
                </Loaded>
              ) : (
                <Notice
                  title="No outlets yet"
                  message={
                    isManager
                      ? 'Create a restaurant, bar or room service outlet, then add its menu.'
                      : 'A manager must set up an outlet first.'
                  }
                  actionLabel={isManager ? 'New outlet' : undefined}
                  onAction={() => openOutlet()}
                />
              )
            }
          </Loaded>
        }
        foot={
          isManager &&
          menu.data &&
          !wanted && <Button title="New category" variant="outline" onPress={() => setEditing(NEW)} />
        }
      />
      {menu.data && editing === NEW && <NewCategory query={menu} menu={menu.data} onClose={closeSheet} />}
      {menu.data && category && (
        <EditedCategory query={menu} menu={menu.data} category={category} onClose={closeSheet} />
      )}
    </>
  );
}
