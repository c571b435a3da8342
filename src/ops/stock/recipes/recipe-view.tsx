import { Text } from 'react-native';
import type { Amount } from '@/core/domain/amount';
import { money } from '@/core/format/display';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Kpi, KpiRow } from '@/core/ui/cards/kpi';
import { Notice } from '@/core/ui/cards/notice';
import { Section } from '@/core/ui/cards/section';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import type { Recipe } from '../../core/records/stock';
import { percentText, qty } from '../quantity-rules';
import { costTone } from './recipe-rules';

export function RecipeCost({ cost, percent }: { cost: Amount; percent: Recipe['foodCostPercent'] }) {
  return (
    <KpiRow>
      <Kpi label="Plate cost" value={money(cost)} hint="at average cost, before GST" />
      <Kpi label="Food cost" value={percentText(percent)} tone={costTone(percent)} />
    </KpiRow>
  );
}

/** The recipe as it is stored, for whoever can't change it. */
export function RecipeView({ recipe, mayEdit }: { recipe: Recipe; mayEdit: boolean }) {
  return (
    <>
      <RecipeCost cost={recipe.cost} percent={recipe.foodCostPercent} />
      {mayEdit ? (
        <Notice
          tone="warning"
          title="Ingredients can’t be listed"
          message="Choosing ingredients needs the stock view permission. Ask your manager."
        />
      ) : (
        <Notice
          tone="info"
          title="View only"
          message="Editing recipes needs stock management or menu management."
        />
      )}
      <Section title="Per portion">
        {recipe.lines.length > 0 ? (
          <Card>
            {recipe.lines.map(({ stockItemId, name, unit, quantity, cost }) => (
              <FactRow key={stockItemId} label={`${qty(quantity, unit)} ${name}`} value={money(cost)} />
            ))}
          </Card>
        ) : (
          <Text style={opsStyles.line}>No recipe. Sales of this dish don’t take anything from stock.</Text>
        )}
      </Section>
    </>
  );
}
