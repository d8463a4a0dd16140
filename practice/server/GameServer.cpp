/*
 * Runs a TLS server on loopback, with its sockets, timers and handlers all on one thread;
 * `State::Do` brings work from other threads onto it. Bytes go from `Read` through `TakeCommand`
 * to `Answer`, which looks up a handler and queues a packet, and `Write` drains that queue one
 * piece at a time. `present` says for whom the server works, and `Present` sets it and puts it
 * back. When a batch of work is over, `State::Keep` writes the remembered objects, unless put-off
 * calls are still to come.
 */
#include "practice/server/GameServer.h"

#include <algorithm>
#include <array>
#include <asio/basic_waitable_timer.hpp>
#include <asio/bind_executor.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/post.hpp>
#include <asio/ssl.hpp>
#include <asio/steady_timer.hpp>
#include <asio/write.hpp>
#include <atomic>
#include <deque>
#include <future>
#include <map>
#include <optional>
#include <set>
#include <thread>

#include "engine/Log.h"
#include "practice/server/Identity.h"
#include "practice/server/KeptGame.h"
#include "practice/server/ReadText.h"
#include "practice/server/WorldClock.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModSystem.pb.h"
#include "protocol/Modules.h"

using asio::ip::tcp;

namespace practice {
namespace {

using WorldTimer = asio::basic_waitable_timer<WorldClock>;

// Chain and key are parsed here from PEM text in memory, so a pair that OpenSSL can't read throws
// while the server is being built.
asio::ssl::context MakeTlsContext(const Identity& identity) {
  asio::ssl::context context(asio::ssl::context::tls_server);
  context.use_certificate_chain(asio::buffer(identity.Certificate()));
  context.use_private_key(asio::buffer(identity.Key()), asio::ssl::context::pem);
  return context;
}

/// Gives the same answer each time.
Handler FixedHandler(int module, int command, const std::string& answer) {
  // The text becomes bytes here, once. An unknown command therefore throws at the call that sets
  // the answer, not when a client asks.
  const std::string name = protocol::CommandName(module, command);
  const auto* type = protocol::FindExchange(module, command).answer;
  if (!type) {
    throw std::runtime_error("There is no command " + name);
  }
  const std::unique_ptr<google::protobuf::Message> message(type->New());
  ReadText(answer, name, *message);
  return [bytes = protocol::WriteMessage(*message)](std::string_view) { return bytes; };
}

}  // namespace

// Held by the `Timer` and its copies. The waiting callback has only a weak pointer, so dropping or
// replacing the last of them destroys the clock and the call never comes.
struct Timer::Task {
  std::function<void()> call;
  WorldTimer clock;
};

// The call is taken out before it runs, so this is false already within the call.
bool Timer::IsOn() const { return _task && _task->call; }
uint64_t Timer::Left() const {
  // Rounded up, so that 0.2 ms left is told as 1 and 0 means really over. What is overdue would be
  // negative and turn into a huge unsigned number, hence the floor of 0.
  const auto left = _task ? _task->clock.expiry() - WorldClock::now() : WorldClock::duration::zero();
  return static_cast<uint64_t>(
      std::max<int64_t>(std::chrono::ceil<std::chrono::milliseconds>(left).count(), 0));
}

// Only for a timer that `At` or `After` has made. Negative while the time is still to come.
std::chrono::milliseconds Timer::Late() const {
  return std::chrono::floor<std::chrono::milliseconds>(WorldClock::now() - _task->clock.expiry());
}

/// One client. Lives as long as its socket has something to do.
class GameServer::Line : public std::enable_shared_from_this<Line> {
 public:
  Line(State& state, tcp::socket socket);

  void Run();
  void Send(std::string packet);
  void Answer(const Command& command);
  /// Behind what was sent.
  void End(bool isReset = false);
  /// Tells the client why, then ends.
  void Dismiss(int32_t code);

  uint64_t Player() const { return _player; }
  // A second login on the same line replaces the first; after it, commands with the earlier
  // session pass only if they are free.
  void LogIn(uint64_t player, const std::string& session) {
    _player = player;
    _session = session;
  }
  // False as soon as an end is asked for, even while queued pieces are still leaving.
  bool IsOpen() const { return !_isEnding; }

 private:
  struct Piece {
    WorldClock::time_point due;
    std::string bytes;
  };

