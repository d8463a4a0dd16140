/*
 * Runs the practice game as one process: `main` checks the command line, then `Serve` blocks the
 * signals that end it, loads the identity, starts the game and content servers, and leaves the
 * main thread in a loop that obeys typed lines. Both servers share the one identity, and the
 * content server is built with the game server's address, so the game has to start first. What
 * fails while starting ends in `main` as a message and exit code 1, whereas a refused order is
 * only reported and the loop goes on.
 */
#include <poll.h>
#include <sys/signalfd.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <csignal>
#include <cstdio>
#include <exception>
#include <fstream>
#include <memory>
#include <nlohmann/json.hpp>

#include "practice/content/ContentServer.h"
#include "practice/liveops/News.h"
#include "practice/Player.h"
#include "practice/server/Console.h"
#include "practice/server/GameServer.h"
#include "practice/server/Identity.h"

namespace {

/// Where the client looks by itself.
constexpr uint16_t GAME_PORT = 7443;
constexpr uint16_t CONTENT_PORT = 7444;

constexpr const char* USAGE =
    "practice_server CERTIFICATE [CONFIGURATION [--piped] [--keep FILE]]\n\n"
    "Serves the practice game until it is told to end, from the project's folder, and obeys what is typed "
    "meanwhile: \"help\".\n"
    "Both files are written: the certificate that the client has to trust, and a configuration with which it "
    "finds this server even if the usual ports are taken.\n"
    "  --piped      for scripts: takes free ports, answers each order by a line, and ends with its input\n"
    "  --keep FILE  goes on with the game in this file and keeps it there\n";

struct Servers {
  // Members are initialised in the order of their declaration, so `game` must stay above
  // `content`, which asks it for its address. The scripts are attached last, when both exist.
  Servers(uint16_t gamePort, uint16_t contentPort, const std::shared_ptr<const practice::Identity>& identity)
      : game(std::make_unique<practice::GameServer>(gamePort, identity)),
        content(".", game->Uri(), contentPort, identity) {
    practice::ScriptPlayer(*game, content);
  }
  /// The game's thread reads the tables until it ends.
  ~Servers() { game.reset(); }

  // A pointer, so that the destructor can end the game before `content` goes; by declaration alone
  // the game would be destroyed last.
  std::unique_ptr<practice::GameServer> game;
  practice::ContentServer content;
};

/// Where the usual ports are taken, by another checkout perhaps, free ones do.
std::unique_ptr<Servers> StartAnywhere(const std::shared_ptr<const practice::Identity>& identity) {
  try {
    return std::make_unique<Servers>(GAME_PORT, CONTENT_PORT, identity);
  } catch (const std::exception&) {
    // Whatever made the first try fail leads here, and a second failure goes on to `main`.
    return std::make_unique<Servers>(0, 0, identity);
  }
}

void WriteConfiguration(const char* file, const Servers& servers) {
  // The path is relative to the project's folder; a missing or malformed file makes the parser
  // throw.
  auto configuration = nlohmann::json::parse(std::ifstream("assets/SO/Configuration.json"));
  auto& record = configuration["Record"];
  // If the project's configuration already names this game server, its addresses stay as they are.
  if (record["EndpointUri"] != servers.game->Uri()) {
    record["EndpointUri"] = servers.game->Uri();
    record["CdnUri"] = servers.content.Uri();
    // Without a boot service: the client would keep its answer, which is wrong next time.
    configuration["LaunchAppVars"]["curator_uri"] = "";
    configuration["LaunchAppVars"]["zuk_analytics_uri"] = servers.content.Uri() + "analytics/";
  }
  // This client's players have confirmed their address: so they get codes for other devices.
  configuration["LaunchAppVars"]["email_activated"] = true;
  configuration["LaunchAppVars"]["feedback_form_uri"] = servers.content.Uri() + "feedback";
  std::ofstream(file) << configuration.dump(2);
}

/// Obeys the lines that come in until one of the signals does.
void Obey(practice::GameServer& game, const sigset_t& ends, bool isPiped) {
  // The signals become readable here, so that one `poll` waits for them and for input. They have
  // to be blocked beforehand, or they would take their usual effect instead.
  std::array<pollfd, 2> sources{{{signalfd(-1, &ends, 0), POLLIN, 0}, {STDIN_FILENO, POLLIN, 0}}};
  std::string input;
  // Waits without a limit. A signal is looked at before the input, so lines that come together
  // with it are no longer obeyed.
  while (poll(sources.data(), sources.size(), -1) >= 0 && !sources[0].revents) {
    std::array<char, 4096> bytes;
    const ssize_t size = read(STDIN_FILENO, bytes.data(), bytes.size());
    if (size <= 0) {
      if (isPiped) {
        return;
      }
      // `poll` skips negative descriptors. Without this an input at its end would be reported as
      // ready again and again, and the loop would spin.
      sources[1].fd = -1;
      continue;
    }
    // One read may hold half a line or several: "he" and then "lp\nban 20\nx" give the orders
    // "help" and "ban 20", while "x" waits for its end.
    input.append(bytes.data(), static_cast<size_t>(size));
    for (size_t end; (end = input.find('\n')) != std::string::npos; input.erase(0, end + 1)) {
      std::string answer = "ok";
      try {
        practice::Obey(game, input.substr(0, end));
      } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        const std::string reason = error.what();
        // A script expects one line for each order, so only the first line of the reason is passed
        // on; without a line break `find` gives `npos` and all of it is taken.
        answer = "refused: " + reason.substr(0, reason.find('\n'));
      }
      if (isPiped) {
        std::puts(answer.c_str());
        std::fflush(stdout);
      }
    }
  }
}

