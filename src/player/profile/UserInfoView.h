/*
 * Gives the profile screen one component through which its parts are reached. Most parts are
 * handed out by reference, and the caller fills them and listens to their clicks. Where several
 * parts must change together, the view has a method for it and keeps the parts private, as with
 * the stub and the experience texts. Nothing here knows the model, so the caller decides what is
 * shown.
 */
#pragma once

#include "engine/ui/Button.h"
#include "player/profile/MarkersView.h"
#include "ui/assets/GameAssetView.h"
#include "ui/elements/Buttons.h"
#include "ui/elements/IndexButtonBasic.h"
#include "views/info/InfoBoxes.h"
#include "views/players/CultViews.h"
#include "views/players/EquipmentView.h"
#include "views/players/LevelView.h"

/// Whose profile it is.
enum class UserInfoViewState { UNKNOWN, DEFAULT, GUEST };

/// A player: his look, what he wears on a paper doll, what he can do, and the ways to all else about him.
class UserInfoView final : public ComponentWithStates<UserInfoViewState> {
 public:
  // The getters are const for the view alone; the parts they return can be changed.
  GameAssetViewRawImage& Avatar() const { return *_avatar; }
  ::EquipmentView& EquipmentView() const { return *_equipmentView; }
  Text& NickField() const { return *_nickField; }
  ::LevelView& LevelView() const { return *_levelView; }
  ::RankView& RankView() const { return *_rankView; }
  CultWhitBackground& CultView() const { return *_cultView; }
  ::MarkersView& MarkersView() const { return *_markersView; }

  // The view attaches no handlers to these buttons. A click does nothing until the caller listens
  // to it.
  IndexButtonBasic& UserAprsButton() const { return *_userAprsButton; }
  IndexButtonBasic& MedalButton() const { return *_medalButton; }
  IndexButtonBasic& CollectionsButton() const { return *_collectionsButton; }
  Button& InfoButton() const { return *_infoButton; }
  Button& EditButton() const { return *_editButton; }
  Button& RatingButton() const { return *_ratingButton; }
  Button& DuelButton() const { return *_duelButton; }
  Button& ChatBanButton() const { return *_chatBanButton; }
  SelectedButton& AddOrRemoveFromChatFavoritesButton() const { return *_addOrRemoveFromChatFavoritesButton; }

  // ShowInfoBox compares addresses, so it must be given one of these two boxes. Any other would
  // leave both closed.
  SkillsInfoView& SkillsInfoBox() const { return *_skillsInfoBox; }
  UserRatingView& RatingInfoBox() const { return *_ratingInfoBox; }
  /// Folds this box out or in, and the others in.
  void ShowInfoBox(BaseInfoBox& box);

  void SetExperienceIcon(const std::string& assetId) { _expIcon->SetAssetId(assetId); }
  void SetExperience(const std::string& label, int64_t value);

  // There is no counterpart that hides the block again.
  void ShowNickLevelCult() { _nickLevelCultView->SetActive(true); }
  /// A legend keeps to himself what he wears and can do.
  void SetLegendary(bool isLegendary);
  // Independent of SetLegendary, which leaves the experience block alone. A caller who wants both
  // has to call both.
  void SetExperienceVisible(bool isVisible) { _expBlock->SetActive(isVisible); }

 private:
  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
  // SetLegendary shows either this or the stub, so the two don't appear together after it has run.
  Authored<::EquipmentView> _equipmentView{"_equipmentView"};
  /// Stands in for the doll.
  Authored<SceneObject> _stub{"_stub"};
  Authored<SceneObject> _nickLevelCultView{"_nickLevelCultView"};
  Authored<Text> _nickField{"_nickField"};
  Authored<::LevelView> _levelView{"_levelView"};
  Authored<::RankView> _rankView{"_rankView"};
  Authored<CultWhitBackground> _cultView{"_cultView"};
  Authored<::MarkersView> _markersView{"_markersView"};

  Authored<IndexButtonBasic> _userAprsButton{"_userAprsButton"};
  Authored<IndexButtonBasic> _medalButton{"_medalButton"};
  Authored<IndexButtonBasic> _collectionsButton{"_collectionsButton"};
  // Hidden for a legend along with the equipment. SetLegendary doesn't fold in an info box that is
  // already open.
  Authored<Button> _infoButton{"_infoButton"};
  Authored<Button> _editButton{"_editButton"};
  Authored<Button> _ratingButton{"_ratingButton"};
  Authored<Button> _duelButton{"_duelButton"};
  Authored<Button> _chatBanButton{"_chatBanButton"};
  Authored<SelectedButton> _addOrRemoveFromChatFavoritesButton{"_addOrRemoveFromChatFavoritesButton"};

  // After ShowInfoBox at most one of these two is visible.
  Authored<SkillsInfoView> _skillsInfoBox{"_skillsInfoBox"};
  Authored<UserRatingView> _ratingInfoBox{"_ratingInfoBox"};
  Authored<SceneObject> _expBlock{"_expBlock"};
  Authored<GameRawImage> _expIcon{"_expIcon"};
  // Written together with the value by SetExperience, so a label doesn't stay behind with another
  // number.
  Authored<Text> _expLabelField{"_expLabelField"};
  Authored<Text> _expValueField{"_expValueField"};
};
