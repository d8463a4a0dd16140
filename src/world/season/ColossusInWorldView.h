#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/AuthoredRecords.h"
#include "framework/time/DelayedCall.h"
#include "session/season/ColossusBattleData.h"
#include "ui/assets/GameAssetView.h"
#include "ui/progress/BacktimeView.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tooltips/TextToolTip.h"

namespace world {

/// With its battle, or just standing there.
enum class ColossusInWorldState { UNKNOWN_STATE = 0, ACTIVE = 1, DISABLED = 2 };

/// A colossus in the sky, with the time until its battle begins or ends, or until its shield falls. Long
/// presses tell whose it is and what a fight for it costs: `<Colossus field="_colossusView"/>`.
class ColossusInWorldView final : public ComponentWithStates<ColossusInWorldState>,
                                  public IToolTipDataProvider {
 public:
  void Init(const Ref<ColossusBattleData>& battle);
  /// One without a battle.
  void Init(const Row<protocol::dic::ColossusDic>& colossus);
  const Ref<ColossusBattleData>& ColossusData() const { return _data; }
  Ref<BaseToolTipData> GetData() override;

  Event<Ref<ColossusBattleData>> ClickedEvent;

  void Awake() override;
  void OnDestroy() override;

 private:
  struct SpriteByState {
    Authored<ColossusBattleData::State> State{"State"};
    Authored<Ref<::Sprite>> Sprite{"Sprite"};
  };

  void Show(Ref<ColossusBattleData> battle);
  void UpdateState();
  void HandleClicked() { ClickedEvent(_data); }
  Ref<BaseToolTipData> MakeShieldToolTip();
  Ref<BaseToolTipData> MakePriceToolTip();

  Authored<GameAssetViewSpriteRenderer> _assetView{"_assetView"};
  AuthoredRecords<SpriteByState> _iconByState{"_iconByState"};
  Authored<SpriteRenderer> _stateIcon{"_stateIcon"};
  Authored<BacktimeView> _backtimeView{"_backtimeView"};
  Authored<ToolTipDelegate> _shieldToolTip{"_shieldToolTip"};
  Authored<ToolTipDelegate> _actionToolTip{"_actionToolTip"};
  /// None before the first shield: it keeps the view, and a template is never told of its end.
  Ref<BackTime::DelayedCall> _shieldTimer;
  Ref<ColossusBattleData> _data;
};

}  // namespace world
