#pragma once

#include "competition/themeduel/ThemeDuelRating.h"
#include "competition/themeduel/ThemeDuelRules.h"
#include "competition/themeduel/ThemeDuelShop.h"
#include "ui/windows/ClosableBaseWindow.h"

/// The tabs of the event's window.
enum class ThemeDuelTargets : uint32_t { None, Rules, Rating, Shop };

class ThemeDuelWindowArgs final : public BaseWindowArgs {
 public:
  explicit ThemeDuelWindowArgs(ThemeDuelTargets target = ThemeDuelTargets::None,
                               WindowOpenReasonSource source = WindowOpenReasonSource::DefaultSource)
      : TargetForShow(target) {
    Source = source;
  }

  /// None: the rules.
  const ThemeDuelTargets TargetForShow;
};

/// The event of theme duels: its rules and the way into its fights, its ranking and its shop. When the server
/// ends the event, the player is told, and all windows close.
class ThemeDuelWindow final : public ClosableBaseWindow<ThemeDuelWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/ThemeDuel/ThemeDuelWindow";

  /// Its title and who invites; empty for none.
  void ShowEvent(const Row<protocol::dic::ThemeDuelDic>& event);

 private:
  void OnShow(ThemeDuelWindowArgs& args) override;
  void HandleEvent(const Row<protocol::dic::ThemeDuelDic>& event);

  Authored<TabBar> _tabBar{"_tabBar"};
  Authored<ThemeDuelRulesView> _rulesTab{"_rulesTab"};
  Authored<RatingView> _ratingTab{"_ratingTab"};
  Authored<ThemeDuelShopView> _shopTab{"_shopTab"};
  Authored<Text> _eventTitle{"_eventTitle"};
  Authored<GameRawImage> _host{"_host"};
};
