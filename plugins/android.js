const { copyFileSync } = require('node:fs');
const path = require('node:path');
const {
  AndroidConfig,
  withAndroidManifest,
  withFinalizedMod,
  withMainActivity,
  withMainApplication,
} = require('expo/config-plugins');

// What the Android project needs beyond what Expo generates. `npm test -- android` checks that it arrives there.

const withRequests = (config) =>
  withMainApplication(
    withFinalizedMod(config, [
      'android',
      (project) => {
        const application = AndroidConfig.Paths.getProjectFilePath(
          project.modRequest.projectRoot,
          'MainApplication',
        );
        copyFileSync(require.resolve('./Requests.kt'), path.join(path.dirname(application), 'Requests.kt'));
        return project;
      },
    ]),
    (project) => {
      const { modResults } = project;
      modResults.contents = modResults.contents.replace(
        'super.onCreate()',
        '$&\n    talvor.prepareRequests()',
      );
      return project;
    },
  );

// A phone that has ended the app in the background starts it again with what first opened it, maybe days ago. The latest
// link goes before that one: what opens the app now, or was the last to open it. And a notification that was tapped then
// doesn't open its screen once more.
const LATEST_LINK = `override fun onNewIntent(intent: android.content.Intent) {
    if (intent.data != null) setIntent(intent)
    super.onNewIntent(intent)
  }

  override fun onSaveInstanceState(outState: Bundle) {
    super.onSaveInstanceState(outState)
    outState.putParcelable("link", intent.data)
  }

  `;
const START_AGAIN = `if (savedInstanceState != null) {
      intent.removeExtra("google.message_id")
      if (intent.data != null) intent.data = savedInstanceState.getParcelable<android.net.Uri>("link") ?: intent.data
    }
    `;

const withLatestIntent = (config) =>
  withMainActivity(config, (project) => {
    const { modResults } = project;
    modResults.contents = modResults.contents
      .replace('override fun onCreate(', `${LATEST_LINK}$&`)
      .replace('super.onCreate(', `${START_AGAIN}$&`);
    return project;
  });

// Whoever enlarges the text in the phone's settings, or connects a keyboard or barcode scanner, keeps their screen, with all
// that they had typed there. A keyboard with arrow keys changes the way of navigation too, each time it wakes.
const withScreenInPlace = (config) =>
  withAndroidManifest(config, (project) => {
    const { $ } = AndroidConfig.Manifest.getMainActivityOrThrow(project.modResults);
    $['android:configChanges'] += '|fontScale|navigation';
    return project;
  });

module.exports = (config) => withScreenInPlace(withLatestIntent(withRequests(config)));