  template <class F>
  void Try(F work);
  void Read();
  void HandleRead(size_t size);
  void Write();
  void WriteNow();

  bool MayAsk(const Command& command) const;

  State& _state;
  asio::ssl::stream<tcp::socket> _stream;
  WorldTimer _timer;
  // A write reads straight from the front piece, so that one is popped only when the write is
  // over. Pushing behind it doesn't move it in a deque.
  std::deque<Piece> _pieces;
  std::string _input;
  uint64_t _player = 0;
  std::string _session;
  // A member, since an asynchronous read fills it after `Read` has returned.
  std::array<char, 16 << 10> _buffer;
  /// Also until the handshake is over: nothing may be written before.
  bool _isWriting = true;
  bool _isEnding = false;
  bool _isReset = false;
};

/// Belongs to the server's thread.
struct GameServer::State {
  /// Module and command.
  using CommandKey = std::pair<int, int>;

  /// Whom the server works for, as long as this lives.
  class Present {
   public:
    // Scopes nest: the player before comes back at the end, also when the work throws. A `LogIn`
    // inside changes `present` only until then.
    Present(State& state, uint64_t player) : _state(state), _before(std::exchange(state.present, player)) {}
    ~Present() { _state.present = _before; }
    Present(const Present&) = delete;

   private:
    State& _state;
    const std::optional<uint64_t> _before;
  };

  State(uint16_t wantedPort, std::shared_ptr<const Identity> madeIdentity)
      : identity(std::move(madeIdentity)), tls(MakeTlsContext(*identity)) {
    Listen(wantedPort);
    // Read back, since a wanted port of 0 lets the system choose. `Uri` tells this one, and
    // `GameServer::Accept` listens on it again.
    port = acceptor.local_endpoint().port();
    Wake();
    thread = std::thread([this] {
      // Without it `run` would return as soon as nothing was pending, and a later `Do` would wait
      // forever.
      const auto work = asio::make_work_guard(io);
      io.run();
    });
  }
  void Listen(uint16_t wantedPort) {
    acceptor = tcp::acceptor(io, {asio::ip::address_v4::loopback(), wantedPort});
    Accept();
  }
  void Accept() {
    // Each accept starts the next. An error, as when `Refuse` closes the acceptor, ends the chain
    // until `Listen` begins a new one.
    acceptor.async_accept([this](const asio::error_code& error, tcp::socket socket) {
      if (error) {
        return;
      }
      const auto line = std::make_shared<Line>(*this, std::move(socket));
      lines.insert(line);
      line->Run();
      Accept();
    });
  }

  /// Runs it on the server's thread and waits for it.
  template <class F>
  auto Do(F work) {
    // Posted from the server's own thread, the work would wait for itself. Run directly, it leaves
    // `Keep` to whatever is already running there.
    if (std::this_thread::get_id() == thread.get_id()) {
      return work();
    }
    std::packaged_task<decltype(work())()> task(std::move(work));
    auto result = task.get_future();
    // The result is ready before `Keep` begins, so the return of `Do` doesn't mean that the file
    // has been written.
    asio::post(io, [this, &task] {
      task();
      Keep();
    });
    // What the work throws comes out here, in the caller's thread.
    return result.get();
  }

  ~State() {
    // Each empty `Do` queues behind the calls posted so far. They may put off more, hence the
    // loop. `putOff` is atomic because this thread reads it while the server's thread counts.
    while (kept && putOff > 0) {
      // That is kept, too.
      Do([] {});
    }
    // The handler that is running finishes and no other starts; after `join` nobody else touches
    // the members.
    io.stop();
    thread.join();
  }

  /// The computer may have slept: then the client has missed what was due meanwhile, and has to ask anew. The
  /// timers don't hear of it by themselves either, and are looked at with this one. It has a clock that never
  /// jumps: on theirs it would stand behind all that is overdue, and wake nobody.
  void Wake() {
    const auto now = WorldClock::now();
    // This comes round each second, so a busy moment stays far below the limit, while a gap of 61
    // seconds ends every line.
    if (now - awake > std::chrono::minutes(1)) {
      for (const auto& line : lines) {
        line->End();
      }
    }
    awake = now;
    // Setting a new time cancels a wait under way, whose callback then gets an error and stops. So
    // a `Wake` from `Sleep` doesn't start a second round beside the first.
    watch.expires_after(std::chrono::seconds(1));
    watch.async_wait([this](const asio::error_code& error) {
      if (!error) {
        Wake();
      }
    });
  }

