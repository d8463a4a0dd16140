#pragma once

#include "data/tables/Row.h"
#include "engine/motion/TweenSequence.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "views/players/UserView.h"

namespace protocol::dic {
class CultDic;
}
namespace world {
class ClanData;
}

/// One of the best three of a ranking, on his step: a player, whose menu a press opens, a clan or a cult.
class TopLeader final : public Component {
 public:
  void Init(const Ref<UserData>& user, int64_t rating);
  void Init(const Row<protocol::dic::CultDic>& cult, int64_t rating);
  /// A press calls `clicked` with the clan.
  void Init(const Ref<world::ClanData>& clan, int64_t rating,
            Callback<void(const Ref<world::ClanData>&)> clicked);

  /// From below onto the step.
  void Hop(float delay);

  void Awake() override;
  void OnDestroy() override { _clanClicked = {}; }

 private:
  void Show(const std::string& emblemAssetId, const std::string& cultAssetId, const std::string& title,
            int64_t rating);
  void HandleClicked();

  /// What stands on the step.
  Authored<CanvasGroup> _figure{"_figure"};
  Authored<players::UserView> _userView{"_userView"};
  /// In place of a player that of a clan or a cult, whose press is the button.
  Authored<Button> _emblem{"_emblem"};
  Authored<GameImage> _gameImage{"_gameImage"};
  /// The sign of a player's cult.
  Authored<GameImage> _cult{"_cult"};
  Authored<Text> _title{"_title"};
  Authored<Text> _rating{"_rating"};
  Ref<world::ClanData> _clan;
  Callback<void(const Ref<world::ClanData>&)> _clanClicked;
  TweenSequence _hop;
};

/// The best three of a ranking: `<TopLeaders field="_topLeaders"/>`. They hop onto their steps, the third one
/// first.
class TopLeaders final : public Component {
 public:
  /// `init` gives a leader his row:
  ///
  ///     leaders.Init(rows, [](TopLeader& leader, const auto& row) { leader.Init(row.UserData, row.Rating);
  ///     });
  template <class TArgs>
  void Init(const std::vector<Ref<TArgs>>& rows, auto init) {
    for (size_t i = 0; i < _leaders.Count(); ++i) {
      TopLeader& leader = *_leaders[i];
      leader.GetObject().SetActive(i < rows.size());
      if (i < rows.size()) {
        init(leader, *rows[i]);
      }
    }
    Hop();
  }

 private:
  void Hop();

  /// From the first to the third.
  AuthoredList<TopLeader> _leaders{"_leaders"};
};
