#pragma once

#include "clans/office/ClanWidgets.h"
#include "engine/ui/Button.h"
#include "ui/assets/GameAssetView.h"
#include "views/players/CultViews.h"

/// Somebody who belongs to the clan, or would like to: who he is, his points, and two things that can be done
/// about him.
class ClanMemberView final : public Component {
 public:
  void UpdateView(const Ref<UserData>& user, const Dicts& dicts);
  void SetLabels(const std::string& left, const std::string& right);

  Button& LeftButton() const { return *_leftButton; }
  Button& RightButton() const { return *_rightButton; }

 private:
  Authored<Text> _userNick{"_userNick"};
  Authored<Text> _level{"_level"};
  Authored<CultView> _cult{"_cult"};
  Authored<GameAssetViewRawImage> _apr{"_apr"};
  Authored<UserRatingsRender> _userRatingsRender{"_userRatingsRender"};
  Authored<Button> _leftButton{"_leftButton"};
  Authored<Button> _rightButton{"_rightButton"};
  Authored<Text> _leftLabel{"_leftLabel"};
  Authored<Text> _rightLabel{"_rightLabel"};
};
