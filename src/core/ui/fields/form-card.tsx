import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card } from '../cards/card';

interface FormCardProps {
  title: string;
  right?: ReactNode;
  children: ReactNode;
}

/** A card of fields, each of which brings the distance to the next. */
export function FormCard({ title, right, children }: FormCardProps) {
  return (
    <Card title={title} right={right}>
      <View style={styles.fields}>{children}</View>
    </Card>
  );
}

const styles = StyleSheet.create({ fields: { marginBottom: -12 } });