  /// Between a handler and what it has put off, half a purchase is missing.
  void Keep() {
    // With three calls put off, the first two end with `putOff` at 2 and 1 and write nothing; the
    // third finds 0 and writes.
    if (kept && putOff == 0) {
      kept->Write(remembered);
    }
  }

  // An answer for now wins even over a later `On`. The result is empty if there is no handler,
  // which `Answer` turns into an empty message.
  Handler HandlerOf(const CommandKey& command) const {
    for (const auto* all : {&passing, &handlers}) {
      if (const auto found = all->find(command); found != all->end()) {
        return found->second;
      }
    }
    return {};
  }

  // A line that hasn't logged in sets `present` to 0, which is a value: `latest` counts only
  // outside of any scope.
  uint64_t Player() const { return present.value_or(latest); }
  /// What was put off, for whom it was put off.
  void Run(uint64_t player, const std::function<void()>& call) {
    // There is no line to end here, so a fault is logged and goes no further; out of `io.run` it
    // would end the whole process. What the call changed before it threw is kept all the same.
    const Present scope(*this, player);
    try {
      call();
    } catch (const std::exception& error) {
      Log::Error(std::string("Practice server: ") + error.what());
    }
    Keep();
  }

  // Must stay before `tls`, which is made from it: members are initialized in the order of their
  // declaration.
  const std::shared_ptr<const Identity> identity;
  // Members are destroyed in reverse order, so lines and remembered objects with their timers,
  // declared further down, go while this still exists.
  asio::io_context io{1};
  asio::ssl::context tls;
  tcp::acceptor acceptor{io};
  asio::steady_timer watch{io};
  WorldClock::time_point awake = WorldClock::now();
  uint16_t port = 0;
  std::thread thread;

  std::map<CommandKey, Handler> handlers;
  /// They go before the others, and end with the faults.
  std::map<CommandKey, Handler> passing;
  /// Those whose next one gets lost, and the one whose answer does.
  std::set<CommandKey> unsaid;
  std::optional<CommandKey> unheard;
  std::set<std::shared_ptr<Line>> lines;
  std::vector<Command> received;
  std::vector<std::pair<std::weak_ptr<Line>, Command>> held;
  Faults faults;
  int connectionCount = 0;

  // Empty until `AskForSession`; then everybody may ask for everything.
  std::function<bool(int module, int command)> isFree;
  Line* asking = nullptr;
  std::optional<uint64_t> present;
  uint64_t latest = 0;
  int sessions = 0;
  double pace = 1;
  KeptGame::Objects remembered;
  std::unique_ptr<KeptGame> kept;
  /// Calls that only wait for the present one to be over.
  std::atomic<int> putOff = 0;
};

GameServer::Line::Line(State& state, tcp::socket socket)
    : _state(state), _stream(std::move(socket), state.tls), _timer(state.io) {
  // Otherwise the system may hold small packets back to join them, and pieces would not leave one
  // by one.
  _stream.next_layer().set_option(tcp::no_delay(true));
}

void GameServer::Line::Run() {
  // No operation is started, so only the set of lines keeps the socket open, and the client waits
  // for its handshake.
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
                            // Has to come before the greeting: while the flag is set, `Write`
                            // returns at once and nothing would start the queue.
                            self->_isWriting = false;
                            self->Send(self->_state.faults.greeting);
                            self->Read();
                          });
}

void GameServer::Line::Read() {
  _stream.async_read_some(asio::buffer(_buffer),
                          [self = shared_from_this()](const asio::error_code& error, size_t size) {
                            // Also the usual way out, when the client has closed. Without a
                            // further read and out of the set, the line goes with its last
                            // callback.
                            if (error) {
                              self->_state.lines.erase(self);
                              return;
                            }
                            self->HandleRead(size);
                            self->Read();
                          });
}

