/*
 * Runs an HTTPS server on a thread of its own, from the constructor's end to the destructor. The
 * static data are packed once at the start and served under a name made from their hash, while
 * each bundle is made anew when it is asked for. The constructor sets up the routes, binds the
 * port and only then starts the thread, so Uri() has the real port as soon as the object exists.
 */
#include "practice/ContentServer.h"

#include <fmt/format.h>
#include <httplib.h>

#include <nlohmann/json.hpp>
#include <thread>

#include "practice/Bundles.h"
#include "practice/Identity.h"
#include "practice/StaticData.h"
#include "protocol/Dic.pb.h"

namespace practice {
namespace {

// Parses both PEM texts and hands them to the context, which takes references of its own; the
// pointers here may therefore free theirs. A text that can't be parsed gives null, and the result
// is false.
bool UseIdentity(SSL_CTX& context, const Identity& identity) {
  const auto read = [](const std::string& text, auto reader) {
    const std::unique_ptr<BIO, decltype(&BIO_free)> bio(
        BIO_new_mem_buf(text.data(), static_cast<int>(text.size())), &BIO_free);
    return reader(bio.get(), nullptr, nullptr, nullptr);
  };
  const std::unique_ptr<X509, decltype(&X509_free)> certificate(
      read(identity.Certificate(), PEM_read_bio_X509), &X509_free);
  const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(read(identity.Key(), PEM_read_bio_PrivateKey),
                                                                &EVP_PKEY_free);
  return SSL_CTX_use_certificate(&context, certificate.get()) == 1 &&
         SSL_CTX_use_PrivateKey(&context, key.get()) == 1;
}

}  // namespace

struct ContentServer::State {
  explicit State(std::shared_ptr<const Identity> madeIdentity)
      : identity(std::move(madeIdentity)),
        server([this](SSL_CTX& context) { return UseIdentity(context, *identity); }) {}

  // It must stay above `server`: members are made in this order, and the server's constructor
  // already calls the lambda that reads the identity.
  const std::shared_ptr<const Identity> identity;
  httplib::SSLServer server;
  std::string dataName;
  int port = 0;
  std::thread thread;
};

ContentServer::ContentServer(const std::filesystem::path& root, std::string gameServer, uint16_t port,
                             std::shared_ptr<const Identity> identity)
    : _state(std::make_unique<State>(identity ? std::move(identity) : std::make_shared<Identity>())) {
  httplib::SSLServer& server = _state->server;
  const std::string data = PackStaticData(ReadStaticData(root / "practice/data"));
  // Connections are dear: the client keeps a few for hundreds of pictures.
  server.set_keep_alive_max_count(1000);
  // The same data give the same name in the next run of this program, and changed data another
  // one.
  _state->dataName = fmt::format("practice-{:x}", std::hash<std::string>()(data));
  server.Get("/" + (DATA_PATH + _state->dataName), [data](const auto&, httplib::Response& answer) {
    answer.set_content(data, "application/octet-stream");
  });
  server.Get("/boot", [gameServer](const httplib::Request& request, httplib::Response& answer) {
    const nlohmann::ordered_json boot{{"endpoint", gameServer},
                                      {"server", "practice"},
                                      {"client_ip", request.remote_addr},
                                      {"country", "RU"}};
    answer.set_content(boot.dump(), "application/json");
  });
  server.Get(R"(/android/bundles/(.+)\.engine3d)",
             [assets = root / "assets"](const httplib::Request& request, httplib::Response& answer) {
               if (const auto bundle = MakeBundle(request.matches[1].str(), assets)) {
                 answer.set_content(*bundle, "application/zip");
               } else {
                 answer.status = 404;
               }
             });
  // A given port becomes -1 if it can't be bound, and a failed search for a free one is negative
  // too, so a single check below covers both.
  _state->port =
      port ? (server.bind_to_port("127.0.0.1", port) ? port : -1) : server.bind_to_any_port("127.0.0.1");
  // The throw comes before the thread starts. Destroying a std::thread that still runs would end
  // the program.
  if (_state->port <= 0) {
    throw std::runtime_error("The content server's port is taken");
  }
  _state->thread = std::thread([&server] { server.listen_after_bind(); });
  // Before that it can't be stopped.
  while (!server.is_running()) {
    std::this_thread::yield();
  }
}

ContentServer::~ContentServer() {
  // stop() makes listen_after_bind() return, which ends the thread. It has to be joined before the
  // state goes, because it works on the server in there.
  _state->server.stop();
  _state->thread.join();
}

std::string ContentServer::Uri() const { return "https://localhost:" + std::to_string(_state->port) + "/"; }
const std::string& ContentServer::DataName() const { return _state->dataName; }
const std::filesystem::path& ContentServer::Certificate() const { return _state->identity->File(); }

}  // namespace practice
