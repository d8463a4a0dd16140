/*
 * Runs a TLS server on loopback whose sockets, timers and state belong to one thread, the one that
 * runs the io_context. Calls that touch this state go through State::Do, which hands them to that
 * thread and waits, so the containers need no lock. An accepted socket becomes a Line; after its
 * handshake, bytes gather until TakeCommand finds a command, which is recorded and then answered
 * through its handler or held until Release. Outgoing packets are cut into timed pieces in a
 * queue, and Write sends one at a time and closes the line once the queue is empty.
 */
#include "practice/GameServer.h"

#include <array>
#include <asio/bind_executor.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/post.hpp>
#include <asio/ssl.hpp>
#include <asio/steady_timer.hpp>
#include <asio/write.hpp>
#include <deque>
#include <future>
#include <map>
#include <set>
#include <thread>

#include "engine/Log.h"
#include "practice/Identity.h"
#include "practice/ReadText.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModSystem.pb.h"
#include "protocol/Modules.h"

using asio::ip::tcp;
using std::chrono::steady_clock;

namespace practice {
namespace {

// Both calls throw if the PEM text can't be used, which makes the server's constructor fail before
// its thread exists.
asio::ssl::context MakeTlsContext(const Identity& identity) {
  asio::ssl::context context(asio::ssl::context::tls_server);
  context.use_certificate_chain(asio::buffer(identity.Certificate()));
  context.use_private_key(asio::buffer(identity.Key()), asio::ssl::context::pem);
  return context;
}

}  // namespace

/// One client. Lives as long as its socket has something to do.
class GameServer::Line : public std::enable_shared_from_this<Line> {
 public:
  Line(State& state, tcp::socket socket);

  void Run();
  void Send(std::string packet);
  void Answer(const Command& command);
  /// Behind what was sent.
  void End(bool isReset = false);

 private:
  struct Piece {
    steady_clock::time_point due;
    std::string bytes;
  };

  template <class F>
  void Try(F work);
  void Read();
  void HandleRead(size_t size);
  void Write();
  void WriteNow();

  State& _state;
  asio::ssl::stream<tcp::socket> _stream;
  asio::steady_timer _timer;
  std::deque<Piece> _pieces;
  std::string _input;
  std::array<char, 16 << 10> _buffer;
  // Set from the moment a piece starts to wait for its time until it is written, so that timer and
  // write never overlap.
  bool _isWriting = false;
  bool _isEnding = false;
  bool _isReset = false;
};

/// Belongs to the server's thread.
struct GameServer::State {
  // The identity is declared before `tls`, which is built from it. The thread starts last, when
  // the acceptor already has its first accept pending. For a wanted port of 0 the system picks
  // one, so the real number is read back after binding.
  State(uint16_t wantedPort, std::shared_ptr<const Identity> madeIdentity)
      : identity(std::move(madeIdentity)), tls(MakeTlsContext(*identity)) {
    Listen(wantedPort);
    port = acceptor.local_endpoint().port();
    thread = std::thread([this] {
      // Without the guard, `run` would return once nothing is pending, as after Refuse with no
      // lines left, and every later Do would wait forever.
      const auto work = asio::make_work_guard(io);
      io.run();
    });
  }
  ~State() {
    // `stop` makes `run` return without waiting for pending operations; the join must come before
    // the members that the thread uses are destroyed.
    io.stop();
    thread.join();
  }

  void Listen(uint16_t wantedPort) {
    acceptor = tcp::acceptor(io, {asio::ip::address_v4::loopback(), wantedPort});
    Accept();
  }
  void Accept() {
    acceptor.async_accept([this](const asio::error_code& error, tcp::socket socket) {
      // Closing the acceptor in Refuse also ends up here, and that ends the chain of accepts.
      // Listen begins a new one.
      if (error) {
        return;
      }
      const auto line = std::make_shared<Line>(*this, std::move(socket));
      // A mute line starts no operation that would hold a reference to it, so this set alone keeps
      // its socket open.
      lines.insert(line);
      line->Run();
      Accept();
    });
  }

  /// Runs it on the server's thread and waits for it.
  template <class F>
  auto Do(F work) {
    // A handler that calls the server is already on this thread; posting and waiting here would
    // block the thread on itself.
    if (std::this_thread::get_id() == thread.get_id()) {
      return work();
    }
    // Whatever the work throws is kept in the future and comes out of `get` in the calling thread.
    std::packaged_task<decltype(work())()> task(std::move(work));
    auto result = task.get_future();
    asio::post(io, [&task] { task(); });
    return result.get();
  }

