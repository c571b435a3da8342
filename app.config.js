// What app.json can't hold: the web links that the phone hands to the app live on the platform's own host.
const { withMainApplication } = require('expo/config-plugins');

const platform = process.env.EXPO_PUBLIC_PLATFORM_URL;

// Shared quotations ("/quote/") stay with the browser, which shows them.
const LINKED_PAGES = ['/stay', '/order'];

// When a connection breaks before the reply, the phone's HTTP client sends the request once more by itself: an order would
// be cooked twice. It doesn't after a protocol's error, and the app learns that the reply is lost.
const SEND_ONCE = `
private fun sendOnce(chain: okhttp3.Interceptor.Chain): okhttp3.Response {
  val request = chain.request()
  if (request.method == "GET") return chain.proceed(request)

  // A kept connection that the server has closed in the meantime: this fails before anything is sent, and the client takes
  // another one. A form with photos could be read only once, so it isn't touched here.
  val connection = chain.connection()!!
  if (connection.protocol() == okhttp3.Protocol.HTTP_1_1 && isClosed(connection.socket())) {
    connection.socket().close()
    return chain.proceed(request.newBuilder().get().build())
  }

  try {
    return chain.proceed(request)
  } catch (failure: java.io.IOException) {
    val isUnsent = failure is okhttp3.internal.http2.ConnectionShutdownException ||
      failure is okhttp3.internal.http2.StreamResetException &&
      failure.errorCode == okhttp3.internal.http2.ErrorCode.REFUSED_STREAM
    throw if (isUnsent) failure else java.net.ProtocolException(failure.message)
  }
}

/** A server says nothing before it is asked, unless it hangs up. */
private fun isClosed(socket: java.net.Socket): Boolean {
  val timeout = socket.soTimeout
  return try {
    socket.soTimeout = 1
    socket.getInputStream().read()
    true
  } catch (silence: java.net.SocketTimeoutException) {
    socket.soTimeout = timeout
    false
  } catch (failure: java.io.IOException) {
    true
  }
}
`;

const USE_SEND_ONCE = `
    com.facebook.react.modules.network.NetworkingModule.setCustomClientBuilder { client ->
      client.addNetworkInterceptor(::sendOnce)
    }`;

const withRequestsSentOnce = (config) =>
  withMainApplication(config, (project) => {
    const { contents } = project.modResults;
    project.modResults.contents = contents.replace('super.onCreate()', `$&${USE_SEND_ONCE}`) + SEND_ONCE;
    return project;
  });

module.exports = ({ config }) => {
  if (!platform) return withRequestsSentOnce(config);
  const { hostname } = new URL(platform);
  const links = [hostname, `www.${hostname}`].flatMap((host) =>
    LINKED_PAGES.flatMap((page) => [
      { scheme: 'https', host, path: page },
      { scheme: 'https', host, pathPrefix: `${page}/` },
    ]),
  );
  const filter = { action: 'VIEW', autoVerify: true, data: links, category: ['BROWSABLE', 'DEFAULT'] };
  return withRequestsSentOnce({ ...config, android: { ...config.android, intentFilters: [filter] } });
};
