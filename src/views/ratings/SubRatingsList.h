#pragma once

#include "data/tables/Row.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "ui/lists/SelectorGenericList.h"

/// One of the ratings of players, of clans or of cults.
struct SubRatingInfo {
  /// 1: players, 2: clans, 3: cults.
  int32_t SpecId = 0;
  uint32_t KindId = 0;
  std::string Title;
  std::string Description;
  std::string SubRatingImageAssetId;
  bool Enabled = false;
};

class SubRatingListElementArgs final : public GenericListElementArgs {
 public:
  explicit SubRatingListElementArgs(SubRatingInfo info) : info(std::move(info)) {}

  const SubRatingInfo info;
};

/// `{elements, 0}` selects the first one.
class SubRatingsListArgs final : public SelectedGenericListArgs<SubRatingListElementArgs> {
 public:
  using SelectedGenericListArgs::SelectedGenericListArgs;

  /// All that are shown to players, by their kinds. The first one is selected.
  static SubRatingsListArgs OfUsers(const Dicts& dicts);
  static SubRatingsListArgs OfClans(const Dicts& dicts);
  static SubRatingsListArgs OfCults(const Dicts& dicts);
};

class SubRatingListElement final : public SelectedGenericListElement<SubRatingListElementArgs> {
 public:
  void SetSelected(bool selected) override;

 private:
  void OnInit(const Ref<SubRatingListElementArgs>& args) override;

  Authored<SceneObject> _normalImage{"_normalImage"};
  Authored<SceneObject> _selectedImage{"_selectedImage"};
  Authored<GameImage> _icon{"_icon"};
  Authored<Text> _text{"_text", Field::MAY_MISS};
  /// Where room is short, only the chosen one tells its name.
  Authored<bool> _isCompact{"_isCompact"};
};

/// The ratings by which a list can be seen: `<SubRatings field="_subRatings"/>`. `SetData` selects one, and
/// `onClick` tells which. One of them always holds: a press on it changes nothing.
class SubRatingsList final : public SelectorGenericList<SubRatingsListArgs, SubRatingListElement> {
  void OnClickElement(Ref<SubRatingListElementArgs> args) override;
};
