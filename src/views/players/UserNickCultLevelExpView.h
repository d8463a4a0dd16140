/*
 * Declares a component that holds a player and a user manager and shows the player through
 * authored child views. Init or SetUser attaches it to a player, whose events then drive it. The
 * public setters write straight to the views, so a later event of the player replaces what they
 * set.
 */
#pragma once

#include "engine/ui/Text.h"
#include "ui/assets/GameGraphicLoader.h"
#include "views/players/CultViews.h"
#include "views/players/LevelView.h"

class UserData;
class UserManager;

/// Who a player is, on one bar: nick, level, rank and cult. It follows the player.
class UserNickCultLevelExpView final : public Component {
 public:
  void Init(const Ref<UserData>& user, const Ref<UserManager>& userManager);

  const Ref<UserData>& User() const { return _user; }
  void SetUser(const Ref<UserData>& value);

  void SetNick(const std::string& nick);
  void SetLevel(uint32_t level) { _levelView->SetValue(level); }
  void SetExperienceProgress(float progress) { _levelView->SetExperienceProgress(progress); }
  void SetCult(const Row<protocol::dic::CultDic>& cult);

  void OnDestroy() override;

 private:
  void ShowExperience();
  void ShowLevel();
  void ShowNick();

  Authored<Text> _nickField{"_nickField"};
  Authored<LevelView> _levelView{"_levelView"};
  Authored<RankView> _rankView{"_rankView"};
  Authored<CultView2> _cultView{"_cultView"};
  Authored<GameRawImageLoader> _nickBackground{"_nickBackground"};
  // May be absent from a layout, so test it before use.
  Authored<GameRawImageLoader> _cultDecorForAvator{"_cultDecorForAvator", Field::MAY_MISS};
  Ref<UserManager> _userManager;
  Ref<UserData> _user;
};
