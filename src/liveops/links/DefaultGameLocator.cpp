/*
 * Turns the path of a link into a list of steps and runs them one after another in a routine.
 * TryExecute first checks the whole path and refuses the link before anything has changed; only
 * then does it stop the way still under way, apply the common arguments and start Run.
 */
#include "liveops/links/DefaultGameLocator.h"

#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "liveops/links/GameRoutes.h"
#include "session/managers/GuideManager.h"
#include "ui/windows/PopupController.h"

void DefaultGameLocator::Dispose() {
  Stop();
  for (const std::string& name : std::exchange(_ends, {})) {
    Debug::Log("PathNode_{0}_Canceled", name);
  }
}

void DefaultGameLocator::Stop() {
  if (const auto running = std::exchange(_running, {}); running && !running->IsEnded()) {
    Debug::Log("PathNode_{0}_Canceled", _waiting);
    running->Stop();
  }
}

bool DefaultGameLocator::TryExecute(const Link& link) {
  Path path;
  // "/home/bank" gives an empty word at 0, which is skipped, then "home" from 1 to 5 and "bank"
  // from 6 to 10; `begin` is then 11 and ends the loop.
  for (size_t begin = 0; begin < link.Path.size();) {
    const size_t end = std::min(link.Path.find('/', begin), link.Path.size());
    if (end > begin) {
      const std::string name = link.Path.substr(begin, end - begin);
      // An unknown word doesn't refuse the link: it is kept with a null node, and Run skips it
      // with a warning.
      const routes::Node* node = routes::Find(name);
      if (node && node->IsThere && !node->IsThere(*_game)) {
        return false;
      }
      path.emplace_back(name, node);
    }
    begin = end + 1;
  }
  Stop();
  ApplyCommonArgs(link);
  if (path.empty()) {
    Debug::LogError("Path len is Zero");
    return true;
  }
  // Its first steps may lead to another link.
  const auto running = Routine::Start(Run(std::move(path), link));
  // Without a routine `_running` stays as it is, since a link followed during those first steps
  // may have set it.
  if (running) {
    _running = running;
  }
  return true;
}

void DefaultGameLocator::ApplyCommonArgs(const Link& link) {
  if (const auto windows = link.Args.find("wnds"); windows != link.Args.end() && windows->second == "reset") {
    _game->Application().PopupController().CloseAllForce();
  }
  if (const auto tutorial = routes::ReadNumber(link, "tutorial_id")) {
    _game->Get<GuideManager>()->RunTutorial(*tutorial);
  }
}

Task<> DefaultGameLocator::Run(Path path, Link link) {
  for (const auto& [name, node] : path) {
    if (!node) {
      Debug::LogWarning("PathNode_{0}_is_NotSupported", name);
      continue;
    }
    _waiting = name;
    const routes::Step step{_game, link, name};
    const routes::Outcome outcome = node->Travel ? co_await node->Travel(step) : node->Open(step);
    if (outcome == routes::Outcome::FAILED) {
      Debug::LogError("PathNode Fault {0}, Args: /{0}", name);
    }
    if (outcome == routes::Outcome::ENDS) {
      _ends.push_back(name);
    }
    // Both ENDS and FAILED drop the remaining steps.
    if (outcome != routes::Outcome::GOES_ON) {
      co_return;
    }
  }
}
