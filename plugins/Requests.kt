package talvor

import com.facebook.react.modules.network.NetworkingModule
import com.facebook.react.modules.network.OkHttpClientProvider
import java.io.IOException
import java.net.ProtocolException
import java.net.Socket
import java.net.SocketTimeoutException
import java.util.concurrent.TimeUnit
import okhttp3.Dns
import okhttp3.Interceptor
import okhttp3.Protocol
import okhttp3.Response
import okhttp3.internal.http2.ConnectionShutdownException
import okhttp3.internal.http2.ErrorCode
import okhttp3.internal.http2.StreamResetException

/** How the app's requests and pictures go over the network. Called before the first of them. */
fun prepareRequests() {
  // React Native limits a request as a whole and a picture not at all, and its client learns nothing from a request that is
  // cut off so. It would never try the platform's next address where the first doesn't answer, as IPv6 on a network that only
  // seems to have it, and a connection that was dropped without a word would take every request for a quarter of an hour.
  // It also keeps replies, and this one none: colleagues share a phone, and what is read after a change has to be new.
  OkHttpClientProvider.setOkHttpClientFactory {
    OkHttpClientProvider.createClientBuilder()
      .dns(AddressesInTurn)
      .connectTimeout(8, TimeUnit.SECONDS)
      .readTimeout(29, TimeUnit.SECONDS)
      .build()
  }

  NetworkingModule.setCustomClientBuilder { client -> client.addNetworkInterceptor(::sendOnce) }
}

/** After the last address comes the first again: a phone can be without a connection for a while, as in a lift. */
private object AddressesInTurn : Dns {
  override fun lookup(hostname: String) = Dns.SYSTEM.lookup(hostname).let { it + it + it + it }
}

/**
 * When a connection breaks before the reply, the client sends the request once more by itself: an order would be cooked
 * twice. It doesn't after a protocol's error, and the app learns that the reply is lost.
 */
private fun sendOnce(chain: Interceptor.Chain): Response {
  val request = chain.request()
  if (request.method == "GET") return chain.proceed(request)

  // A kept connection that the server has closed in the meantime: this fails before anything is sent, and the client takes
  // another one. A form with photos could be read only once, so it isn't touched here.
  val connection = chain.connection()!!
  if (connection.protocol() == Protocol.HTTP_1_1 && isClosed(connection.socket())) {
    connection.socket().close()
    return chain.proceed(request.newBuilder().get().build())
  }

  try {
    return chain.proceed(request)
  } catch (failure: IOException) {
    val isUnsent = failure is ConnectionShutdownException ||
      failure is StreamResetException && failure.errorCode == ErrorCode.REFUSED_STREAM
    // A time-out is told as one, and not repeated either.
    throw if (isUnsent || failure is SocketTimeoutException) failure else ProtocolException(failure.message)
  }
}

/** A server says nothing before it is asked, unless it hangs up. */
private fun isClosed(socket: Socket): Boolean {
  val timeout = socket.soTimeout
  return try {
    socket.soTimeout = 1
    socket.getInputStream().read()
    true
  } catch (silence: SocketTimeoutException) {
    socket.soTimeout = timeout
    false
  } catch (failure: IOException) {
    true
  }
}
