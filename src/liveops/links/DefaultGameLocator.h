#pragma once

#include "engine/Task.h"
#include "session/links/IRouter.h"

class IGame;
namespace routes {
struct Node;
}

/// Follows links into the game. Each word of their path is a step: "zenthrania:/home/bank" flies home, then
/// opens the bank. The arguments are for all steps, but for two: "wnds=reset" first closes all windows, and
/// "tutorial_id=3" starts a hint.
class DefaultGameLocator final : public ILocator {
 public:
  explicit DefaultGameLocator(Ref<IGame> game) : _game(std::move(game)) {}
  /// Ends what still waits for its next step.
  void Dispose() override;

  std::string_view Name() const override { return "DefaultGameLocator"; }
  bool TryExecute(const Link& link) override;

 private:
  using Path = std::vector<std::pair<std::string, const routes::Node*>>;

  void Stop();
  void ApplyCommonArgs(const Link& link);
  Task<> Run(Path path, Link link);

  const Ref<IGame> _game;
  /// The last link counts.
  Ref<Routine> _running;
  std::string _waiting;
  /// The steps behind which ways have ended: as the game sees it, they wait there until it is over.
  std::vector<std::string> _ends;
};
