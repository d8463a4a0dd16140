/*
 * Compares what messages from the server cost at each stage of their way. BareMessages only
 * parses, DecodedFrames cuts a byte stream into packets, and DispatchedFrames takes that stream
 * through a real connection to a handler. All three work on the same 10,000 copies of Turn, so
 * their rates per item can be set side by side. RoundTrip and BareEcho form a second pair: one
 * command with its answer through the game's connection, against a plain TLS echo.
 */
#include <benchmark/benchmark.h>
#include <google/protobuf/message.h>

#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/read.hpp>
#include <asio/ssl.hpp>
#include <asio/write.hpp>
#include <thread>

#include "bench/ThreadTime.h"
#include "engine/MainThread.h"
#include "engine/testing/TestEngine.h"
#include "net/PacketDecoder.h"
#include "net/ServerConnection.h"
#include "net/SrvCommand.h"
#include "practice/server/GameServer.h"
#include "practice/server/Identity.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModBalance.pb.h"
#include "protocol/ModCombat.pb.h"

namespace {

using namespace protocol;
using asio::ip::tcp;
using enum consts::Services;

constexpr int COUNT = 10'000;

/// What a turn of a fight brings.
combat::ProtoFieldChangedEvt Turn() {
  // The message is filled by reflection, so no field is named here. Each repeated field of
  // messages gets 20 rows, and each single uint32 in a row gets 1 to 20 by its row. Other fields
  // keep their defaults, and nested messages are not entered.
  combat::ProtoFieldChangedEvt turn;
  const auto& reflection = *turn.GetReflection();
  for (int i = 0; i < turn.GetDescriptor()->field_count(); ++i) {
    const auto* field = turn.GetDescriptor()->field(i);
    for (int row = 0; field->is_repeated() && row < 20; ++row) {
      if (field->cpp_type() == google::protobuf::FieldDescriptor::CPPTYPE_MESSAGE) {
        auto* cell = reflection.AddMessage(&turn, field);
        for (int j = 0; j < cell->GetDescriptor()->field_count(); ++j) {
          const auto* part = cell->GetDescriptor()->field(j);
          if (!part->is_repeated() && part->cpp_type() == google::protobuf::FieldDescriptor::CPPTYPE_UINT32) {
            cell->GetReflection()->SetUInt32(cell, part, 1 + row);
          }
        }
      }
    }
  }
  return turn;
}

void BareMessages(benchmark::State& state) {
  const std::string content = Turn().SerializeAsString();
  for (auto _ : state) {
    // The vector keeps all the messages of a round alive together, and freeing them at the end of
    // the round is timed as well.
    std::vector<std::shared_ptr<google::protobuf::Message>> messages;
    for (int i = 0; i < COUNT; ++i) {
      messages.push_back(std::make_shared<combat::ProtoFieldChangedEvt>());
      messages.back()->ParseFromArray(content.data(), static_cast<int>(content.size()));
    }
    benchmark::DoNotOptimize(messages);
  }
  state.SetItemsProcessed(state.iterations() * COUNT);
  state.counters["bytes"] = static_cast<double>(content.size());
}
BENCHMARK(BareMessages)->UseRealTime();

std::string Stream() {
  std::string stream;
  for (int i = 0; i < COUNT; ++i) {
    // Packets are joined with nothing between them, so the decoder has to find the borders itself.
    stream += practice::PushPacket(STONE_GAME, combat::FIELD_CHANGED, Turn().SerializeAsString());
  }
  return stream;
}

/// A line that is open, as the game has it.
struct OpenLine {
  OpenLine() {
    // The members exist before this body runs: the engine first, then the server, then a
    // connection that is given the server's certificate. The address must be set before Run, and
    // frames are run until the line is open, so a benchmark never times the handshake.
    connection->SetUri(server.Uri());
    connection->Run();
    engine.RunUntil([&] { return connection->CurrentState().State == ConnectionStates::OPEN; });
  }

