import { queryOptions } from '@tanstack/react-query';
import { reviewsService } from './reviews-service';

export const reviewsQuery = queryOptions({
  queryKey: ['admin', 'reviews'],
  queryFn: reviewsService.adminList,
});
