import { isUuid } from '@/core/domain/uuid';
import { money } from '@/core/format/display';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { RecipeForm } from '@/ops/stock/recipes/recipe-form';
import { recipeAccess } from '@/ops/stock/recipes/recipe-rules';
import { RecipeView } from '@/ops/stock/recipes/recipe-view';
import { useRecipes } from '@/ops/stock/stock-queries';

const TITLE = 'Recipe';
const FAILED = 'Could not load the recipe';

export default function RecipeScreen() {
  const { menuItemId } = useRouteTexts();
  return (
    <OpsGate screen="recipes">
      {isUuid(menuItemId) ? (
        <RecipeEditor key={menuItemId} menuItemId={menuItemId} />
      ) : (
        <OpsScreen title={TITLE}>
          <Notice tone="danger" title="This link is not valid" />
        </OpsScreen>
      )}
    </OpsGate>
  );
}

function RecipeEditor({ menuItemId }: { menuItemId: string }) {
  const { scope } = useOpenProperty();
  const { edit, pickIngredients } = recipeAccess(scope);
  const recipes = useRecipes();
  const known = recipes.data?.find((recipe) => recipe.menuItemId === menuItemId);
  return (
    <OpsScreen
      title={known?.name ?? TITLE}
      subtitle={known && `Recipe · price ${money(known.price)}`}
      notice={refreshFailure(recipes, FAILED)}
    >
      <Loaded query={recipes} failed={FAILED} afresh quiet>
        {(all) => {
          const recipe = all.find((one) => one.menuItemId === menuItemId);
          if (!recipe) {
            return (
              <Notice
                tone="warning"
                title="Dish not found"
                message="It may have been removed from the menu."
              />
            );
          }
          return edit && pickIngredients ? (
            <RecipeForm query={recipes} recipe={recipe} />
          ) : (
            <RecipeView recipe={recipe} mayEdit={edit} />
          );
        }}
      </Loaded>
    </OpsScreen>
  );
}
