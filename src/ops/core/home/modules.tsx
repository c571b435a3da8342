import { useRouter } from 'expo-router';
import { SCREEN_RULES, visibleModules } from '@/core/domain/operations/ops-screens';
import { ModuleLink } from '@/core/ui/cards/module-link';
import { Notice } from '@/core/ui/cards/notice';
import { Section } from '@/core/ui/cards/section';
import { useOpenProperty } from '../ops-provider';

/** The screens that the user may open. */
export function Modules({ title = 'Modules' }: { title?: string }) {
  const { scope } = useOpenProperty();
  const router = useRouter();
  const modules = visibleModules(scope);

  return (
    <Section title={title}>
      {modules.length === 0 && (
        <Notice
          title="Nothing to open yet"
          message="Your role at this property has no screens in the app. Ask your manager to check your permissions."
        />
      )}
      {modules
        .map((key) => SCREEN_RULES[key])
        .map(({ title: name, hint, route }) => (
          <ModuleLink key={name} title={name} hint={hint} onPress={() => router.navigate(route)} />
        ))}
    </Section>
  );
}
