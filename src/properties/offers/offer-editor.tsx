import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import { addedSince } from '@/core/domain/added-since';
import { refused } from '@/core/domain/build-result';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { FormSheet } from '@/core/form/form-sheet';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import type { Form } from '@/core/form/use-write-form';
import type { Reading } from '@/core/query/reading';
import { OfferFields } from './offer-fields';
import { refreshOffers } from './offer-queries';
import {
  emptiedFields,
  formOfPromotion,
  newPromotionForm,
  promotionIssue,
  promotionPayload,
  type Promotion,
  type PromotionForm,
  type PromotionPayload,
} from './offer-rules';
import { offersService } from './offers-service';

interface EditorProps {
  offers: Reading<Promotion[]>;
  /** Those that the offer can be for. */
  hotels: Reading<Hotel[]>;
  isHotelier: boolean;
  onClose: () => void;
}

const failed = (failure: unknown) =>
  `Could not save offer. ${readableError(failure, 'Failed to save promotion.')}`;

export function NewOffer({ offers, hotels, isHotelier, onClose }: EditorProps) {
  const form = useNewRecordForm(offers, newPromotionForm(isHotelier, hotels.data ?? []), {
    target: ['new offer'],
    failed,
    refresh: refreshOffers,
    isDone(now, before, entries) {
      const { title, code } = promotionPayload(entries, isHotelier);
      return addedSince(before, now).some((one) => one.title === title && (!code || one.code === code));
    },
    onDone() {
      onClose();
      showAlert('Offer created', 'The offer is now saved.');
    },
  });
  return (
    <OfferSheet
      title="New offer"
      saveLabel="Create offer"
      form={form}
      hotels={hotels}
      isHotelier={isHotelier}
      onClose={onClose}
      onSave={() => form.send(() => offersService.create(promotionPayload(form.entries, isHotelier)))}
    />
  );
}

export function EditedOffer({
  offer,
  offers,
  hotels,
  isHotelier,
  onClose,
}: EditorProps & { offer: Promotion }) {
  const stored = (list: Promotion[]) => formOfPromotion(list.find(({ id }) => id === offer.id) ?? offer);
  function bodyOf(entries: PromotionForm) {
    const issue = promotionIssue(entries);
    return issue
      ? refused(issue.message, issue.field)
      : ({ ok: true, value: promotionPayload(entries, isHotelier) } as const);
  }
  const form = useRecordForm(offers, offers.data ?? [], stored, bodyOf, {
    failed,
    refresh: refreshOffers,
    // "80" for what was in rupees when it was typed must not become 80 %.
    objection: (latest, shown): string | null =>
      form.edited.discountValue !== undefined && stored(latest).discountType !== stored(shown).discountType
        ? 'The discount of this offer has just been changed. Look at it, then save again.'
        : null,
    onDone(kept: string[] = []) {
      onClose();
      if (kept.length === 0) showAlert('Offer updated', 'Changes are live.');
      else {
        showAlert(
          'Offer updated, but not everything',
          `The following could not be removed and still applies: ${kept.join(', ')}.`,
        );
      }
    },
  });

  /** Tells what was emptied and is still there: the request leaves out what is blank. */
  async function update(body: PromotionPayload): Promise<string[]> {
    await offersService.update(offer.id, body);
    if (emptiedFields(stored(offers.data ?? []), form.entries).length === 0) return [];
    const saved = await offersService.findAll().catch(() => null);
    return saved ? emptiedFields(stored(saved), { ...stored(saved), ...form.edited }) : [];
  }

  return (
    <OfferSheet
      title="Edit offer"
      saveLabel="Save changes"
      form={form}
      hotels={hotels}
      isHotelier={isHotelier}
      onClose={onClose}
      onSave={() => form.send(update)}
    />
  );
}

interface OfferSheetProps extends Omit<EditorProps, 'offers'> {
  title: string;
  saveLabel: string;
  form: Form<PromotionForm, never>;
  onSave: () => void;
}

function OfferSheet({ title, saveLabel, form, hotels, isHotelier, onClose, onSave }: OfferSheetProps) {
  function handleSave() {
    const issue = promotionIssue(form.entries);
    if (!issue) return onSave();
    showAlert(issue.title, issue.message, [{ text: 'OK', onPress: () => form.refuse(null, issue.field) }]);
  }

  return (
    <FormSheet title={title} saveLabel={saveLabel} form={form} onClose={onClose} onSave={handleSave}>
      <OfferFields form={form} hotels={hotels} isHotelier={isHotelier} />
    </FormSheet>
  );
}
