/*
 * Lets the agent choose the hotel, then the room category, then the rate plan of a quotation. It
 * keeps no state: the chosen ids live in `form`, each choice goes out through `edit`, and a step
 * appears once the one before it has an id. Choices that no longer fit are emptied in the same
 * edit, so the form doesn't hold a room of another hotel. Each list is drawn by `Loaded`, which is
 * also given the texts for waiting and failure.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Hotel, RatePlan, RoomCategory } from '@/core/domain/hotels/hotel';
import { mealPlanLabel } from '@/core/domain/hotels/meal-plans';
import { orDash } from '@/core/format/words';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { ChoiceCard, RadioMark } from '@/core/ui/fields/choice-card';
import { FieldLabel } from '@/core/ui/fields/field-frame';
import { FormCard } from '@/core/ui/fields/form-card';
import { NameChips } from '@/core/ui/fields/name-chips';
import { THEME } from '@/core/ui/theme';
import { withHotel, type QuotationForm } from './quotation-form-rules';

interface StayChoiceProps {
  hotels: Reading<Hotel[]>;
  rooms: Reading<RoomCategory[]>;
  /**
   * Read in two places: by `Loaded` for the list, and by `chooseRoom`, where `data` may still be
   * undefined.
   */
  plans: Reading<RatePlan[]>;
  form: QuotationForm;
  /**
   * Gets only the fields that change, to be merged into the form.
   */
  edit: (change: Partial<QuotationForm>) => void;
  disabled: boolean;
}

/** Where the client will stay: hotel, then room category, then rate plan. */
export function StayChoice({ hotels, rooms, plans, form, edit, disabled }: StayChoiceProps) {
  // An empty id means not chosen, and that is what hides the steps further down.
  const { hotelId, roomId, ratePlanId } = form;

  // Keeps the rate plan where it still fits. A plan tied to room 'a' is dropped on going to room
  // 'b', one without a `roomId` stays, and pressing the chosen room again changes nothing.
  function chooseRoom(id: string) {
    // Finds nothing while the plans aren't loaded. The plan then counts as tied to a room and is
    // emptied, because its fit can't be told.
    const plan = plans.data?.find((one) => one.id === ratePlanId);
    const isForAnyRoom = plan !== undefined && !plan.roomId;
    edit({ roomId: id, ...(id !== roomId && !isForAnyRoom && { ratePlanId: '' }) });
  }

  // `withHotel` needs the whole loaded list to compare the currencies of the old and the new
  // hotel. It also empties the room, which closes the rate plan step. The filter on the plans
  // follows the same rule as `chooseRoom`: no `roomId` means that the plan suits every room.
  return (
    <FormCard title="Select Hotel Property *">
      <Loaded query={hotels} failed="Could not load the hotels" loading="">
        {(all) => (
          <NameChips
            of={all}
            chosenId={hotelId}
            disabled={disabled}
            onChoose={(id) => edit(withHotel(form, id, all))}
            nameOf={({ name, city }) => (city ? `${name} (${city})` : name)}
          />
        )}
      </Loaded>
      {!!hotelId && (
        <Loaded query={rooms} failed="Could not load the rooms" loading="Loading rooms...">
          {(all) =>
            all.length === 0 ? (
              <Text style={[THEME.typography.body, styles.block]}>No rooms found for this property.</Text>
            ) : (
              <Choices
                label="Select Room Category *"
                options={all.map(({ id, roomType, maxOccupancy }) => ({
                  id,
                  name: roomType,
                  fact: `Max ${orDash(maxOccupancy)} Guests`,
                }))}
                chosenId={roomId}
                onChoose={chooseRoom}
                disabled={disabled}
              />
            )
          }
        </Loaded>
      )}
      {!!roomId && (
        <Loaded query={plans} failed="Could not load the rate plans" loading="">
          {(all) => (
            <Choices
              label="Rate Plan (Optional / Recommended)"
              options={all
                .filter((plan) => !plan.roomId || plan.roomId === roomId)
                .map(({ id, name, mealPlan }) => ({ id, name, fact: mealPlanLabel(mealPlan) }))}
              chosenId={ratePlanId}
              onChoose={(id) => edit({ ratePlanId: id })}
              disabled={disabled}
            />
          )}
        </Loaded>
      )}
    </FormCard>
  );
}

/**
 * Rooms and rate plans are both cut down to id, name and one fact, so a single list can draw
 * either.
 */
interface ChoicesProps {
  label: string;
  options: { id: string; name: string; fact: string }[];
  chosenId: string;
  onChoose: (id: string) => void;
  disabled: boolean;
}

/**
 * With no options the label goes too, so a room without fitting plans shows no empty heading. For
 * rooms the caller has its own sentence.
 */
function Choices({ label, options, chosenId, onChoose, disabled }: ChoicesProps) {
  if (options.length === 0) return null;
  // Disabling works on the group as a whole: `resting` fades it and stops touches before they
  // reach a card. Name and fact are joined into one spoken label, so a screen reader tells them
  // together.
  return (
    <View style={[styles.choices, styles.block, disabled && styles.resting]}>
      <FieldLabel>{label}</FieldLabel>
      <View role="radiogroup" aria-label={label} style={styles.choices}>
        {options.map(({ id, name, fact }) => (
          <ChoiceCard
            key={id}
            chosen={id === chosenId}
            spokenLabel={`${name}, ${fact}`}
            onPress={() => onChoose(id)}
          >
            <View style={styles.choice}>
              <RadioMark chosen={id === chosenId} />
              <Text style={styles.name}>{name}</Text>
              <Text style={styles.fact}>{fact}</Text>
            </View>
          </ChoiceCard>
        ))}
      </View>
    </View>
  );
}

/**
 * The name takes the free width, while `fact` is held to 40% so that a long one wraps instead of
 * squeezing the name out.
 */
const styles = StyleSheet.create({
  choices: { gap: 6 },
  block: { marginBottom: 12 },
  resting: { opacity: 0.6, pointerEvents: 'none' },
  choice: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { ...THEME.typography.bodyMedium, flex: 1 },
  fact: { ...THEME.typography.caption, maxWidth: '40%', textAlign: 'right' },
});