  const std::shared_ptr<const Identity> identity;
  asio::io_context io{1};
  asio::ssl::context tls;
  tcp::acceptor acceptor{io};
  uint16_t port = 0;
  std::thread thread;

  std::map<std::pair<int, int>, Handler> handlers;
  std::set<std::shared_ptr<Line>> lines;
  std::vector<Command> received;
  // Weak, so that a held command doesn't keep a line alive that is gone; Release skips those.
  std::vector<std::pair<std::weak_ptr<Line>, Command>> held;
  Faults faults;
  int connectionCount = 0;
};

GameServer::Line::Line(State& state, tcp::socket socket)
    : _state(state), _stream(std::move(socket), state.tls), _timer(state.io) {
  _stream.next_layer().set_option(tcp::no_delay(true));
}

void GameServer::Line::Run() {
  // Looked at only once, when the connection comes in: clearing the fault later doesn't wake a
  // line that was mute.
  if (_state.faults.isMute) {
    return;
  }
  _stream.async_handshake(asio::ssl::stream_base::server,
                          [self = shared_from_this()](const asio::error_code& error) {
                            if (error) {
                              self->_state.lines.erase(self);
                              return;
                            }
                            ++self->_state.connectionCount;
                            self->Send(self->_state.faults.greeting);
                            self->Read();
                          });
}

void GameServer::Line::Read() {
  _stream.async_read_some(asio::buffer(_buffer),
                          [self = shared_from_this()](const asio::error_code& error, size_t size) {
                            if (error) {
                              self->_state.lines.erase(self);
                              return;
                            }
                            self->HandleRead(size);
                            self->Read();
                          });
}

void GameServer::Line::HandleRead(size_t size) {
  // Reading goes on after End, but the bytes are dropped. That way nothing stays unread while the
  // client finishes its side.
  if (_isEnding) {
    return;
  }
  // One read may bring several commands or only part of one, so the rest stays in `_input` for the
  // next read.
  _input.append(_buffer.data(), size);
  Try([this] {
    while (auto command = TakeCommand(_input)) {
      _state.received.push_back(*command);
      if (_state.faults.isHolding) {
        _state.held.emplace_back(weak_from_this(), std::move(*command));
      } else {
        Answer(*command);
      }
    }
  });
}

void GameServer::Line::Answer(const Command& command) {
  const auto found = _state.handlers.find({command.module, command.id});
  // Copied, since it may replace itself.
  const Handler handler = found == _state.handlers.end() ? Handler() : found->second;
  // Has its own Try because Release calls it too: a handler that throws ends its own line, and the
  // other held commands are still answered.
  Try([&] { Send(AnswerPacket(command.index, handler ? handler(command.payload) : std::string())); });
}

template <class F>
void GameServer::Line::Try(F work) {
  // An exception that left a callback would come out of `io.run()` and end the process, as the
  // thread doesn't catch it.
  try {
    work();
  } catch (const std::exception& error) {
    Log::Error(std::string("Practice server: ") + error.what());
    End();
  }
}

void GameServer::Line::Send(std::string packet) {
  if (_isEnding) {
    return;
  }
  // With a `pieceSize` of 4, a packet of 10 bytes becomes pieces of 4, 4 and 2. An empty packet,
  // such as an unset greeting, never enters the loop, so a step of 0 does no harm.
  const size_t pieceSize = _state.faults.pieceSize ? _state.faults.pieceSize : packet.size();
  for (size_t place = 0; place < packet.size(); place += pieceSize) {
    // The time is fixed when the piece is queued, and Write looks at the front only: if the delay
    // is lowered later, new pieces still wait behind the older ones.
    _pieces.push_back({steady_clock::now() + _state.faults.delay, packet.substr(place, pieceSize)});
  }
  Write();
}

// Only marks the line; Write closes it once the queue is empty, at once or after the last piece. A
// plain End after a reset doesn't take the reset back.
void GameServer::Line::End(bool isReset) {
  _isEnding = true;
  _isReset |= isReset;
  Write();
}

void GameServer::Line::Write() {
  if (_isWriting) {
    return;
  }
  if (_pieces.empty()) {
    asio::error_code ignored;
    if (_isReset) {
      // Lingering for zero seconds makes `close` send a reset instead of an orderly end. It also
      // aborts the pending read, whose callback then takes the line out of the set.
      _stream.next_layer().set_option(tcp::socket::linger(true, 0), ignored);
      _stream.next_layer().close(ignored);
    } else if (_isEnding) {
      // Closing it with something unread would be a reset.
      _stream.next_layer().shutdown(tcp::socket::shutdown_send, ignored);
    }
    return;
  }
  _isWriting = true;
  if (_pieces.front().due <= steady_clock::now()) {
    WriteNow();
    return;
  }
  _timer.expires_at(_pieces.front().due);
  _timer.async_wait([self = shared_from_this()](const asio::error_code&) { self->WriteNow(); });
}

void GameServer::Line::WriteNow() {
  // The buffer only refers to the piece's bytes, so the piece stays at the front until the
  // callback. Send may append meanwhile, since `push_back` on a deque leaves references to its
  // elements valid.
  asio::async_write(_stream, asio::buffer(_pieces.front().bytes),
                    [self = shared_from_this()](const asio::error_code& error, size_t) {
                      self->_isWriting = false;
                      self->_pieces.pop_front();
                      if (!error) {
                        self->Write();
                      }
                    });
}

GameServer::GameServer(uint16_t port, std::shared_ptr<const Identity> identity)
    : _state(std::make_unique<State>(port, identity ? std::move(identity) : std::make_shared<Identity>())) {}
GameServer::~GameServer() = default;

std::string GameServer::Uri() const { return "tls://localhost:" + std::to_string(_state->port); }
const std::filesystem::path& GameServer::Certificate() const { return _state->identity->File(); }

// The text is parsed once, here, so an unknown command throws to the caller and not at the first
// request. The handler then gives the same bytes whatever the request says.
void GameServer::On(int module, int command, const std::string& answer) {
  const std::string name = protocol::CommandName(module, command);
  const auto* type = protocol::FindExchange(module, command).answer;
  if (!type) {
    throw std::runtime_error("There is no command " + name);
  }
  const std::unique_ptr<google::protobuf::Message> message(type->New());
  ReadText(answer, name, *message);
  SetHandler(module, command, [bytes = protocol::WriteMessage(*message)](std::string_view) { return bytes; });
}

void GameServer::SetHandler(int module, int command, Handler handler) {
  _state->Do([&] { _state->handlers[{module, command}] = std::move(handler); });
}

void GameServer::Push(int module, int push, const google::protobuf::Message& message) {
  Push(module, push, protocol::WriteMessage(message));
}
void GameServer::Push(int module, int push, std::string_view content) {
  SendRaw(PushPacket(module, push, content));
}

void GameServer::SetFaults(const Faults& faults) {
  // Pieces already queued keep their size and time. Clearing `isHolding` this way leaves the held
  // commands waiting; only Release answers them.
  _state->Do([&] { _state->faults = faults; });
}

void GameServer::Release() {
  _state->Do([&] {
    _state->faults.isHolding = false;
    // The list is emptied before the first answer, because a handler may call Release itself and
    // would otherwise answer the same commands again.
    for (const auto& [line, command] : std::exchange(_state->held, {})) {
      if (const auto alive = line.lock()) {
        alive->Answer(command);
      }
    }
  });
}

void GameServer::SendRaw(std::string bytes) {
  _state->Do([&] {
    for (const auto& line : _state->lines) {
      line->Send(bytes);
    }
  });
}

void GameServer::Cut() {
  // End only starts or cancels operations; their callbacks run later, so no line leaves the set
  // during this loop.
  _state->Do([&] {
    for (const auto& line : _state->lines) {
      line->End();
    }
  });
}

void GameServer::Reset() {
  _state->Do([&] {
    for (const auto& line : _state->lines) {
      line->End(true);
    }
  });
}

void GameServer::Disconnect(int code) {
  // Goes out as four raw bytes in the machine's own order: 5 is 05 00 00 00 on a little-endian
  // one. Cut ends the lines behind their queues, so the push still leaves first, even when
  // delayed.
  const auto number = static_cast<int32_t>(code);
  Push(protocol::consts::SYSTEM, protocol::system::CONNECTION_CLOSED,
       std::string_view(reinterpret_cast<const char*>(&number), sizeof(number)));
  Cut();
}

void GameServer::Refuse() {
  _state->Do([&] { _state->acceptor.close(); });
}
void GameServer::Accept() {
  _state->Do([&] {
    // If it is still open, listening again would bind a port that is in use.
    if (!_state->acceptor.is_open()) {
      _state->Listen(_state->port);
    }
  });
}

std::vector<Command> GameServer::Received() const {
  return _state->Do([&] { return _state->received; });
}
int GameServer::ConnectionCount() const {
  return _state->Do([&] { return _state->connectionCount; });
}

}  // namespace practice
