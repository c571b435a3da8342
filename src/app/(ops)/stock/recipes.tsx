import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { money } from '@/core/format/display';
import { LoadedList } from '@/core/query/loaded-list';
import { Kpi, KpiRow } from '@/core/ui/cards/kpi';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Hint } from '@/core/ui/fields/hint';
import { SearchField } from '@/core/ui/fields/search-field';
import { Segmented } from '@/core/ui/fields/segmented';
import { THEME } from '@/core/ui/theme';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import type { Recipe } from '@/ops/core/records/stock';
import { percentText } from '@/ops/stock/quantity-rules';
import {
  costTone,
  filterRecipes,
  recipeAccess,
  recipeSummary,
  recipeText,
  type RecipeFilter,
} from '@/ops/stock/recipes/recipe-rules';
import { useRecipes } from '@/ops/stock/stock-queries';

const FILTERS: readonly { value: RecipeFilter; label: string }[] = [
  { value: 'all', label: 'All dishes' },
  { value: 'missing', label: 'No recipe' },
  { value: 'high', label: 'Food cost > 35%' },
];

export default function RecipesScreen() {
  return (
    <OpsGate screen="recipes">
      <Recipes />
    </OpsGate>
  );
}

function Recipes() {
  const { property, scope } = useOpenProperty();
  const router = useRouter();
  const recipes = useRecipes();
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState<RecipeFilter>('all');
  const { data: dishes } = recipes;

  return (
    <LoadedList
      query={recipes}
      failed="Could not load recipes"
      title="Recipes & food cost"
      subtitle={property.name}
      top={
        <>
          <SearchField label="Search dishes" value={search} onChangeText={setSearch} />
          <Segmented options={FILTERS} value={filter} onChange={setFilter} />
        </>
      }
      items={dishes && filterRecipes(dishes, search, filter)}
      keyOf={({ menuItemId }) => menuItemId}
      listKey={filter}
      head={
        <>
          <Text style={styles.intro}>
            Ingredients are taken from stock when the KOT is sent and returned on a void or cancel. A sale is
            never refused for lack of stock.
          </Text>
          {dishes && <Figures recipes={dishes} />}
        </>
      }
      empty={({ length }) =>
        length === 0 ? (
          <Notice title="No dishes yet" message="Add a menu under Menu first; each dish then appears here." />
        ) : (
          <Notice title="Nothing matches" />
        )
      }
      renderItem={(recipe) => (
        <RecipeCard
          recipe={recipe}
          onPress={() =>
            router.navigate({ pathname: '/(ops)/stock/recipe', params: { menuItemId: recipe.menuItemId } })
          }
        />
      )}
      foot={
        !!dishes?.length &&
        !recipeAccess(scope).edit && <Hint>View only: editing recipes needs stock or menu management.</Hint>
      }
    />
  );
}

function Figures({ recipes }: { recipes: Recipe[] }) {
  const { total, costed, averagePercent } = recipeSummary(recipes);
  return (
    <KpiRow>
      <Kpi label="Dishes with a recipe" value={`${costed} / ${total}`} />
      <Kpi
        label="Average food cost"
        value={percentText(averagePercent)}
        tone={costTone(averagePercent)}
        hint="plain average per dish"
      />
    </KpiRow>
  );
}

function RecipeCard({ recipe, onPress }: { recipe: Recipe; onPress: () => void }) {
  const { name, price, cost, foodCostPercent, isAvailable, lines } = recipe;
  const caption = [
    `Price ${money(price)}`,
    lines.length > 0 && `cost ${money(cost)}`,
    !isAvailable && 'sold out',
  ];
  return (
    <RecordCard
      title={name}
      caption={caption.filter(Boolean).join(' · ')}
      right={
        foodCostPercent == null ? (
          <Pill text="No recipe" />
        ) : (
          <Pill text={percentText(foodCostPercent)} tone={costTone(foodCostPercent)} large />
        )
      }
      spokenLabel={`${name}, ${foodCostPercent == null ? 'no recipe' : `food cost ${foodCostPercent} percent`}`}
      onPress={onPress}
    >
      {lines.length > 0 && (
        <Text numberOfLines={2} style={styles.lines}>
          {recipeText(recipe)}
        </Text>
      )}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  intro: {
    fontSize: 13,
    lineHeight: 19,
    color: THEME.colors.textSecondary,
    marginBottom: 12,
  },
  lines: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary, marginTop: 4 },
});
