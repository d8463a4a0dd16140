/*
 * Shows players' name badges and the player's menu on top of a practice game. Each component
 * starts the game in Start, before anything reads its data, and ends it in OnDestroy, which also
 * clears the global tables that the game had set.
 */
#include "data/player/UserData.h"
#include "player/menu/MenuWindow.h"
#include "practice/server/ReadText.h"
#include "protocol/Common.pb.h"
#include "tests/gallery/PracticeGame.h"
#include "views/players/UserNickCultLevelExpView.h"

namespace samples {

/// Badges of players of all cults.
class NickBadgesSample final : public Component {
 public:
  void Start() override {
    _practice.emplace();
    static constexpr const char* NICKS[] = {"Aurelian", "Marisol", "Wren", "Malgrim", "Elowen", "Old Bram"};
    for (int i = 0; i < 6; ++i) {
      const auto info = std::make_shared<protocol::UserInfo>();
      info->set_user_id(static_cast<uint64_t>(i) + 1);
      info->set_nick(NICKS[i]);
      // Values are spread by position: levels run 3, 10, 17 up to 38, ranks 0, 1, 2, 3, 0, 1, and
      // cults 1 to 6.
      info->set_level(static_cast<uint32_t>(7 * i + 3));
      info->set_apr_id(1);
      info->set_rank_id(static_cast<uint32_t>(i % 4));
      info->set_cult_id(static_cast<uint32_t>(i) + 1);
      const auto badge = _badge.Make(*this);
      badge->Init(UserData::Create(info, *_practice->dicts), {});
      // Progress climbs from 0.15 to 0.9, staying below a full bar.
      badge->SetExperienceProgress(0.15f * static_cast<float>(i + 1));
    }
  }
  void OnDestroy() override { _practice.reset(); }

 private:
  Template<UserNickCultLevelExpView> _badge{"_badge"};
  std::optional<PracticeGame> _practice;
};

/// The player's menu, open at its settings.
class MenuSample final : public Component {
 public:
  void Start() override {
    _practice.emplace();
    // Taking the front needs at least one MenuView below this object.
    const auto menu = GetObject().AllBelow<MenuView>().front();
    menu->SetUserId(482915077);
    menu->ShowTabs({});
    menu->SelectTab(SelectedTab::menu_settings);
  }
  void OnDestroy() override { _practice.reset(); }

 private:
  std::optional<PracticeGame> _practice;
};

}  // namespace samples

COMPONENT(samples::NickBadgesSample);
COMPONENT(samples::MenuSample);
