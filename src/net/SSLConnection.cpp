/*
 * Carries frames over TLS to the server and brings back decoded packets, with all socket work on a
 * single thread. A line passes through lookup, TCP connect, handshake and a short spell of silence
 * before it tells that it is open; then one read is always pending and writes follow one another.
 * Calls from the main thread are posted to the network's `io_context`, and news travels back
 * through `MainThread::Post`, so the state of a line needs no lock. An empty `_tell` marks the end
 * of a line, and handlers that come in later check for it and do nothing.
 */
#include "net/SSLConnection.h"

#include <netinet/tcp.h>

#include <array>
#include <asio/connect.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/post.hpp>
#include <asio/ssl.hpp>
#include <asio/steady_timer.hpp>
#include <asio/write.hpp>

#include "engine/io/HostLookup.h"
#include "engine/MainThread.h"
#include "engine/text/Uri.h"

using asio::ip::tcp;
using google::protobuf::Message;

namespace {

/// What one encrypted record holds at most.
constexpr size_t READ_BUFFER_SIZE = 16 << 10;

ConnectionStateReason Internal(const std::string& message, int32_t code = 0) {
  return {ConnectionStateReasons::INTERNAL, "Exception Msg: " + message, code};
}

// Only system errors keep their number, since those of other categories count in ranges of their
// own: a refused connection passes on ECONNREFUSED, a TLS error gives 0. ETIMEDOUT becomes
// `TIMEOUT_ERROR_CODE`, which the connect handler looks for.
ConnectionStateReason Internal(const asio::error_code& error) {
  const int code = error.category() == asio::error::get_system_category() ? error.value() : 0;
  return Internal(error.message(), code == ETIMEDOUT ? TIMEOUT_ERROR_CODE : code);
}

// A peer that drops TCP without the closing message of TLS gives `stream_truncated`; here that
// counts as an ordinary end.
bool IsEndOfStream(const asio::error_code& error) {
  return error == asio::error::eof || error == asio::ssl::error::stream_truncated;
}

// The given file adds to the system's authorities and doesn't replace them. A file that can't be
// loaded throws, which ends the line in `HandleLookup`.
asio::ssl::context MakeTlsContext(const std::filesystem::path& trustedCertificates) {
  asio::ssl::context context(asio::ssl::context::tls_client);
  context.set_default_verify_paths();
  if (!trustedCertificates.empty()) {
    context.load_verify_file(trustedCertificates.string());
  }
  context.set_verify_mode(asio::ssl::verify_peer);
  return context;
}

/// A phone that changes its network leaves the old line without a word. The system's own patience with such a
/// line lasts many minutes.
void GiveUpWhatIsDead(tcp::socket& socket) {
  using Milliseconds = asio::detail::socket_option::integer<IPPROTO_TCP, TCP_USER_TIMEOUT>;
  using IdleSeconds = asio::detail::socket_option::integer<IPPROTO_TCP, TCP_KEEPIDLE>;
  using RepeatSeconds = asio::detail::socket_option::integer<IPPROTO_TCP, TCP_KEEPINTVL>;
  // A system that refuses one of these options still gets a working line, so the errors don't
  // matter.
  asio::error_code ignored;
  socket.set_option(tcp::socket::keep_alive(true), ignored);
  socket.set_option(IdleSeconds(15), ignored);
  socket.set_option(RepeatSeconds(5), ignored);
  // Limits both written data that stays unacknowledged and unanswered probes. On an idle line the
  // probes start after 15 seconds and repeat every 5, so a dead one is given up after about 30.
  socket.set_option(Milliseconds(30'000), ignored);
}

/// Where to connect, in the order in which it is to be tried, or why that can't be told.
struct Endpoints {
  std::vector<tcp::endpoint> found;
  ConnectionStateReason fault;
};

// Blocks, so it belongs on the lookup's own thread. It turns exceptions into `fault`, because one
// that left a detached thread would end the process. Addresses found before a fault stay in
// `found`, and `HandleLookup` then uses them and ignores the fault.
Endpoints FindEndpoints(const std::string& host, uint16_t port) {
  Endpoints endpoints;
  try {
    for (const std::string& address : LookUpHost(host)) {
      endpoints.found.emplace_back(asio::ip::make_address(address), port);
    }
  } catch (const HostError& error) {
    endpoints.fault = Internal(error.what(), error.IsUnknown ? COULD_NOT_RESOLVE_HOST : error.SystemCode);
  } catch (const std::exception& error) {
    endpoints.fault = Internal(error.what());
  }
  return endpoints;
}

/// The certificate has to be this host's.
void SetHost(SSL* session, const std::string& host) {
  // Succeeds only if the host is a literal IP address. The certificate must then contain that
  // address, and no server name is sent, since TLS allows only DNS names there.
  if (X509_VERIFY_PARAM_set1_ip_asc(SSL_get0_param(session), host.c_str())) {
    return;
  }
  // A certificate for "*.example.org" still matches, one for "w*.example.org" doesn't.
  SSL_set_hostflags(session, X509_CHECK_FLAG_NO_PARTIAL_WILDCARDS);
  // The first call sets the name that the certificate is checked against, the second tells the
  // server which certificate is wanted. Both have to come before the handshake.
  if (!SSL_set1_host(session, host.c_str()) || !SSL_set_tlsext_host_name(session, host.c_str())) {
    throw std::runtime_error("No name of a host: " + host);
  }
}

}  // namespace

/// What the lines share on their thread.
class SSLConnector::Network {
 public:
  Network(std::filesystem::path trustedCertificates, std::chrono::milliseconds silence)
      : silence(silence), _trustedCertificates(std::move(trustedCertificates)) {}

  /// Made when it is first needed: it reads a large file. After a fault the next line tries again.
  asio::ssl::context& TlsContext() {
    if (!_tlsContext) {
      // If making the context throws, the optional stays empty, and so the next line starts
      // afresh.
      _tlsContext.emplace(MakeTlsContext(_trustedCertificates));
    }
    return *_tlsContext;
  }

  // The hint 1 promises that a single thread runs it; other threads may still post.
  asio::io_context io{1};
  const std::chrono::milliseconds silence;

 private:
  const std::filesystem::path _trustedCertificates;
  std::optional<asio::ssl::context> _tlsContext;
};

/// The main thread only queues its calls; everything else runs on the network's thread.
class SSLConnector::Line final : public SSLConnection, public std::enable_shared_from_this<Line> {
 public:
  Line(Network& network, std::function<void(LineNews&)> tell)
      : _network(network), _silence(network.io), _tell(std::move(tell)) {}

  void Connect(const std::shared_ptr<Network>& network, const std::string& uri);
  void Send(uint32_t commandIndex, const Message* answerType, std::string frame) override;
  void Discard(std::vector<Received> packets) override;
  void Close() override;

 private:
  void HandleLookup(const std::string& host, const Endpoints& endpoints);
  void Encrypt();
  void HandleHandshake(const asio::error_code& error);
  void Open();
  void Read();
  void HandleRead(const asio::error_code& error, size_t size);
  void Write();

  // `EndQuietly` empties `_tell`, and nothing sets it again.
  bool IsEnded() const { return !_tell; }
  void Tell(LineNews news);
  void End(ConnectionStateReason reason);
  void EndQuietly();

  Network& _network;
  std::optional<asio::ssl::stream<tcp::socket>> _stream;
  asio::steady_timer _silence;
  std::function<void(LineNews&)> _tell;  // none once it has ended
  bool _isOpen = false;
  PacketDecoder _decoder;
  std::string _queued;
  // What the write in progress is reading from. It must neither change nor move until that write
  // completes, which is why new frames gather in `_queued`.
  std::string _writing;
  std::array<char, READ_BUFFER_SIZE> _buffer;
};

// Called on the main thread. Even a bad address is reported by way of the network's thread, so
// `tell` never runs inside this call. A port of 0 counts as a bad address.
void SSLConnector::Line::Connect(const std::shared_ptr<Network>& network, const std::string& uri) {
  const auto target = Uri::Parse(uri);
  if (!target || target->port == 0) {
    asio::post(_network.io, [self = shared_from_this(), uri] { self->End(Internal("No address: " + uri)); });
    return;
  }
  // On a thread that nobody waits for: without a network a lookup takes long and can't be broken off.
  std::thread([network, host = target->SocketHost(), port = static_cast<uint16_t>(target->port),
               line = weak_from_this()] {
    // The capture calls `FindEndpoints` here, on the lookup's thread, before anything is posted;
    // only the handler runs on the network's thread. The shared `network` keeps the `io_context`
    // alive if the connector goes first, while the weak `line` lets a dropped line vanish during
    // the lookup.
    asio::post(network->io, [host, line, endpoints = FindEndpoints(host, port)] {
      if (const auto self = line.lock()) {
        self->HandleLookup(host, endpoints);
      }
    });
  }).detach();
}

void SSLConnector::Line::HandleLookup(const std::string& host, const Endpoints& endpoints) {
  // `Close` may have come during the lookup, and then no socket is to be opened.
  if (IsEnded()) {
    return;
  }
  if (endpoints.found.empty()) {
    End(endpoints.fault);
    return;
  }
  try {
    // The context is made here at the first use and may throw, as may `SetHost`; either ends the
    // line with the exception's text.
    _stream.emplace(_network.io, _network.TlsContext());
    SetHost(_stream->native_handle(), host);
  } catch (const std::exception& error) {
    End(Internal(error.what()));
    return;
  }
  // One after the other: a name often has an address of a kind that the server or the way to it lacks.
  asio::async_connect(_stream->next_layer(), endpoints.found,
                      [self = shared_from_this()](const asio::error_code& error, const tcp::endpoint&) {
                        if (!error) {
                          self->Encrypt();
                          return;
                        }
                        ConnectionStateReason reason = Internal(error);
                        // `Internal` has already translated ETIMEDOUT, so this compares with the
                        // translated code. Other failures keep the reason INTERNAL. After a
                        // `Close` the aborted connect lands here too, and `End` ignores it.
                        if (reason.ErrorCode == TIMEOUT_ERROR_CODE) {
                          reason.Reason = ConnectionStateReasons::CONNECT_PROCESS_TIMEOUT;
                        }
                        self->End(std::move(reason));
                      });
}

void SSLConnector::Line::Encrypt() {
  if (IsEnded()) {
    return;
  }
  asio::error_code ignored;
  // Small frames leave at once instead of waiting for the acknowledgement of earlier ones.
  _stream->next_layer().set_option(tcp::no_delay(true), ignored);
  GiveUpWhatIsDead(_stream->next_layer());
  _stream->async_handshake(
      asio::ssl::stream_base::client,
      [self = shared_from_this()](const asio::error_code& error) { self->HandleHandshake(error); });
}

void SSLConnector::Line::HandleHandshake(const asio::error_code& error) {
  if (IsEnded()) {
    return;
  }
  if (error) {
    // Tells a rejected certificate, including one for another host, from a handshake that broke
    // for other reasons: with X509_V_OK the fault lay elsewhere.
    const long verdict = SSL_get_verify_result(_stream->native_handle());
    End(verdict == X509_V_OK
            ? Internal(error)
            : ConnectionStateReason{ConnectionStateReasons::SSL_AUTHENTICATION_FAIL,
                                    "AuthenticationException Msg: " + error.message() +
                                        "\nInner Exception Msg: " + X509_verify_cert_error_string(verdict)});
    return;
  }
  // Reading shows whether the server is silent: not the socket, on which the session's own data may wait.
  Read();
  // With a silence of 10 ms, a byte that arrives after 4 ms ends the line, while one after 12 ms
  // goes to the decoder. The timer's error can be ignored: it is cancelled only by `EndQuietly`,
  // after which `Open` does nothing.
  _silence.expires_after(_network.silence);
  _silence.async_wait([self = shared_from_this()](const asio::error_code&) { self->Open(); });
}

void SSLConnector::Line::Open() {
  if (!IsEnded()) {
    _isOpen = true;
    Tell({.IsOpened = true});
  }
}

// Only one read may be pending, as they share `_buffer`. `HandleRead` therefore starts the next
// one after decoding.
void SSLConnector::Line::Read() {
  _stream->async_read_some(asio::buffer(_buffer),
                           [self = shared_from_this()](const asio::error_code& error, size_t size) {
                             self->HandleRead(error, size);
                           });
}

void SSLConnector::Line::HandleRead(const asio::error_code& error, size_t size) {
  if (IsEnded()) {
    return;
  }
  // Before the opening, data and errors alike mean a lost connection, so this check has to precede
  // the general one for errors.
  if (!_isOpen || IsEndOfStream(error)) {
    End({ConnectionStateReasons::CONNECTION_LOST, _isOpen ? "" : "The server spoke first or left"});
    return;
  }
  if (error) {
    End(Internal(error));
    return;
  }
  std::vector<Received> received;
  std::string fault;
  try {
    _decoder.Read({_buffer.data(), size}, received);
  } catch (const std::exception& thrown) {
    fault = thrown.what();
  }
  // Packets that were complete before the fault are still told, and ahead of the end.
  if (!received.empty()) {
    Tell({.Packets = std::move(received)});
  }
  if (!fault.empty()) {
    End({ConnectionStateReasons::INTERNAL, fault});
    return;
  }
  Read();
}

// Meant for a line that has told of its opening, because `Write` needs `_stream`. On an ended line
// the frame is dropped.
void SSLConnector::Line::Send(uint32_t commandIndex, const Message* answerType, std::string frame) {
  asio::post(_network.io,
             [self = shared_from_this(), commandIndex, answerType, frame = std::move(frame)]() mutable {
               if (self->IsEnded()) {
                 return;
               }
               // Registered before the frame is written, so the decoder knows the type by the time
               // an answer can come.
               self->_decoder.Await(commandIndex, answerType);
               self->_queued += frame;
               self->Write();
             });
}

// Keeps one write going at a time, since overlapping ones would mix their bytes. If frames of 40,
// 60 and 20 bytes are sent in quick succession, the first goes alone and the other two follow as
// one write of 80.
void SSLConnector::Line::Write() {
  if (!_writing.empty() || _queued.empty()) {
    return;
  }
  _writing.swap(_queued);
  asio::async_write(*_stream, asio::buffer(_writing),
                    [self = shared_from_this()](const asio::error_code& error, size_t) {
                      self->_writing.clear();
                      if (self->IsEnded()) {
                        return;
                      }
                      if (error) {
                        self->End(Internal(error));
                        return;
                      }
                      self->Write();
                    });
}

void SSLConnector::Line::Discard(std::vector<Received> packets) {
  // The handler does nothing; the packets are freed along with it.
  asio::post(_network.io, [packets = std::move(packets)] {});
}

void SSLConnector::Line::Close() {
  asio::post(_network.io, [self = shared_from_this()] { self->EndQuietly(); });
}

void SSLConnector::Line::Tell(LineNews news) {
  // Takes a copy of `_tell`, so news already posted still arrives after `EndQuietly` has emptied
  // the member.
  MainThread::Post([tell = _tell, news = std::move(news)]() mutable { tell(news); });
}

void SSLConnector::Line::End(ConnectionStateReason reason) {
  if (!IsEnded()) {
    // Must come before `EndQuietly`, which takes away the function that this needs.
    Tell({.ClosedBy = std::move(reason)});
    EndQuietly();
  }
}

// May be called repeatedly. Closing the socket makes pending operations finish with an error, and
// their handlers then release the line. `_stream` itself stays, as those operations still refer to
// it. Frames not yet written are lost.
void SSLConnector::Line::EndQuietly() {
  _tell = nullptr;
  _silence.cancel();
  if (_stream) {
    asio::error_code ignored;
    _stream->next_layer().close(ignored);
  }
}

SSLConnector::SSLConnector(std::filesystem::path trustedCertificates, std::chrono::milliseconds silence)
    : _network(std::make_shared<Network>(std::move(trustedCertificates), silence)),
      _thread([network = _network.get()] {
        // Without this guard `run` would return as soon as no line had work, and later lines would
        // never be served.
        const auto work = asio::make_work_guard(network->io);
        network->io.run();
      }) {}

SSLConnector::~SSLConnector() {
  // Handlers still queued don't run any more, so open lines tell nothing of this end. The join
  // keeps `Network` alive for as long as the thread uses its plain pointer.
  _network->io.stop();
  _thread.join();
}

std::shared_ptr<SSLConnection> SSLConnector::Connect(const std::string& uri,
                                                     std::function<void(LineNews&)> tell) {
  auto line = std::make_shared<Line>(*_network, std::move(tell));
  // During the lookup only the caller's pointer keeps the line alive; later its pending operations
  // do so too.
  line->Connect(_network, uri);
  return line;
}
