#pragma once

#include "data/clans/ClanData.h"
#include "framework/time/DelayedCall.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/tooltips/ToolTipData.h"
#include "ui/windows/BaseDialogWindow.h"

/// One curse; a long press explains it.
class ClanCurseView final : public Component, public IToolTipDataProvider {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/ClanCurseToolTipView";

  void Init(const world::ClanCurseData& curse);
  Ref<BaseToolTipData> GetData() override;

 private:
  Authored<GameRawImage> _icon{"_icon"};
  world::ClanCurseData _data;
};

class ClanCursesDialogWindowArgs final : public BaseDialogWindowArgs {
 public:
  explicit ClanCursesDialogWindowArgs(std::vector<world::ClanCurseData> restrictions);

  const std::vector<world::ClanCurseData> Restrictions;
};

/// What a clan may not do for a while.
class ClanCursesDialogWindow final : public BaseDialogWindow<ClanCursesDialogWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Clans/ClanCursesDialogWindow";

 private:
  void HandleContent() override;

  Authored<SceneObject> _curses{"_curses"};
  Template<ClanCurseView> _curseTemplate{"_curseTemplate"};
};

/// How many curses lie on a clan, for as long as there are any: `<ClanCurses field="_curses"/>`. A press
/// tells which.
class ClanCursesIndicator final : public Component {
 public:
  /// None hides it.
  void SetClanData(const Ref<world::ClanData>& clan);

  void Awake() override;
  void OnDestroy() override;

 private:
  void UpdateData() { SetClanData(_clanData); }
  void HandleClicked();

  Authored<CounterAutoHide> _counter{"_counter"};
  Authored<Button> _button{"_button"};
  Ref<world::ClanData> _clanData;
  Ref<BackTime::DelayedCall> _timer;
};