void Keep(practice::GameServer& game, const char* file) {
  // One of the `announcements`.
  constexpr uint64_t DISK_IS_FULL = 6;
  game.Keep(file, [&game](bool isKept) {
    isKept ? practice::ForgetNews(game, DISK_IS_FULL) : practice::TellNews(game, DISK_IS_FULL);
  });
}

void Serve(const char* certificate, const char* configuration, bool isPiped, const char* kept) {
  // Blocked before the first thread begins, so that only `Obey` takes them; the last, so that a server in the
  // background of a terminal isn't stopped for listening to it.
  sigset_t ends;
  sigemptyset(&ends);
  sigaddset(&ends, SIGINT);
  sigaddset(&ends, SIGTERM);
  // SIGTTIN is blocked but isn't among `ends`, so it doesn't stop the server. Threads inherit the
  // mask of the one that starts them.
  sigset_t blocked = ends;
  sigaddset(&blocked, SIGTTIN);
  pthread_sigmask(SIG_BLOCK, &blocked, nullptr);

  const auto identity = std::make_shared<practice::Identity>(certificate);
  std::unique_ptr<Servers> servers;
  // Null if only the certificate was given, because the argument array ends with a null pointer.
  // The client then can't be told of other ports, so the usual ones are required.
  if (configuration) {
    servers = isPiped ? std::make_unique<Servers>(0, 0, identity) : StartAnywhere(identity);
    WriteConfiguration(configuration, *servers);
  } else {
    servers = std::make_unique<Servers>(GAME_PORT, CONTENT_PORT, identity);
  }
  if (kept) {
    Keep(*servers->game, kept);
  }
  std::printf("Game: %s\nContent: %s\nTo be trusted: %s\n", servers->game->Uri().c_str(),
              servers->content.Uri().c_str(), certificate);
  // Into a pipe the output is buffered, and a script would wait for the addresses in vain.
  std::fflush(stdout);
  Obey(*servers->game, ends, isPiped);
}

}  // namespace

int main(int count, char** arguments) {
  if (count == 2 && std::string_view(arguments[1]) == "--help") {
    std::fputs(USAGE, stdout);
    return 0;
  }
  int next = std::min(count, 3);
  // Moves on only if the name matches, so the options have to come in the order of the usage text.
  const auto take = [&](std::string_view name) { return next < count && name == arguments[next] && ++next; };
  const bool isPiped = take("--piped");
  const bool isKept = take("--keep");
  // For "CERT CONF --piped --keep FILE" `count` is 6: `next` goes from 3 to 5, and the file's name
  // makes up the sixth. A missing name or a word too many breaks the equation.
  if (count < 2 || next + isKept != count) {
    std::fputs(USAGE, stderr);
    return 2;
  }
  try {
    Serve(arguments[1], arguments[2], isPiped, isKept ? arguments[next] : nullptr);
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "error: %s\n", error.what());
    return 1;
  }
}
