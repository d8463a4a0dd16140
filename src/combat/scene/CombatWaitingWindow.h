#pragma once

#include "engine/motion/Tween.h"
#include "framework/time/BackTime.h"
#include "ui/windows/BaseWindow.h"

class GameAssetViewRawImage;
class IGameAudio;
class Text;
enum class Sounds;

class CombatWaitingWindowArgs : public BaseWindowArgs {
 public:
  CombatWaitingWindowArgs(Ref<BackTime> backTimer, Ref<IGameAudio> gameAudio, std::string playerAssetId = {});
  ~CombatWaitingWindowArgs() override;

  Ref<BackTime> BackTimer;
  /// None: it is silent.
  Ref<IGameAudio> GameAudio;
  /// Who waits.
  std::string PlayerAssetId;
};

/// Counts down to the fight, with a tick for each second. Whoever opened it closes it.
class CombatWaitingWindowComponent final : public BaseWindow<CombatWaitingWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Combat/CombatWaitingWindow";

  bool IsFullscreenWindow() const override { return false; }
  void SetTitle(std::string value);
  void SetDescription(std::string value);
  /// In place of the shadow of somebody who isn't known yet.
  void SetRival(const std::string& assetId);
  void HideWaitingWindow() { GetObject().SetActive(false); }

 protected:
  void OnShow(CombatWaitingWindowArgs& args) override;
  void OnClose() override {}
  /// Another window that has covered it stops its count.
  void OnEnable() override;

 private:
  Task<> ShowCurrentState(Ref<BackTime> backTimer, Ref<IGameAudio> audio);
  void ShowValue(int64_t value);

  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<Text> _timeOut{"_timeOut"};
  Authored<GameAssetViewRawImage> _player{"_player"};
  Authored<GameAssetViewRawImage> _rival{"_rival"};
  Authored<SceneObject> _unknownRival{"_unknownRival"};
  Authored<SceneObject> _bgAnimation{"_bgAnimation"};
  Tween _scaleTween;
};