  TestEngine engine;
  practice::GameServer server;
  Ref<ServerConnection> connection = Make<ServerConnection>(server.Certificate());
};

void DecodedFrames(benchmark::State& state) {
  const std::string stream = Stream();
  for (auto _ : state) {
    PacketDecoder decoder;
    std::vector<Received> received;
    // A TLS record carries at most 16 KB, so the decoder gets pieces of that size. A stream of
    // 40,000 bytes would come as 16,384, 16,384 and 7,232, since substr shortens the last one.
    // Packets may be split between two pieces, which is why one decoder must read them all in
    // order.
    constexpr size_t RECORD = 16 << 10;
    for (size_t place = 0; place < stream.size(); place += RECORD) {
      decoder.Read(std::string_view(stream).substr(place, RECORD), received);
    }
    benchmark::DoNotOptimize(received);
  }
  state.SetItemsProcessed(state.iterations() * COUNT);
}
BENCHMARK(DecodedFrames)->UseRealTime();

/// The whole way: socket, decryption, decoding, the post to the main thread, the handler. `main_ns` is what a
/// packet costs the main thread, without its waiting; with what decoding takes it stays near a bare message.
void DispatchedFrames(benchmark::State& state) {
  OpenLine line;
  const std::string stream = Stream();
  int heard = 0;
  double seconds = 0;
  line.connection->AddServiceEventHandler(STONE_GAME, [&](const SrvAnswer&) { ++heard; });
  for (auto _ : state) {
    heard = 0;
    line.server.SendRaw(stream);
    while (heard < COUNT) {
      const int before = heard;
      const double begin = ThreadTime();
      MainThread::RunPosted();
      // Only turns that brought packets to the handler are counted; empty polls are the waiting
      // that main_ns leaves out.
      seconds += heard > before ? ThreadTime() - begin : 0;
    }
  }
  state.SetItemsProcessed(state.iterations() * COUNT);
  // Seconds become nanoseconds for one packet: 0.05 s over 5 rounds is 1000 ns.
  state.counters["main_ns"] =
      1e9 * seconds / static_cast<double>(state.iterations()) / static_cast<double>(COUNT);
}
BENCHMARK(DispatchedFrames)->UseRealTime();

void RoundTrip(benchmark::State& state) {
  OpenLine line;
  for (auto _ : state) {
    // The callback holds a reference to this flag. The loop below does not leave the round before
    // the flag is set, so the reference is still valid when the callback runs.
    bool isAnswered = false;
    auto command = Make<SrvCommand>(BALANCE, balance::GET_USER_BALANCE, nullptr);
    command->SetCallback(balance::ProtoGetUserBalanceAns::default_instance(),
                         [&](SrvCommand&, const auto&) { isAnswered = true; });
    line.connection->Push(command);
    while (!isAnswered) {
      MainThread::RunPosted();
    }
  }
}
BENCHMARK(RoundTrip)->UseRealTime();

/// The same bytes by the bare library, both ends waiting in blocking calls.
void BareEcho(benchmark::State& state) {
  const practice::Identity identity;
  asio::io_context io;
  asio::ssl::context serverTls(asio::ssl::context::tls_server);
  serverTls.use_certificate_chain(asio::buffer(identity.Certificate()));
  serverTls.use_private_key(asio::buffer(identity.Key()), asio::ssl::context::pem);
  // Port 0 lets the system pick a free one, which the client then reads from local_endpoint. The
  // acceptor listens from here on, so the client may connect before the thread reaches accept.
  tcp::acceptor acceptor(io, {asio::ip::address_v4::loopback(), 0});
  std::array<char, 14> bytes{};
  std::thread echo([&] {
    asio::ssl::stream<tcp::socket> stream(acceptor.accept(), serverTls);
    // Without this, small writes could be held back to be joined with later ones, and the delay
    // would be measured instead of the library.
    stream.next_layer().set_option(tcp::no_delay(true));
    stream.handshake(asio::ssl::stream_base::server);
    // It must be as long as the client's array: both ends read until their buffer is full, so a
    // longer one would leave them waiting for each other.
    std::array<char, 14> received{};
    asio::error_code error;
    while (!error) {
      asio::read(stream, asio::buffer(received), error);
      asio::write(stream, asio::buffer(received), error);
    }
  });
  {
    asio::ssl::context tls(asio::ssl::context::tls_client);
    asio::ssl::stream<tcp::socket> stream(io, tls);
    stream.next_layer().connect(acceptor.local_endpoint());
    stream.next_layer().set_option(tcp::no_delay(true));
    stream.handshake(asio::ssl::stream_base::client);
    for (auto _ : state) {
      asio::write(stream, asio::buffer(bytes));
      asio::read(stream, asio::buffer(bytes));
    }
  }
  // The client's stream is gone with its scope by now. Its closed socket is what ends the echo
  // loop; with the stream still open, this join would wait forever.
  echo.join();
}
BENCHMARK(BareEcho)->UseRealTime();

}  // namespace
