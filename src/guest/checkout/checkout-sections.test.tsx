import { QueryClientProvider } from '@tanstack/react-query';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { queryClient } from '@/core/api/query-client';
import { startPlatform } from '@/core/testing/platform';
import { seen } from '@/core/testing/render-app';
import { ChildAgesInput } from '@/core/ui/fields/child-ages-input';
import { sampleId } from '../../../platform/sample-id';
import { OfferSection } from './offer-section';

test('a child keeps an age that has no chip while another one changes', () => {
  const onChange = jest.fn();
  const { rerender } = render(<ChildAgesInput count={2} ages={[4]} beds={[]} onChange={onChange} />);
  const chosen = screen.getAllByRole('radio', { checked: true }).map((chip) => chip.props.accessibilityLabel);
  expect(chosen).toEqual(['Child 1: Auto', 'Child 2: age 5', 'Child 2: Auto']);

  fireEvent.press(screen.getByLabelText('Child 2: age 6'));
  fireEvent.press(screen.getByLabelText('Child 1: No bed (CNB)'));
  fireEvent.press(screen.getByLabelText('Child 2: age 5'));
  expect(onChange.mock.calls).toEqual([
    [
      [4, 6],
      [null, null],
    ],
    [
      [4, 5],
      [false, null],
    ],
    [
      [4, 5],
      [null, null],
    ],
  ]);

  rerender(<ChildAgesInput count={0} ages={[4]} beds={[]} onChange={onChange} />);
  expect(screen.toJSON()).toBeNull();
});

function startOffers() {
  startPlatform();
  const onApply = jest.fn();
  const onRemove = jest.fn();
  const section = (change: Partial<Parameters<typeof OfferSection>[0]> = {}) => (
    <QueryClientProvider client={queryClient}>
      <OfferSection
        hotelId={sampleId('hotel', 1)}
        checkInDate="2028-03-05"
        checkOutDate="2028-03-08"
        currency="INR"
        appliedCode={null}
        couponDiscount={0}
        autoDealTitle={null}
        autoDiscount={0}
        isApplying={false}
        error={null}
        onApply={onApply}
        onRemove={onRemove}
        {...change}
      />
    </QueryClientProvider>
  );
  const { rerender } = render(section());
  return { onApply, onRemove, show: (change: Parameters<typeof section>[0]) => rerender(section(change)) };
}

test('a coupon is typed or picked, never while one is being checked', async () => {
  const { onApply, show } = startOffers();
  await seen('Available for this stay');
  const field = screen.getByLabelText('Coupon code');

  fireEvent(field, 'submitEditing');
  fireEvent.press(screen.getByLabelText('Apply'));
  expect(onApply).not.toHaveBeenCalled();

  fireEvent.changeText(field, 'unwind 12');
  fireEvent(field, 'submitEditing');
  fireEvent.press(screen.getByLabelText('Apply'));
  fireEvent.press(screen.getByLabelText('Apply WELCOME10'));
  expect(onApply.mock.calls).toEqual([['UNWIND12'], ['UNWIND12'], ['WELCOME10']]);

  show({ isApplying: true });
  fireEvent(field, 'submitEditing');
  fireEvent.press(screen.getByLabelText('Apply'));
  fireEvent.press(screen.getByLabelText('Apply WELCOME10'));
  expect(onApply).toHaveBeenCalledTimes(3);
});

test('an applied coupon takes the place of the field and the offers until it is removed', async () => {
  const { onRemove, show } = startOffers();
  await seen('Available for this stay');
  fireEvent.changeText(screen.getByLabelText('Coupon code'), 'MINE');

  show({ appliedCode: 'UNWIND12', couponDiscount: 980, autoDiscount: 500 });
  expect(screen.getByText('Special deal applied')).toBeVisible();
  expect(screen.getByText('Coupon applied · you save ₹980.00')).toBeVisible();
  expect(screen.queryByLabelText('Coupon code')).toBeNull();
  expect(screen.queryByText('Available for this stay')).toBeNull();
  fireEvent.press(screen.getByLabelText('Remove coupon UNWIND12'));
  expect(onRemove).toHaveBeenCalledTimes(1);

  show({ error: 'This coupon has expired.', autoDealTitle: 'Stay three nights' });
  expect(screen.getByLabelText('Coupon code')).toHaveDisplayValue('MINE');
  expect(screen.getByRole('alert')).toHaveTextContent('This coupon has expired.');
  expect(screen.queryByText(/Stay three nights/)).toBeNull();
});
