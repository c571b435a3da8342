import { useQuery } from '@tanstack/react-query';
import { Image, type ImageContentFit, type ImageStyle } from 'expo-image';
import { useState, type ReactNode } from 'react';
import { StyleSheet, Text, View, type StyleProp } from 'react-native';
import { api } from '../../api/api-client';
import { CONFIG } from '../../api/config';
import { queryClient } from '../../api/query-client';
import { Loading } from '../screen/loading';
import { THEME } from '../theme';

interface ProtectedImageProps {
  /** Absolute, below the platform's API. */
  address: string;
  /** What the picture shows, for screen readers. */
  label: string;
  style: StyleProp<ImageStyle>;
  contentFit?: ImageContentFit;
  /** Drawn in place of a picture that could not be loaded. */
  fallback?: (retry: () => void) => ReactNode;
}

const pictureKey = (address: string) => ['protected-image', address];

async function loadPicture(address: string, signal: AbortSignal): Promise<string> {
  // The request carries the user's token, which no other server may see.
  if (!address.startsWith(`${CONFIG.API_URL}/`)) throw new Error('Invalid picture');
  const file = await api.getFile(address.slice(CONFIG.API_URL.length), { signal });
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => {
      // A phone's blob doesn't know its type, and its image view wants one; what is drawn tells its format itself.
      resolve(String(reader.result).replace(/^data:(?!image\/)[^,]*,/, 'data:image/jpeg;base64,'));
    };
    reader.onerror = () => reject(new Error('The picture could not be read.'));
    reader.readAsDataURL(file);
  });
}

/** To be called when another picture has been stored under the same address, or it was removed. */
export function refreshProtectedImage(address: string): Promise<void> {
  return queryClient.invalidateQueries({ queryKey: pictureKey(address) });
}

/**
 * A picture that only signed-in users may see, such as an identity card. An image view would keep it on the phone's
 * disk, and in a browser could not send the token: here the API client loads it, and it is drawn from memory.
 */
export function ProtectedImage({
  address,
  label,
  style,
  contentFit = 'cover',
  fallback = (retry) => (
    <Text role="button" onPress={retry} style={styles.retry}>
      Could not load the image. Try again
    </Text>
  ),
}: ProtectedImageProps) {
  const picture = useQuery({
    queryKey: pictureKey(address),
    queryFn: ({ signal }) => loadPicture(address, signal),
    staleTime: 0,
    gcTime: 60_000,
  });
  const [undrawable, setUndrawable] = useState<string>();

  // After a failure the earlier picture may be one that has been replaced or taken away.
  const failed = picture.isError || (picture.isSuccess && picture.data === undrawable);
  if (picture.isPending || (failed && picture.isFetching)) {
    return (
      <View style={[StyleSheet.flatten(style), styles.loading]}>
        <Loading label="" />
      </View>
    );
  }
  if (failed) {
    return fallback(() => {
      setUndrawable(undefined);
      void picture.refetch();
    });
  }
  return (
    <Image
      source={picture.data}
      cachePolicy="none"
      contentFit={contentFit}
      accessibilityLabel={label}
      style={style}
      onError={() => setUndrawable(picture.data)}
    />
  );
}

const styles = StyleSheet.create({
  loading: { alignItems: 'center', justifyContent: 'center' },
  retry: {
    ...THEME.typography.body,
    minHeight: 48,
    paddingVertical: 12,
    fontWeight: '700',
    color: THEME.colors.accentHover,
  },
});
