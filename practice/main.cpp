#include <csignal>
#include <cstdio>
#include <exception>

#include "practice/ContentServer.h"
#include "practice/GameServer.h"
#include "practice/Identity.h"
#include "practice/Player.h"

namespace {

constexpr uint16_t GAME_PORT = 7443;
constexpr uint16_t CONTENT_PORT = 7444;

void Serve(const char* certificate) {
  // Blocked before the first thread begins, so that only the wait below takes them.
  sigset_t ends;
  sigemptyset(&ends);
  sigaddset(&ends, SIGINT);
  sigaddset(&ends, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);

  const auto identity = std::make_shared<practice::Identity>(certificate);
  practice::GameServer game(GAME_PORT, identity);
  practice::ScriptPlayer(game);
  const practice::ContentServer content(".", game.Uri(), CONTENT_PORT, identity);
  std::printf("Game: %s\nContent: %s\nTo be trusted: %s\n", game.Uri().c_str(), content.Uri().c_str(),
              certificate);
  std::fflush(stdout);
  int received = 0;
  sigwait(&ends, &received);
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) {
    std::fputs(
        "practice_server FILE\n\nServes the practice game until it is told to end, from the project's "
        "folder.\n"
        "FILE is written: the certificate that the client has to trust.\n",
        stderr);
    return 2;
  }
  try {
    Serve(arguments[1]);
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "error: %s\n", error.what());
    return 1;
  }
}
