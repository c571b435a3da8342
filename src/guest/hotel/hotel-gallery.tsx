import { Image } from 'expo-image';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { THEME } from '@/core/ui/theme';

export function HotelGallery({ pictures }: { pictures: string[] }) {
  const { width, height: screenHeight } = useWindowDimensions();
  const height = Math.round(Math.min(width * 0.7, screenHeight * 0.5));
  const [inView, setInView] = useState(0);

  if (pictures.length === 0) {
    return (
      <View style={styles.banner}>
        <Text style={styles.brand}>Talvor Luxury Hospitality</Text>
      </View>
    );
  }

  return (
    <View style={{ height }}>
      <ScrollView
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => setInView(Math.round(nativeEvent.contentOffset.x / width))}
      >
        {pictures.map((picture, index) => (
          <View
            key={index}
            role="img"
            aria-label={`Picture ${index + 1} of ${pictures.length}`}
            style={[styles.frame, { width, height }]}
          >
            {/* A picture loads when the guest comes near it: a long gallery costs no more than a short one. */}
            {Math.abs(index - inView) <= 1 && (
              <Image source={picture} contentFit="cover" transition={150} style={styles.picture} />
            )}
          </View>
        ))}
      </ScrollView>
      <View aria-hidden style={styles.dots}>
        {pictures.map((_, index) => (
          <View key={index} style={[styles.dot, index === inView && styles.dotInView]} />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    minHeight: 160,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: THEME.colors.primary,
  },
  brand: { color: THEME.colors.textInverse, fontSize: 20, fontWeight: '600' },
  frame: { backgroundColor: THEME.colors.border },
  picture: { width: '100%', height: '100%' },
  dots: {
    position: 'absolute',
    bottom: 12,
    maxWidth: '90%',
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignSelf: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingVertical: 6,
    paddingHorizontal: 10,
    borderRadius: THEME.borderRadius.full,
    backgroundColor: 'rgba(15, 23, 42, 0.55)',
  },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: 'rgba(255, 255, 255, 0.5)' },
  dotInView: { backgroundColor: THEME.colors.surface },
});
