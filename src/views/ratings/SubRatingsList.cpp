/*
 * Turns the rating kinds of the dictionaries into list entries and handles how they look and react
 * when chosen. The three factories differ only in their source and SpecId; Shown then filters,
 * orders and wraps the entries for all of them. In the list, a press reaches the base class only
 * if it picks another entry than the selected one.
 */
#include "views/ratings/SubRatingsList.h"

#include <algorithm>

#include "data/rows/DicContestsExt.h"
#include "protocol/Dic.pb.h"

COMPONENT(SubRatingListElement);
COMPONENT(SubRatingsList);

namespace {

constexpr int32_t USERS = 1;
constexpr int32_t CLANS = 2;
constexpr int32_t CULTS = 3;

SubRatingsListArgs Shown(std::vector<SubRatingInfo> infos) {
  // Hidden kinds go first, so that index 0 below means the first visible one. Kinds 3, 1 and a
  // hidden 2 become 1, 3.
  std::erase_if(infos, [](const SubRatingInfo& info) { return !info.Enabled; });
  // Stable, so entries with equal KindId keep the order of the dictionary.
  std::ranges::stable_sort(infos, {}, &SubRatingInfo::KindId);
  std::vector<Ref<SubRatingListElementArgs>> elements;
  for (SubRatingInfo& info : infos) {
    elements.push_back(Make<SubRatingListElementArgs>(std::move(info)));
  }
  return {std::move(elements), 0};
}

}  // namespace

SubRatingsListArgs SubRatingsListArgs::OfUsers(const Dicts& dicts) {
  std::vector<SubRatingInfo> infos;
  for (const auto& kind : dicts->user_rating_kinds()) {
    infos.push_back({USERS, kind.kind_id(), UserRatingKindDicExt::GetTitle(kind),
                     UserRatingKindDicExt::GetDescription(kind),
                     UserRatingKindDicExt::GetButton128AssetId(kind), kind.show()});
  }
  return Shown(std::move(infos));
}

SubRatingsListArgs SubRatingsListArgs::OfClans(const Dicts& dicts) {
  std::vector<SubRatingInfo> infos;
  for (const auto& kind : dicts->clan_rating_kinds()) {
    infos.push_back({CLANS, kind.kind_id(), ClanRatingKindDicExt::GetTitle(kind),
                     ClanRatingKindDicExt::GetDescription(kind),
                     ClanRatingKindDicExt::GetButton128AssetId(kind), kind.show()});
  }
  return Shown(std::move(infos));
}

SubRatingsListArgs SubRatingsListArgs::OfCults(const Dicts& dicts) {
  std::vector<SubRatingInfo> infos;
  for (const auto& kind : dicts->cult_rating_kinds()) {
    infos.push_back({CULTS, kind.kind_id(), CultRatingKindDicExt::GetTitle(kind),
                     CultRatingKindDicExt::GetDescription(kind),
                     CultRatingKindDicExt::GetButton128AssetId(kind), kind.show()});
  }
  return Shown(std::move(infos));
}

void SubRatingListElement::SetSelected(bool selected) {
  SelectedGenericListElement::SetSelected(selected);
  _normalImage->SetActive(!selected);
  _selectedImage->SetActive(selected);
  if (_text) {
    // In a compact list the title goes with the selection; otherwise it stays visible in both
    // states.
    _text->GetObject().SetActive(selected || !_isCompact);
  }
}

void SubRatingListElement::OnInit(const Ref<SubRatingListElementArgs>& args) {
  _icon->SetAssetId(args->info.SubRatingImageAssetId);
  if (_text) {
    _text->SetText(args->info.Title);
  }
  // Brings the images and the title to the unselected state, whatever the layout or an earlier use
  // left.
  SetSelected(false);
}

void SubRatingsList::OnClickElement(Ref<SubRatingListElementArgs> args) {
  const auto& elements = Elements();
  // The range is tested before the index is used, so an index that fits no element counts as no
  // selection and the press goes through. Entries are compared by their args object, not by kind.
  const bool isSelected = SelectedIndex() >= 0 && SelectedIndex() < static_cast<int>(elements.size()) &&
                          elements[static_cast<size_t>(SelectedIndex())]->Args() == args;
  if (!isSelected) {
    SelectorGenericList::OnClickElement(std::move(args));
  }
}