void GameServer::Line::HandleRead(size_t size) {
  // Reading goes on until the client closes, but what comes meanwhile is neither recorded nor
  // answered.
  if (_isEnding) {
    return;
  }
  _input.append(_buffer.data(), size);
  Try([this] {
    while (auto command = TakeCommand(_input)) {
      // `erase` asks and uses up the loss in one step, so the next command of this kind gets
      // through. It comes before `received`, which must not show a lost command.
      if (_state.unsaid.erase({command->module, command->id}) > 0) {
        End();
        // What came behind it is lost, too.
        return;
      }
      _state.received.push_back(*command);
      if (_state.faults.isHolding) {
        // Held commands count as received. The weak pointer lets a line go meanwhile; its commands
        // are then never carried out.
        _state.held.emplace_back(weak_from_this(), std::move(*command));
      } else {
        Answer(*command);
      }
    }
  });
  // Once for all commands of this read, and after a fault, too.
  _state.Keep();
}

// Once sessions are asked for, a command needs a login on this very line and the session id from
// it. After a reconnect the old id alone is not enough, unless the command is free.
bool GameServer::Line::MayAsk(const Command& command) const {
  return !_state.isFree || (_player && command.sessionId == _session) ||
         _state.isFree(command.module, command.id);
}

void GameServer::Line::Answer(const Command& command) {
  if (!MayAsk(command)) {
    Dismiss(protocol::system::SESSION_TIMEOUT);
    return;
  }
  const State::Present scope(_state, _player);
  // `LogIn` needs to know which line the running handler answers.
  _state.asking = this;
  // Copied, since it may replace itself.
  const Handler handler = _state.HandlerOf({command.module, command.id});
  // `Release` comes here without the `Try` of `HandleRead`, so faults of the handler are caught
  // here as well.
  Try([&] {
    const std::string answer = handler ? handler(command.payload) : std::string();
    // Looked at after the handler has run: its effects stay, and pushes it made still leave before
    // the end.
    if (_state.unheard == std::pair(command.module, command.id)) {
      _state.unheard.reset();
      End();
    } else {
      Send(AnswerPacket(command.index, answer));
    }
  });
}

// A fault costs only the line it happened on; the server and the other lines go on.
template <class F>
void GameServer::Line::Try(F work) {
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
  // With a piece size of 4, a packet of 10 bytes leaves as 4, 4 and 2. With 0 the step is the
  // packet's own size; for an empty packet the loop doesn't begin, so a step of 0 does no harm.
  const size_t pieceSize = _state.faults.pieceSize ? _state.faults.pieceSize : packet.size();
  for (size_t place = 0; place < packet.size(); place += pieceSize) {
    // The queue keeps its order: after the delay has been shortened, a new piece still waits
    // behind older ones that are due later.
    _pieces.push_back({WorldClock::now() + _state.faults.delay, packet.substr(place, pieceSize)});
  }
  Write();
}

// Only marks the end; `Write` closes the socket when the queue is empty. A reset once asked for is
// not taken back by a later plain end.
void GameServer::Line::End(bool isReset) {
  _isEnding = true;
  _isReset |= isReset;
  Write();
}

void GameServer::Line::Dismiss(int32_t code) {
  // The code goes as four raw bytes in this machine's order. It has to be sent before `End`, after
  // which `Send` drops everything.
  Send(PushPacket(protocol::consts::SYSTEM, protocol::system::CONNECTION_CLOSED,
                  {reinterpret_cast<const char*>(&code), sizeof(code)}));
  End();
}

void GameServer::Line::Write() {
  // One write at a time is all that the stream allows. Whoever finds the flag set may leave, since
  // the end of the running write calls this again.
  if (_isWriting) {
    return;
  }
  if (_pieces.empty()) {
    asio::error_code ignored;
    if (_isReset) {
      // Lingering for 0 seconds makes `close` throw the connection away with a reset instead of an
      // orderly end.
      _stream.next_layer().set_option(tcp::socket::linger(true, 0), ignored);
      _stream.next_layer().close(ignored);
    } else if (_isEnding) {
      // Closing it with something unread would be a reset.
      _stream.next_layer().shutdown(tcp::socket::shutdown_send, ignored);
    }
    return;
  }
  // Set while waiting for the timer as well, or the next `Send` would begin a second wait for the
  // same piece.
  _isWriting = true;
  if (_pieces.front().due <= WorldClock::now()) {
    WriteNow();
    return;
  }
  _timer.expires_at(_pieces.front().due);
  _timer.async_wait([self = shared_from_this()](const asio::error_code&) { self->WriteNow(); });
}

