#pragma once

#include "combat/scene/ITurnStatePointer.h"
#include "engine/scene/AuthoredRecords.h"
#include "engine/scene/AuthoredTable.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"

class BackTime;

/// An arrow towards the side whose turn it is, with the name of who acts and the seconds that he has left.
class TurnStatePointerArrows final : public Component, public ITurnStatePointer {
 public:
  protocol::combat::TurnStates TurnState() const override { return _turnState; }
  void SetGameAudio(Ref<IGameAudio> audio) override { _gameAudio = std::move(audio); }
  void SetTurnState(protocol::combat::TurnStates state, float timeout) override;
  void Stop() override;

  void Awake() override;
  void OnDestroy() override { _gameAudio = {}; }

 private:
  struct TurnPointerElements {
    Authored<CanvasGroup> Arrow{"arrow"};
    Authored<Text> TimeoutField{"timeoutField"};
    Authored<Text> Title{"title"};
  };

  void HandleTurnStateChanged();
  void SetVisible(const TurnPointerElements& pointer, bool isVisible) const;
  Task<> ShowTime();

  AuthoredRecord<TurnPointerElements> _leftTurnView{"_leftTurnView"};
  AuthoredRecord<TurnPointerElements> _rightTurnView{"_rightTurnView"};
  /// Keys of what stands on the arrows.
  AuthoredTable<protocol::combat::TurnStates, std::string> _localizes{"_localizes"};
  Authored<float> _timeLeftWarningValue{"_timeLeftWarningValue", 5};
  Authored<float> _fadeInOutDuration{"_fadeInOutDuration", 0.3f};
  Ref<IGameAudio> _gameAudio;
  Ref<BackTime> _backTime;
  Ref<Routine> _timeDisplayRoutine;
  protocol::combat::TurnStates _turnState{};
};
