#pragma once

#include "combat/core/GameOverData.h"
#include "engine/scene/Component.h"
#include "framework/time/BackTime.h"
#include "ui/windows/BaseWindow.h"

class IGameAudio;
class IndexButtonBasic;
class UserData;
namespace protocol {
class ResourceSet;
}

/// A line under an animation.
class CombatEventsToast final : public Component {
 public:
  void SetText(std::string text);
  void Show();
  void Hide();
  void Play();
  float Duration() const;
};

/// Shows what a fighter says, one text after the other.
class PlayerChatBubble final : public Component {
 public:
  /// May have marks.
  void AddText(std::string text);
  void Stop();
};

/// The screen builds itself up.
class StartCombatBuilder final : public Component {
 public:
  void Play();
  void Rollback();
};

/// Counts down to the fight.
class CombatWaitingWindowArgs : public BaseWindowArgs {
 public:
  CombatWaitingWindowArgs(Ref<BackTime> backTimer, Ref<IGameAudio> gameAudio)
      : BackTimer(std::move(backTimer)), GameAudio(std::move(gameAudio)) {
    IsResourceBarInteractive = false;
  }

  Ref<BackTime> BackTimer;
  Ref<IGameAudio> GameAudio;
};
class CombatWaitingWindowComponent final : public BaseWindow<CombatWaitingWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Combat/CombatWaitingWindow";

  bool IsFullscreenWindow() const override { return false; }
  void SetTitle(std::string value);
  void SetDescription(std::string value);
  void HideWaitingWindow();

 protected:
  void OnShow(CombatWaitingWindowArgs& args) override;
  void OnClose() override;
};

struct CombatGameOverViewArgs {
  Ref<::GameOverData> GameOverData;
  Ref<UserData> User;
  /// None if no further fight is offered.
  Shared<protocol::ResourceSet> NextCombatCost;
};
/// The result of a fight, in its scene.
class CombatGameOverView : public Component {
 public:
  virtual void Show(CombatGameOverViewArgs args);
  void Hide();
  const CombatGameOverViewArgs& Args() const;
  IndexButtonBasic& ChestButton() const;

  // True: the request was held back.

  Event<bool(const Ref<CombatGameOverView>&)> CloseRequestEvent;
  Event<bool(const Ref<CombatGameOverView>&)> NextCombatRequestEvent;
};