void GameServer::Line::WriteNow() {
  asio::async_write(_stream, asio::buffer(_pieces.front().bytes),
                    [self = shared_from_this()](const asio::error_code& error, size_t) {
                      // Cleared before `Write`, which would return at once otherwise. After an
                      // error the rest of the queue stays unsent.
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

// By name, not by address: the certificate is made for "localhost".
std::string GameServer::Uri() const { return "tls://localhost:" + std::to_string(_state->port); }
const std::filesystem::path& GameServer::Certificate() const { return _state->identity->File(); }

void GameServer::On(int module, int command, const std::string& answer) {
  SetHandler(module, command, FixedHandler(module, command, answer));
}
void GameServer::OnForNow(int module, int command, const std::string& answer) {
  _state->Do([&] { _state->passing[{module, command}] = FixedHandler(module, command, answer); });
}

void GameServer::SetHandler(int module, int command, Handler handler) {
  _state->Do([&] { _state->handlers[{module, command}] = std::move(handler); });
}

bool GameServer::Push(int module, int push, const google::protobuf::Message& message) {
  return Push(module, push, protocol::WriteMessage(message));
}
bool GameServer::Push(int module, int push, std::string_view content) {
  return _state->Do([&] {
    bool isHeard = false;
    // A player may have several lines, and each open one gets it. Where nobody logs in, both sides
    // are 0 and all open lines hear it.
    for (const auto& line : _state->lines) {
      if (line->IsOpen() && line->Player() == _state->Player()) {
        line->Send(PushPacket(module, push, content));
        isHeard = true;
      }
    }
    return isHeard;
  });
}

void GameServer::PushBehind(int module, int push, const google::protobuf::Message& message) {
  // Turned into bytes now, so the caller may change or drop the message before it leaves.
  Later({}, [this, module, push, bytes = protocol::WriteMessage(message)] { Push(module, push, bytes); });
}

uint64_t GameServer::Player() const {
  return _state->Do([&] { return _state->Player(); });
}

std::string GameServer::LogIn(uint64_t player) {
  std::string session = "practice-" + std::to_string(++_state->sessions);
  // Only from within a handler: `asking` is the line whose command is being answered.
  _state->asking->LogIn(player, session);
  // `present` serves the rest of this handler, `latest` what later runs outside of any scope.
  _state->present = _state->latest = player;
  return session;
}

void GameServer::AskForSession(std::function<bool(int module, int command)> isFree) {
  _state->Do([&] { _state->isFree = std::move(isFree); });
}

void GameServer::Do(const std::function<void()>& work) { _state->Do(work); }
void GameServer::DoFor(uint64_t player, const std::function<void()>& work) {
  _state->Do([&] {
    const State::Present scope(*_state, player);
    work();
  });
}

void GameServer::DoForPresent(const std::function<void()>& work) {
  _state->Do([&] {
    // Collected before any work runs: a player with two lines gets one turn, and work that ends
    // lines takes no turn from the others.
    std::set<uint64_t> players;
    for (const auto& line : _state->lines) {
      if (line->Player() && line->IsOpen()) {
        players.insert(line->Player());
      }
    }
    for (const uint64_t player : players) {
      DoFor(player, work);
    }
  });
}

void GameServer::Later(std::chrono::milliseconds delay, std::function<void()> call) {
  // The player is settled now; when the call runs, `present` will be another's or empty.
  auto run = [state = _state.get(), player = Player(), call = std::move(call)] { state->Run(player, call); };
  if (delay == delay.zero()) {
    // A timer would not keep the order of those that are due at once.
    ++_state->putOff;
    asio::post(_state->io, [state = _state.get(), run = std::move(run)] {
      // Counted down before the call, so that `Keep` at the end of `Run` sees only those still
      // waiting, including any that this call puts off.
      --state->putOff;
      run();
    });
    return;
  }
  // The callback holds its own clock, which lives until it fires. Nobody can stop it, unlike a
  // `Timer`, and the pace doesn't change it.
  const auto clock = std::make_shared<WorldTimer>(_state->io, delay);
  clock->async_wait([clock, run = std::move(run)](const asio::error_code&) { run(); });
}

Timer GameServer::After(std::chrono::milliseconds time, std::function<void()> call) {
  return _state->Do([&] {
    // At pace 2, ten seconds take five; at 0.5, twenty. The moment is settled here, so a later
    // `SetPace` leaves running timers as they are.
    return At(WorldClock::now() + std::chrono::duration_cast<WorldClock::duration>(time / _state->pace),
              std::move(call));
  });
}

Timer GameServer::At(WorldClock::time_point due, std::function<void()> call) {
  Timer timer;
  _state->Do([&] {
    timer._task = std::make_shared<Timer::Task>(std::move(call), WorldTimer(_state->io, due));
    // A moment already past comes at once, but through the loop, never within `At`.
    timer._task->clock.async_wait([state = _state.get(), player = _state->Player(),
                                   task = std::weak_ptr(timer._task)](const asio::error_code&) {
      if (const auto alive = task.lock()) {
        // `alive` holds the task through the call, which may therefore replace its own `Timer`.
        state->Run(player, std::exchange(alive->call, nullptr));
      }
    });
  });
  return timer;
}

void GameServer::SetPace(double pace) {
  _state->Do([&] { _state->pace = pace; });
}

void GameServer::Sleep(std::chrono::milliseconds time) {
  _state->Do([&] {
    WorldClock::Move(time);
    // Looks at once instead of up to a second later. Five minutes end the lines; ten seconds are
    // below the limit of `Wake` and leave them.
    _state->Wake();
  });
}

void* GameServer::Remember(uint64_t player, const RememberedClass& known,
                           const std::function<std::shared_ptr<void>()>& make) {
  std::shared_ptr<void>& place = _state->remembered[{player, &known}];
  if (!place) {
    // What the new object does while it is made, such as starting timers, counts for its own
    // player and not for whoever asks.
    const State::Present scope(*_state, player);
    place = make();
  }
  return place.get();
}

void GameServer::Keep(const std::filesystem::path& file, std::function<void(bool isKept)> tell) {
  _state->Do([&] {
    auto kept = std::make_unique<KeptGame>(*this, file, std::move(tell));
    // Read before it is put in place: if this throws, the server's state has no half-read game to
    // write, and the fault reaches the caller.
    kept->Read();
    _state->kept = std::move(kept);
  });
}

void GameServer::SetFaults(const Faults& faults) {
  _state->Do([&] { _state->faults = faults; });
}

void GameServer::LoseAnswer(int module, int command) {
  // Only one at a time: a second call replaces the first, whereas `LoseCommand` collects.
  _state->Do([&] { _state->unheard = {module, command}; });
}

void GameServer::LoseCommand(int module, int command) {
  _state->Do([&] { _state->unsaid.insert({module, command}); });
}

void GameServer::Heal() {
  _state->Do([&] {
    _state->faults = {};
    _state->passing.clear();
    _state->unsaid.clear();
    _state->unheard.reset();
    // Last but for the port, so that held commands get the usual answers, without delay or loss.
    Release();
    Accept();
  });
}

void GameServer::Release() {
  _state->Do([&] {
    _state->faults.isHolding = false;
    // Taken out first, so that a handler that calls `Release` again finds nothing to answer twice.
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
      // Goes through the queue like any packet, so delay and piece size apply here, too.
      line->Send(bytes);
    }
  });
}

void GameServer::Cut() {
  _state->Do([&] {
    for (const auto& line : _state->lines) {
      line->End();
    }
  });
}

void GameServer::Reset() {
  _state->Do([&] {
    for (const auto& line : _state->lines) {
      // The reset comes only after the pieces already queued.
      line->End(true);
    }
  });
}

void GameServer::Disconnect(int code) {
  _state->Do([&] {
    for (const auto& line : _state->lines) {
      line->Dismiss(code);
    }
  });
}

void GameServer::Refuse() {
  _state->Do([&] { _state->acceptor.close(); });
}
void GameServer::Accept() {
  _state->Do([&] {
    // Nothing to do while it is open; a second `Listen` would ask for a port already in use.
    if (!_state->acceptor.is_open()) {
      _state->Listen(_state->port);
    }
  });
}

std::vector<Command> GameServer::Received() const {
  // Copied on the server's thread, so the caller's list doesn't change under it.
  return _state->Do([&] { return _state->received; });
}
int GameServer::ConnectionCount() const {
  return _state->Do([&] { return _state->connectionCount; });
}

}  // namespace practice
